/*
 * Holds any matching callable behind one fixed-size type that can be moved but not copied. The
 * buffer contains either the callable itself or a unique_ptr to it, and `kind` points to the
 * functions that call, move and destroy that content. A null `kind` means that the buffer holds no
 * object. Take and Drop keep the two in step.
 */
#pragma once
#include <cstddef>
#include <functional>
#include <memory>
#include <new>
#include <type_traits>
#include <utility>

template <class Signature>
class Function;

/// A function to call later. It stores up to 64 bytes of captured values in place, without allocating memory.
template <class Result, class... Arguments>
class Function<Result(Arguments...)> {
public:
    Function() = default;
    Function(std::nullptr_t) {}

    template <class Callable>
        requires(!std::same_as<std::remove_cvref_t<Callable>, Function> &&
                 std::is_invocable_r_v<Result, std::remove_cvref_t<Callable>&, Arguments...>)
    Function(Callable&& callable) {
        using Stored = std::remove_cvref_t<Callable>;
        // A callable with 40 bytes of captures can be stored in place; one with 80 bytes goes to
        // the heap, and only its pointer is stored.
        if constexpr (fits<Stored>) {
            new (storage) Stored(std::forward<Callable>(callable));
            kind = &kindOf<Stored>;
        } else {
            using Held = std::unique_ptr<Stored>;
            new (storage) Held(std::make_unique<Stored>(std::forward<Callable>(callable)));
            kind = &kindOfHeld<Stored>;
        }
    }

    Function(Function&& other) noexcept { Take(other); }
    Function& operator=(Function&& other) noexcept {
        // Without this check, moving a function to itself would destroy its callable first.
        if (this != &other) {
            Drop();
            Take(other);
        }
        return *this;
    }
    ~Function() { Drop(); }

    explicit operator bool() const { return kind; }
    // Not const, because the callable may change its own captured values, as a mutable lambda
    // does.
    Result operator()(Arguments... arguments) {
        if (!kind) throw std::bad_function_call();
        return kind->call(storage, std::forward<Arguments>(arguments)...);
    }

private:
    struct Kind {
        Result (*call)(void*, Arguments&&...);
        void (*move)(void* from, void* to);
        void (*drop)(void*);
    };

    // The move must not throw, because Function's own move operations are noexcept. Callables that
    // fail this test are held by pointer, which moves without touching them.
    template <class Stored>
    static constexpr bool fits = sizeof(Stored) <= 64 && alignof(Stored) <= alignof(std::max_align_t) &&
                                 std::is_nothrow_move_constructible_v<Stored>;

    template <class Stored>
    static void Move(void* from, void* to) {
        // Moving also destroys the source object, so the old buffer needs no further cleanup.
        new (to) Stored(std::move(*static_cast<Stored*>(from)));
        static_cast<Stored*>(from)->~Stored();
    }
    template <class Stored>
    static void Destruct(void* at) {
        static_cast<Stored*>(at)->~Stored();
    }

    template <class Stored>
    static constexpr Kind kindOf{[](void* at, Arguments&&... arguments) -> Result {
                                     return std::invoke(*static_cast<Stored*>(at),
                                                        std::forward<Arguments>(arguments)...);
                                 },
                                 Move<Stored>, Destruct<Stored>};

    template <class Stored>
    static constexpr Kind kindOfHeld{[](void* at, Arguments&&... arguments) -> Result {
                                         // Dereferences twice: first to the unique_ptr in the
                                         // buffer, then to the callable it owns.
                                         return std::invoke(**static_cast<std::unique_ptr<Stored>*>(at),
                                                            std::forward<Arguments>(arguments)...);
                                     },
                                     Move<std::unique_ptr<Stored>>, Destruct<std::unique_ptr<Stored>>};

    // Expects this function to be empty, since it overwrites `kind` without destroying old
    // content. `other` is left empty.
    void Take(Function& other) {
        kind = std::exchange(other.kind, nullptr);
        if (kind) kind->move(other.storage, storage);
    }
    void Drop() {
        // Clears `kind` before destroying the callable, so a second Drop does nothing.
        if (auto* old = std::exchange(kind, nullptr)) old->drop(storage);
    }

    const Kind* kind = nullptr;
    // Has the strictest standard alignment, which `fits` relies on. The bytes are meaningful only
    // while `kind` is set.
    alignas(std::max_align_t) std::byte storage[64];
};
