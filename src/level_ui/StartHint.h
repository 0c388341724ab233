#pragma once
#include "engine/ui/Control.h"

/// Writes on a text or a button how a run begins. Only a finger has to stay down to steer.
///
///     { "name": "btnStart", "is": ["Button", "StartHint"], "kind": "primary", "icon": "hand", "bottom": 110 }
class StartHint final : public Control {
protected:
    void OnCreate() override { OnFrame(); }
    void OnFrame() override;
};
