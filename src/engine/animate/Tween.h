#pragma once
#include "engine/base/Colour.h"
#include "engine/base/Ease.h"
#include "engine/base/Living.h"
#include "engine/base/Maths.h"
#include "engine/base/Pooled.h"
#include "engine/base/Signal.h"

/// Changes a value gradually, in game time, even while its target is hidden.
///
///     Tween::To(*image, image->colour.a, 0.0f, 0.3f)->Use(Ease::Linear)->OnEnd([this] { Close(); });
///     co_await object().ScaleTo(1.2f, 0.4f);
///
/// Several tweens can change the same value. They don't stop each other: in each frame, the newest one wins.
class Tween final : public Living, public Pooled {
public:
    static constexpr bool allowsEmptyRefs = true;

    /// Changes a member of `target`, from the value it has when the tween starts.
    template <class Target, class T>
    static Ref<Tween> To(Target& target, T& member, std::type_identity_t<T> to, float seconds) {
        return Begin(&target, seconds, [&member, to, from = T()](float fraction, bool isFirst) mutable {
            if (isFirst) from = member;
            member = Mix(from, to, fraction);
        });
    }
    /// Calls `apply` with a new value in every frame. If there is a `target`, the tween ends with it.
    template <class T>
    static Ref<Tween> Value(T from, std::type_identity_t<T> to, float seconds, Function<void(T)> apply,
                            const Living* target = nullptr) {
        return Begin(target, seconds, [from, to, apply = std::move(apply)](float fraction, bool) mutable {
            apply(Mix(from, to, fraction));
        });
    }

    Tween* Use(Ease::Kind kind, float overshootBy = 1.70158f);
    Tween* Wait(float seconds);               ///< delays the start
    Tween* OnComplete(Function<void()> call); ///< called if the tween reaches its end while the target is alive
    Tween* OnEnd(Function<void()> call);      ///< called exactly once, however the tween ends

    /// Ends the tween. The value stays where it is.
    void Kill();
    static void KillAll(const Living& target);
    bool isRunning() const { return isAlive(); }

    static void Step();
    /// Ends the tweens whose target no longer exists.
    static void Sweep();

private:
    using Apply = Function<void(float fraction, bool isFirst)>;
    template <class T>
    friend T& Dummy();
    Tween() = default;

    static Ref<Tween> Begin(const Living* target, float seconds, Apply apply);
    void Advance(float seconds);
    void Set(float fraction);

    template <class T>
    static T Mix(const T& from, const T& to, float fraction) {
        if constexpr (std::is_same_v<T, Colour>)
            return Colour::Mix(from, to, fraction);
        else if constexpr (std::is_same_v<T, quat>)
            return glm::slerp(from, to, fraction);
        else
            return fraction == 1 ? to : T(from + (to - from) * fraction);
    }

    Apply apply;
    Signal<> completed, ended;
    Life target;
    bool hasTarget = false; ///< the tween ends when `target` does
    bool hasStarted = false;
    Ease::Kind ease = Ease::OutQuad;
    float overshoot = 0;
    float seconds = 0;
    float elapsedSeconds = 0;
};
