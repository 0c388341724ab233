#pragma once
#include <cstddef>
#include <cstdint>
#include <new>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <utility>

/// What can end while others still know it: objects, components, tweens, routines.
/// Whoever only wants to know it holds a `Ref`; whoever still needs its memory after its end holds a `Keep`.
class Living {
public:
    /// Names one life for ever: the place is used again, the number is not.
    struct Life {
        uint32_t place = 0;
        uint32_t number = 0;
        bool lasts() const { return place && numbers[place] == number; }
        bool operator==(const Life&) const = default;
    };

    Living();
    Living(const Living&) = delete;
    Living& operator=(const Living&) = delete;

    bool lives() const { return life.lasts(); }
    const Life& ownLife() const { return life; }

protected:
    virtual ~Living();

    /// From here on every `Ref` is empty. Memory goes at the end of the step, or with the last `Keep`.
    void EndLife();

private:
    template <class>
    friend class Keep;
    friend struct Memory;
    template <class T>
    friend T& Dummy();

    void Hold() const { ++holders; }
    void Release() const {
        if (--holders == 0) delete this;
    }

    /// Nobody lives here and nobody frees it: for the idle twins.
    void InvalidateRefs();

    static constexpr uint32_t mostLives = 1u << 20;
    static constinit uint32_t numbers[mostLives];
    Life life;
    mutable uint32_t holders = 1;
};

/// The memory of what has ended during a step.
struct Memory {
    /// Gives it back, but for what somebody keeps.
    static void Free();
};

/// Thrown by the use of an empty `Ref`; it ends that call and nothing else.
struct EmptyRef : std::runtime_error {
    using std::runtime_error::runtime_error;
};
[[noreturn]] void ThrowEmptyRef(const std::type_info& type);

/// Engine types say `static constexpr bool allowsEmptyRefs = true`: through an empty `Ref` their writes go nowhere and
/// their reads give defaults.
template <class T>
T& Dummy() {
    alignas(T) static std::byte room[sizeof(T)];
    static T* twin = nullptr;
    if (twin) twin->~T();
    twin = ::new (room) T;
    twin->InvalidateRefs();
    return *twin;
}

/// Knows a living thing and does not hold it: empty from the moment its target ends.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* to) : Ref(to, to ? to->ownLife() : Living::Life()) {}
    Ref(T& to) : Ref(&to) {}
    /// For interfaces, which have no life of their own.
    Ref(T* to, Living::Life itsLife) : target(to), life(itsLife) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : target(other.get()), life(target ? other.ownLife() : Living::Life()) {}

    T* get() const { return life.lasts() ? target : nullptr; }
    explicit operator bool() const { return life.lasts(); }
    T& operator*() const {
        if (life.lasts()) return *target;
        if constexpr (requires { requires T::allowsEmptyRefs; })
            return Dummy<T>();
        else
            ThrowEmptyRef(typeid(T));
    }
    T* operator->() const { return &**this; }

    const Living::Life& ownLife() const { return life; }
    template <class U>
    friend bool operator==(const Ref& a, const Ref<U>& b) {
        return static_cast<const void*>(a.get()) == static_cast<const void*>(b.get());
    }
    friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }

private:
    T* target = nullptr;
    Living::Life life;
};

/// A `Ref` to a control that a template may leave out without a word.
template <class T>
struct Maybe : Ref<T> {
    using Ref<T>::Ref;
    Maybe(const Ref<T>& other) : Ref<T>(other) {}
};

/// Holds memory, not life: what it knows may have ended, but its members can still be read.
template <class T>
class Keep {
public:
    Keep() = default;
    Keep(const Ref<T>& to) : Keep(to.get()) {}
    Keep(T* to) : target(to) {
        if (target) memory(target).Hold();
    }
    Keep(const Keep& other) : Keep(other.target) {}
    Keep(Keep&& other) noexcept : target(std::exchange(other.target, nullptr)) {}
    Keep& operator=(Keep other) noexcept {
        std::swap(target, other.target);
        return *this;
    }
    ~Keep() {
        if (target) memory(target).Release();
    }

    T* get() const { return target; }
    T& operator*() const { return *target; }
    T* operator->() const { return target; }
    explicit operator bool() const { return target; }

private:
    /// Interfaces have no memory of their own: they belong to a living thing that can be asked for.
    static const Living& memory(T* of) {
        if constexpr (std::is_base_of_v<Living, T>)
            return *of;
        else
            return dynamic_cast<const Living&>(*of);
    }
    T* target = nullptr;
};
