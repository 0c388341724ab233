#pragma once
#include "core/Singletons.h"
#include "engine/base/Signal.h"
#include "engine/time/Calendar.h"
#include "engine/time/Delay.h"

#include <vector>

/// Calls that belong to nobody, for short waits:
///
///     DelayInvoker::In(0.5f, [] { … });
///     auto pulses = DelayInvoker::In(0, [] { Vibrate(15); }, 3, 0.1f);
///
/// A component asks through its own `After` instead, which ends with it.
namespace DelayInvoker {

/// `iterations` of 0 or less: without end. An interval of -1 is as long as the delay.
Ref<Delay> In(float delay, Function<void()> callback, int iterations = 1, float interval = -1);
void CancelAll();

} // namespace DelayInvoker

/// A countdown or a repeating tick that its maker keeps and hands to `TimeEventManager`.
struct TimeEvent {
    TimeEvent(float delay, Function<void()> action, int times = 1, float interval = 0)
        : delay(delay), times(times), interval(interval) {
        this->action = std::move(action);
    }

    float delay;
    Callback<> action;
    int times; ///< runs still to do; below 0: without end
    float interval;
    double executeTime = 0;
};

/// Hears of the next local day once, then must ask again.
class DailyRefreshEvent {
public:
    Calendar::Moment AddTime; ///< when it asked
    virtual void OnDailyRefresh() = 0;

protected:
    ~DailyRefreshEvent() = default;
};

/// Runs timed events in game time, and tells of new days.
class TimeEventManager final : public ComponentSingleton<TimeEventManager> {
public:
    void AddTimeEvent(const std::shared_ptr<TimeEvent>& event);
    void RemoveTimeEvent(const std::shared_ptr<TimeEvent>& event);
    void AddDailyRefreshEvent(DailyRefreshEvent& listener);
    void RemoveDailyRefreshEvent(DailyRefreshEvent& listener);

protected:
    void OnFrame() override;

private:
    std::vector<std::shared_ptr<TimeEvent>> events;
    std::vector<DailyRefreshEvent*> listeners;
};
