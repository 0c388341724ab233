#pragma once
#include "core/Windows.h"
#include "engine/object/SceneObject.h"

/// Begins a scene that takes time to load: covers it, waits until the game is ready, closes what windows the last
/// scene has left, and shows it when `StartInit` has come to its end.
class SceneBase : public Component {
protected:
    virtual Routine StartInit() = 0;

    void OnCreate() override { Windows::ShowLoading(true); }
    void OnStart() override { Run(Start()); }

private:
    Routine Start();
};
