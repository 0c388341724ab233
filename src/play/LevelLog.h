#pragma once
#include "engine/object/SceneObject.h"

/// Tells the event log how a level is played.
class LevelLog final : public Component {
protected:
    void OnCreate() override;
};
