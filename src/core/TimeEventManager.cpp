/*
 * Runs delayed calls in two ways. `DelayInvoker` hands them to `Delay` under one shared owner,
 * through which `CancelAll` ends them together. `TimeEventManager` keeps its own events and, on
 * each frame, runs those whose game time has come, then tells listeners whose day is over.
 * Callbacks may change the lists, so the loops work by index and read the size on each pass.
 */
#include "core/TimeEventManager.h"

#include "core/Daily.h"
#include "engine/base/Log.h"
#include "engine/time/Time.h"

namespace {

/// Whoever calls for nobody in particular.
struct Nobody final : Living {};
const Living& nobody() {
    // Never deleted, so the owner stays valid even while the program shuts down.
    static auto* one = new Nobody;
    return *one;
}

} // namespace

Ref<Delay> DelayInvoker::In(float delay, Function<void()> callback, int iterations, float interval) {
    if (!callback) {
        Log::Error("a delayed call of nothing");
        return {};
    }
    return Delay::In(delay, std::move(callback), {.times = std::max(iterations, 0), .every = interval}, &nobody());
}

void DelayInvoker::CancelAll() { Delay::CancelAll(nobody()); }

void TimeEventManager::AddTimeEvent(const std::shared_ptr<TimeEvent>& event) {
    // `OnFrame` only drops an event whose count is 1, so a count of 0 would repeat without end.
    if (event->times == 0) return;
    event->executeTime = Time::game + event->delay;
    events.push_back(event);
}

void TimeEventManager::RemoveTimeEvent(const std::shared_ptr<TimeEvent>& event) { std::erase(events, event); }

void TimeEventManager::AddDailyRefreshEvent(DailyRefreshEvent& listener) {
    // Asking twice keeps the first `AddTime`.
    if (std::ranges::count(listeners, &listener)) return;
    listener.AddTime = Calendar::Now();
    listeners.push_back(&listener);
}

void TimeEventManager::RemoveDailyRefreshEvent(DailyRefreshEvent& listener) { std::erase(listeners, &listener); }

void TimeEventManager::OnFrame() {
    for (size_t i = 0; i < events.size();) {
        // This copy of the pointer keeps the event alive if its action removes it from the list.
        auto event = events[i];
        if (Time::game < event->executeTime) {
            ++i;
            continue;
        }
        const bool last = event->times == 1;
        // Counts from now, not from the planned time: a tick due at 10.0 that runs at 10.3 with an
        // interval of 1 comes next at 11.3.
        event->executeTime = Time::game + event->interval;
        if (event->times > 0) --event->times;
        event->action();
        // the call may have changed the list
        if (last) std::erase(events, event);
        // If the event is gone, the next one has moved to this index and must not be skipped.
        if (i < events.size() && events[i] == event) ++i;
    }

    const auto now = Calendar::Now();
    for (size_t i = 0; i < listeners.size();) {
        DailyRefreshEvent* listener = listeners[i];
        if (!CommonUtils::IsNewerDay(now, listener->AddTime)) {
            ++i;
            continue;
        }
        listeners.erase(listeners.begin() + ptrdiff_t(i)); // first, so that it can ask again
        Guard(*listener, "OnDailyRefresh", [&] { listener->OnDailyRefresh(); });
    }
}
