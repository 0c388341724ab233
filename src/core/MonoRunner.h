#pragma once
#include "engine/base/Signal.h"
#include "engine/object/SceneObject.h"

/// Nothing calls this yet: a component has `OnFrame`, and `After` for what comes later.
///
/// Gives frames to what is no component itself, on a scene object of its choice.
///
///     MonoRunner::Attach(*object)->OnUpdate = [this] { Follow(); };
class MonoRunner final : public Component {
public:
    using UpdateControl = Function<void()>;

    Callback<> OnUpdate, OnLateUpdate; ///< also while they run, they can be replaced or cleared

    /// The object's runner, made when it has none.
    static Ref<MonoRunner> Attach(const Ref<SceneObject>& to);

    /// Calls in the frame after `frames` more; a new call takes the place of one that waits.
    MonoRunner& DoOnNextFrame(UpdateControl action, int frames = 1);
    /// Right behind that call.
    MonoRunner& OnComplete(UpdateControl action);

protected:
    void OnFrame() override;
    void OnLateFrame() override;

private:
    UpdateControl next, complete;
    int left = 0;
};
