#pragma once
#include "engine/object/SceneObject.h"
#include "level/Landing.h"

/// Plays the sounds and vibrations of landings.
class LevelSounds final : public Component {
public:
    /// Sets the sounds of good and of perfect landings. The list is empty for songs that play without them.
    void UseBall(std::vector<std::string> sounds);
    /// Sets the soft sound that the block set adds to each landing. The first set has none.
    void UseBlocks(std::string sound);

    static void VibrateForFall();

protected:
    void OnCreate() override;

private:
    void Play(const NotePoint& point, const Landing& landing);

    std::vector<std::string> hitSounds;
    std::string blockSound;
};
