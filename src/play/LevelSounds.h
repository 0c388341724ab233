#pragma once
#include "engine/object/SceneObject.h"
#include "level/Landing.h"

/// Lets the landings of a level be heard and felt.
class LevelSounds final : public Component {
public:
    /// What its good landings and its perfect ones sound like; a song may do without.
    void UseBall(std::vector<std::string> sounds);
    /// What lies softly below them; plain blocks have nothing.
    void UseBlocks(std::string sound);

    static void VibrateForFall();

protected:
    void OnCreate() override;

private:
    void Play(const NotePoint& point, const Landing& landing);

    std::vector<std::string> hitSounds;
    std::string blockSound;
};
