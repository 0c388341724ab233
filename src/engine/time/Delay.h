#pragma once
#include "engine/base/Function.h"
#include "engine/base/Living.h"
#include "engine/base/Pooled.h"

struct Repeat {
    int times = 1;        ///< 0 or less: without end
    float every = -1;     ///< seconds between two calls; below 0: as long as the delay was
    bool makesUp = false; ///< a long frame makes several calls
};

class Component;

/// One call that waits for its time. It never comes inside the call that asked for it.
///
///     auto soon = Delay::In(0.5f, [] { … });
///     soon->Cancel();
///
/// Components ask through `After` and `WhileShown`, which end with them.
class Delay final : public Living, public Pooled {
public:
    static constexpr bool idles = true;

    /// With an owner it ends with that one.
    static Ref<Delay> In(float seconds, Function<void()> call, Repeat repeat = {}, const Living* owner = nullptr);
    /// All that this owner waits for.
    static void CancelAll(const Living& owner);
    /// Runs what has become due.
    static void Step();

    void Cancel() { EndLife(); }
    bool pending() const { return lives(); }
    float left() const; ///< seconds until the next call

private:
    friend class Component;
    template <class T>
    friend T& IdleTwin();
    Delay() = default;

    Function<void()> call;
    Life owner;
    bool owned = false;
    const Component* shownHost = nullptr; ///< must stay shown
    double due = 0;
    uint64_t asked = 0; ///< the frame in which it was asked for
    Repeat repeat;
};
