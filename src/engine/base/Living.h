#pragma once
#include <cstddef>
#include <cstdint>
#include <new>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <utility>

/// An object that can end while others still refer to it, such as a component, a tween or a routine. When it ends,
/// every `Ref` to it becomes empty. Its memory isn't freed before the last `Keep` is gone.
class Living {
public:
    /// Identifies one object. Later objects can reuse its place, but they get another number.
    struct Life {
        uint32_t place = 0;
        uint32_t number = 0;
        bool isAlive() const { return place && numbers[place] == number; }
        bool operator==(const Life&) const = default;
    };

    Living();
    Living(const Living&) = delete;
    Living& operator=(const Living&) = delete;

    bool isAlive() const { return life.isAlive(); }
    const Life& ownLife() const { return life; }

protected:
    virtual ~Living();

    /// Ends this object: every `Ref` to it is now empty. Its memory is freed at the end of the frame, or later, when
    /// the last `Keep` is gone.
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

    /// Empties every `Ref` to this object, and lets a later object reuse its place.
    void InvalidateRefs();

    static constexpr uint32_t maxLives = 1u << 20;
    static constinit uint32_t numbers[maxLives]; ///< for each place, the `number` of its living object
    Life life;
    mutable uint32_t holders = 1;
};

/// The memory of all objects that ended during a frame.
struct Memory {
    /// Frees the memory, except that of objects with a `Keep`.
    static void Free();
};

/// Thrown when an empty `Ref` is used, unless its type has `allowsEmptyRefs`. The engine catches it, so only the
/// current call ends.
struct EmptyRef : std::runtime_error {
    using std::runtime_error::runtime_error;
};
[[noreturn]] void ThrowEmptyRef(const std::type_info& type);

/// Returns a throwaway object for an empty `Ref`, so that using it is harmless: writes do nothing, and reads return
/// defaults. For types with `static constexpr bool allowsEmptyRefs = true`.
template <class T>
T& Dummy() {
    alignas(T) static std::byte room[sizeof(T)];
    static T* dummy = nullptr;
    if (dummy) dummy->~T();
    dummy = ::new (room) T;
    dummy->InvalidateRefs();
    return *dummy;
}

/// Refers to an object without keeping it alive. A `Ref` is empty as soon as its target ends.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* to) : Ref(to, to ? to->ownLife() : Living::Life()) {}
    Ref(T& to) : Ref(&to) {}
    /// For abstract classes that don't derive from `Living`. `targetLife` belongs to the object that implements them.
    Ref(T* to, Living::Life targetLife) : target(to), life(targetLife) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : target(other.get()), life(target ? other.ownLife() : Living::Life()) {}

    T* get() const { return life.isAlive() ? target : nullptr; }
    explicit operator bool() const { return life.isAlive(); }
    T& operator*() const {
        if (life.isAlive()) return *target;
        if constexpr (requires { requires T::allowsEmptyRefs; })
            return Dummy<T>();
        else
            ThrowEmptyRef(typeid(T));
    }
    T* operator->() const { return &**this; }

    const Living::Life& ownLife() const { return life; }
    template <class U>
    friend bool operator==(const Ref& a, const Ref<U>& b) {
        return a.get() == b.get();
    }
    friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }

private:
    T* target = nullptr;
    Living::Life life;
};

/// A `Ref` to a control that a template may leave out.
template <class T>
struct Maybe : Ref<T> {
    using Ref<T>::Ref;
    Maybe(const Ref<T>& other) : Ref<T>(other) {}
};

/// Keeps the memory of an object, so that its members can still be read after it has ended.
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
    /// Returns the object that holds the reference count. Abstract classes may not derive from `Living` themselves.
    static const Living& memory(T* of) {
        if constexpr (std::is_base_of_v<Living, T>)
            return *of;
        else
            return dynamic_cast<const Living&>(*of);
    }
    T* target = nullptr;
};
