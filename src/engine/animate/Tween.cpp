#include "engine/animate/Tween.h"

#include "engine/base/Global.h"
#include "engine/time/Time.h"

#include <vector>

static Global<std::vector<Keep<Tween>>> all;
static const OnReset killAll([] {
    for (size_t i = 0; i < all->size(); ++i) Keep<Tween>((*all)[i])->Kill();
});

Ref<Tween> Tween::Begin(const Living* target, float seconds, Apply apply) {
    auto* tween = new Tween;
    tween->apply = std::move(apply);
    tween->seconds = seconds;
    if (target) {
        tween->target = target->ownLife();
        tween->aimed = true;
    }
    all->emplace_back(tween);
    if (seconds <= 0) tween->Set(1);
    return tween;
}

Tween* Tween::Use(Ease::Kind kind, float byHowMuch) {
    ease = kind;
    overshoot = byHowMuch;
    return this;
}

Tween* Tween::Wait(float before) {
    passed = -before;
    return this;
}

Tween* Tween::OnComplete(Function<void()> call) {
    complete.Add(std::move(call));
    return this;
}

Tween* Tween::OnEnd(Function<void()> call) {
    end.Add(std::move(call));
    return this;
}

void Tween::Kill() {
    if (!lives()) return;
    EndLife();
    end();
}

void Tween::KillAll(const Living& target) {
    for (size_t i = 0; i < all->size(); ++i)
        if (Keep<Tween> tween = (*all)[i]; tween->aimed && tween->target == target.ownLife()) tween->Kill();
}

void Tween::Sweep() {
    for (size_t i = 0; i < all->size(); ++i)
        if (Keep<Tween> tween = (*all)[i]; tween->aimed && !tween->target.lasts()) tween->Kill();
}

void Tween::Set(float share) {
    Guard(*this, "value", [&] { apply(Ease::At(ease, share, overshoot), !begun); });
    begun = true;
}

void Tween::Advance(float delta) {
    if (aimed && !target.lasts()) return Kill();
    passed += delta;
    if (passed < 0) return;
    Set(seconds > 0 ? std::min(passed / seconds, 1.0f) : 1);
    if (passed < seconds || !lives()) return;
    if (!aimed || target.lasts()) complete();
    Kill();
}

void Tween::Step() {
    for (size_t i = 0, before = all->size(); i < before; ++i)
        if (Keep<Tween> tween = (*all)[i]; tween->lives()) tween->Advance(Time::delta);
    std::erase_if(*all, [](auto& tween) { return !tween->lives(); });
}
