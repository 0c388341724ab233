#pragma once
#include "engine/base/Function.h"
#include "engine/base/Living.h"
#include "engine/base/Pooled.h"

struct Repeat {
    int times = 1;          ///< 0 or less: forever
    float every = -1;       ///< seconds between calls; negative: the same as the first delay
    bool catchesUp = false; ///< makes all calls that fell due during a long frame, not just one
};

class Component;

/// A function that is called later, never at once, even with a delay of 0.
///
///     auto soon = Delay::In(0.5f, [] { … });
///     soon->Cancel();
///
/// In components, use `After` or `WhileShown`. They cancel the call when the component ends.
class Delay final : public Living, public Pooled {
public:
    static constexpr bool allowsEmptyRefs = true;

    /// Schedules a call. It is cancelled when `owner` ends.
    static Ref<Delay> In(float seconds, Function<void()> call, Repeat repeat = {}, const Living* owner = nullptr);
    static void CancelAll(const Living& owner);
    /// Makes the calls that are due. Called once a frame.
    static void Step();

    void Cancel() { EndLife(); }

private:
    friend class Component;
    template <class T>
    friend T& Dummy();
    Delay() = default;

    Function<void()> call;
    Life owner;
    bool hasOwner = false;
    const Component* shownHost = nullptr; ///< the call is cancelled when this component is hidden or disabled
    double due = 0;                       ///< game time of the next call
    uint64_t skippedFrame = 0;            ///< no call is made in this frame, even if one is due
    Repeat repeat;
};
