#pragma once
#include "play/GameScene.h"

/// Knows which window follows which state of a level.
class LevelFlow final : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnFocus(bool here) override;
};
