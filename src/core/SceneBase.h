#pragma once
#include "core/Windows.h"
#include "engine/object/SceneObject.h"

/// Starts a scene that takes time to load. Covers the screen, waits until the game is ready, closes the last scene's
/// windows, and uncovers the screen after `StartInit`.
class SceneBase : public Component {
protected:
    virtual Routine StartInit() = 0;

    void OnCreate() override { Windows::ShowLoading(true); }
    void OnStart() override { Run(Start()); }

private:
    Routine Start();
};
