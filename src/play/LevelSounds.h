#pragma once
#include "engine/object/SceneObject.h"
#include "level/LevelRun.h"

/// Plays the sounds and vibrations of landings. The sound card gets each sound a moment before the landing, so that it
/// starts exactly on the note.
class LevelSounds final : public Component {
public:
    /// Sets the sounds of good and of perfect landings. The list is empty for songs that play without them.
    void UseBall(std::vector<std::string> sounds);
    /// Sets the soft sound that the block set adds to each landing. The first set has none.
    void UseBlocks(std::string sound);

    static void VibrateForFall();

protected:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    void OnLanding(const NotePoint& point, const Landing& landing);
    void Play(const NotePoint& point, const Landing& landing);

    LevelRun ahead;              ///< a copy of the run that lands early, to find out which sounds to play
    bool hasPlayedAhead = false; ///< the sounds of the next landing have been played
    std::vector<std::string> hitSounds;
    std::string blockSound;
};
