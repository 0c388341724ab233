#pragma once
#include <utility>

/// Global state that is reset between tests and when the game quits.
///
///     static Global<std::vector<Timer>> timers;
///     timers->push_back(…);
class Globals {
public:
    /// Resets all globals, the last one created first.
    static void Reset();

protected:
    Globals() : next(first) { first = this; }
    ~Globals() = default;
    virtual void ResetOne() = 0;

private:
    Globals* next;
    static constinit Globals* first;
};

template <class T>
class Global final : Globals {
public:
    T* operator->() { return &value; }
    T& operator*() { return value; }

private:
    void ResetOne() override {
        // the old value's destructor may use the new value
        [[maybe_unused]] T old = std::exchange(value, T());
    }
    T value;
};

/// Runs a function on reset, for state that needs more than a new value: `static const OnReset forget([] { … });`
class OnReset final : Globals {
public:
    explicit OnReset(void (*function)()) : reset(function) {}

private:
    void ResetOne() override { reset(); }
    void (*reset)();
};
