/*
 * Keeps pending calls in one list and makes those that are due once a frame. `In` adds an entry,
 * cancelling only ends the entry's life, and `Step` erases the dead ones after its loop. Callbacks
 * can therefore schedule and cancel delays while the loop runs without shifting its indices.
 */
#include "engine/time/Delay.h"

#include "engine/base/Global.h"
#include "engine/base/Guard.h"
#include "engine/object/Component.h"
#include "engine/time/Time.h"

#include <vector>

static Global<std::vector<Keep<Delay>>> delays;
static const OnReset cancelAll([] {
    for (auto& delay : *delays) delay->Cancel();
});

Ref<Delay> Delay::In(float seconds, Function<void()> call, Repeat repeat, const Living* owner) {
    auto* delay = new Delay;
    delay->call = std::move(call);
    delay->due = Time::game + std::max(seconds, 0.0f);
    delay->skippedFrame = Time::frame;
    delay->repeat = repeat;
    if (repeat.every < 0) delay->repeat.every = std::max(seconds, 0.0f);
    if (owner) {
        delay->owner = owner->ownLife();
        delay->hasOwner = true;
    }
    delays->emplace_back(delay);
    return delay;
}

void Delay::CancelAll(const Living& owner) {
    for (auto& delay : *delays)
        if (delay->isAlive() && delay->hasOwner && delay->owner == owner.ownLife()) delay->Cancel();
}

void Delay::Step() {
    for (size_t i = 0, all = delays->size(); i < all; ++i) {
        Keep<Delay> delay = (*delays)[i];
        while (delay->isAlive()) {
            if ((delay->hasOwner && !delay->owner.isAlive()) || (delay->shownHost && !delay->shownHost->isRunning())) {
                delay->Cancel();
                break;
            }
            if (delay->skippedFrame == Time::frame || delay->due > Time::game) break;
            // Read before the count goes down, because a count of 1 then becomes 0, which means
            // forever.
            bool isLast = delay->repeat.times == 1;
            if (delay->repeat.times > 0) --delay->repeat.times;
            // With `due` at 1.0, `every` at 0.1 and the game time at 1.35, catching up makes four
            // calls and leaves `due` at 1.4. Otherwise there is one call and `due` becomes 1.45.
            delay->due = (delay->repeat.catchesUp ? delay->due : Time::game) + delay->repeat.every;
            // An interval of 0 never moves `due` past the game time, so this mark is what ends the
            // while loop then.
            if (!delay->repeat.catchesUp || delay->repeat.every <= 0) delay->skippedFrame = Time::frame;
            bool failed = true;
            Guard(*delay, "call", [&] {
                delay->call();
                failed = false;
            });
            if ((isLast || failed) && delay->isAlive()) delay->Cancel();
        }
    }
    std::erase_if(*delays, [](auto& delay) { return !delay->isAlive(); });
}
