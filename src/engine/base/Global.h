#pragma once
#include <utility>

/// What begins anew with every game and every test. There are no other globals.
///
///     static Global<std::vector<Timer>> timers;
///     timers->push_back(…);
class Globals {
public:
    /// Takes everything back to its beginning, what was declared last first.
    static void Reset();

protected:
    Globals() : next(first) { first = this; }
    ~Globals() = default;
    virtual void Begin() = 0;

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
    void Begin() override {
        // the old value may ask for the new one while it ends
        [[maybe_unused]] T old = std::exchange(value, T());
    }
    T value;
};

/// For state that has its own way back: `static const OnReset forget([] { … });`
class OnReset final : Globals {
public:
    explicit OnReset(void (*function)()) : begin(function) {}

private:
    void Begin() override { begin(); }
    void (*begin)();
};
