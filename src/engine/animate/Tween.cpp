/*
 * Changes values over time from one shared list of tweens. Begin adds a tween, Step advances the
 * living ones, and Kill ends a tween but leaves it in the list. Only Step removes entries, after
 * its loop, so callbacks can begin or kill tweens while the list is being walked.
 */
#include "engine/animate/Tween.h"

#include "engine/base/Global.h"
#include "engine/time/Time.h"

#include <vector>

static Global<std::vector<Keep<Tween>>> tweens;
static const OnReset killAll([] {
    for (size_t i = 0; i < tweens->size(); ++i) Keep<Tween>((*tweens)[i])->Kill();
});

Ref<Tween> Tween::Begin(const Living* target, float seconds, Apply apply) {
    auto* tween = new Tween;
    tween->apply = std::move(apply);
    tween->seconds = seconds;
    if (target) {
        tween->target = target->ownLife();
        tween->hasTarget = true;
    }
    tweens->emplace_back(tween);
    // Without a duration, the final value is set at once, but `completed` and `ended` still wait
    // for a later step.
    if (seconds <= 0) tween->Set(1);
    return tween;
}

Tween* Tween::Use(Ease::Kind kind, float overshootBy) {
    ease = kind;
    overshoot = overshootBy;
    return this;
}

Tween* Tween::Wait(float before) {
    elapsedSeconds = -before;
    return this;
}

Tween* Tween::OnComplete(Function<void()> call) {
    completed.Add(std::move(call));
    return this;
}

Tween* Tween::OnEnd(Function<void()> call) {
    ended.Add(std::move(call));
    return this;
}

void Tween::Kill() {
    if (!isAlive()) return;
    // The life ends before the callbacks run, so a callback that calls Kill again returns early
    // and `ended` isn't sent twice.
    EndLife();
    ended();
}

void Tween::KillAll(const Living& target) {
    for (size_t i = 0; i < tweens->size(); ++i)
        if (Keep<Tween> tween = (*tweens)[i]; tween->hasTarget && tween->target == target.ownLife()) tween->Kill();
}

void Tween::Sweep() {
    for (size_t i = 0; i < tweens->size(); ++i)
        if (Keep<Tween> tween = (*tweens)[i]; tween->hasTarget && !tween->target.isAlive()) tween->Kill();
}

void Tween::Set(float fraction) {
    Guard(*this, "value", [&] { apply(Ease::At(ease, fraction, overshoot), !hasStarted); });
    hasStarted = true;
}

void Tween::Advance(float delta) {
    if (hasTarget && !target.isAlive()) return Kill();
    elapsedSeconds += delta;
    if (elapsedSeconds < 0) return;
    Set(seconds > 0 ? std::min(elapsedSeconds / seconds, 1.0f) : 1);
    // `apply` may have killed this tween or destroyed its target, so both are checked again before
    // `completed` is sent.
    if (elapsedSeconds < seconds || !isAlive()) return;
    if (!hasTarget || target.isAlive()) completed();
    Kill();
}

void Tween::Step() {
    // Tweens added by callbacks lie beyond `before` and first advance in the next step. The local
    // Keep stays valid if the list grows and moves its entries.
    for (size_t i = 0, before = tweens->size(); i < before; ++i)
        if (Keep<Tween> tween = (*tweens)[i]; tween->isAlive()) tween->Advance(Time::delta);
    std::erase_if(*tweens, [](auto& tween) { return !tween->isAlive(); });
}
