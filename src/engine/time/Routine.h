#pragma once
#include "engine/base/Function.h"
#include "engine/base/Living.h"
#include "engine/base/Pooled.h"
#include "engine/time/Time.h"

#include <coroutine>

class Component;
class Running;

/// Work that takes several frames, written as one function:
///
///     Routine Beat() {
///         for (;;) {
///             co_await object().ScaleTo(1.2f, 0.4f);
///             co_await Seconds(0.1f);
///         }
///     }
///
/// `Run(Beat())` starts it. It can wait for the next frame, the end of this one, a number of seconds in game time, a
/// condition, a tween or another routine. Waiting for a tween or routine that has already ended takes no time.
class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    explicit Routine(Handle handle) : coroutine(handle) {}
    Routine(Routine&& other) noexcept : coroutine(std::exchange(other.coroutine, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (coroutine) coroutine.destroy();
    }

private:
    friend class Running;
    Handle coroutine;
};

/// A routine that has been started. When it ends, every `Ref` to it becomes empty.
class Running final : public Living, public Pooled {
public:
    static constexpr bool allowsEmptyRefs = true;

    /// Stops this routine. Other routines that it started keep running.
    void Stop();

    static Ref<Running> Start(Component& host, Routine routine);
    static void StopAll(const Component& host);
    static void StepFrame();
    static void StepEndOfFrame();

private:
    friend struct Routine::promise_type;
    template <class T>
    friend T& Dummy();
    Running() = default;

    enum class Until { Frame, EndOfFrame, Other };
    static void Step(Until kind);
    void Resume();

    Routine::Handle coroutine;
    Component* host = nullptr;
    Function<bool()> ready;
    Until until = Until::Frame;
    bool isExecuting = false; ///< its code is on the call stack right now
};

/// A condition for `co_await`. It is checked once a frame.
struct Wait {
    Function<bool()> ready;
    bool checksFirst = true; ///< if the condition is already true, no frame passes
};

inline Wait NextFrame() {
    return {[asked = Time::frame] { return Time::frame > asked; }, false};
}
/// Waits for at least one frame, even for 0 seconds.
inline Wait Seconds(float seconds) {
    return {[asked = Time::frame, due = Time::game + seconds] { return Time::frame > asked && Time::game >= due; },
            false};
}
inline Wait Until(Function<bool()> condition) { return {std::move(condition)}; }
struct EndOfFrame {};

struct Routine::promise_type {
    promise_type() = default;
    /// A routine that is a member function keeps its object in memory.
    template <class Self, class... Arguments>
    promise_type(Self& self, Arguments&...) {
        if constexpr (std::is_base_of_v<Living, Self>) memory = Keep<Living>(&self);
    }

    static void* operator new(size_t size) { return Pool::Allocate(size); }
    static void operator delete(void* frame, size_t size) { Pool::Free(frame, size); }

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    struct Pause {
        bool isReady;
        bool await_ready() const { return isReady; }
        void await_suspend(std::coroutine_handle<>) {}
        void await_resume() {}
    };
    Pause await_transform(Wait wait);
    Pause await_transform(EndOfFrame);
    Pause await_transform(Routine other);
    /// Waits for the end of a tween, a running routine, a job or a request, however it ends.
    template <class T>
    Pause await_transform(const Ref<T>& other) {
        return AwaitEnd(other.ownLife());
    }
    template <class T>
        requires std::is_base_of_v<Living, T>
    Pause await_transform(const T& other) {
        return AwaitEnd(other.ownLife());
    }

    Running* running = nullptr;

private:
    Pause AwaitEnd(Living::Life other);
    Keep<Living> memory;
};
