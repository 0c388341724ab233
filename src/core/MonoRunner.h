#pragma once
#include "engine/base/Signal.h"
#include "engine/object/SceneObject.h"

/// Not used yet: components have `OnFrame`, and `After` for later calls.
///
/// Lets code outside a component run every frame, as long as a scene object lives.
///
///     MonoRunner::Attach(*object)->OnUpdate = [this] { Follow(); };
class MonoRunner final : public Component {
public:
    using UpdateControl = Function<void()>;

    Callback<> OnUpdate, OnLateUpdate; ///< can be replaced or cleared even while they run

    /// Returns the object's runner. Adds one if there is none.
    static Ref<MonoRunner> Attach(const Ref<SceneObject>& to);

    /// Runs the action after this many more frames (1 or more). Replaces an action that is still waiting.
    MonoRunner& DoOnNextFrame(UpdateControl action, int frames = 1);
    /// Runs another action right after the one from `DoOnNextFrame`.
    MonoRunner& OnComplete(UpdateControl action);

protected:
    void OnFrame() override;
    void OnLateFrame() override;

private:
    UpdateControl next, complete;
    int framesLeft = 0;
};
