#pragma once
#include "engine/object/SceneObject.h"

/// Writes the starts and falls of each run to the event log.
class LevelLog final : public Component {
protected:
    void OnCreate() override;
};
