#pragma once
#include "play/GameScene.h"

/// Opens the window that belongs to each state of a level.
class LevelFlow final : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnFocus(bool hasFocus) override;
};
