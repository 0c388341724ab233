#pragma once
#include "core/PrefsStore.h"
#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "engine/store/Store.h"
#include "engine/time/Calendar.h"

#include <concepts>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <utility>

/// The game's named values. They work like plain variables, and other code can follow their changes.
///
///     inline Value<bool> isInSplash{false};               // not saved
///     STORED(int, levelsStarted, "GamePlayNum", 0);       // saved under this key, even if the name changes
///     STORED_BY_ID(bool, wasPlayed, "SongPlayed", false); // saved for each id: wasPlayed[1007]
///
///     if (levelsStarted > 4 && !isInSplash) levelsStarted += 1;
///     Format("{0}", *levelsStarted);                      // * returns the plain value where a template needs it
///     diamonds.Follow(*this, [this](int now) { icon->value = now; }); // called now and after every change
///
/// After the default, you can add a hook that runs on every write. The default can also be a function, for example if
/// it comes from a table:
///
///     STORED(int, diamonds, "Gem", [] { return defaults->Gem; });
#define STORED(Type, name, key, ...)                                                                                   \
    inline Stored<Type> name { UniqueKey(key) __VA_OPT__(, ) __VA_ARGS__ }
#define STORED_BY_ID(Type, name, key, ...)                                                                             \
    inline StoredById<Type> name { UniqueKey(key) __VA_OPT__(, ) __VA_ARGS__ }

/// Throws if two values share a key, since they would overwrite each other.
std::string UniqueKey(std::string name);

/// Makes a value work like a plain variable.
template <class Self, class T>
class ReadsLike {
public:
    operator const T&() const { return **this; }
    const T& operator*() const { return static_cast<const Self&>(*this).Get(); }
    const T* operator->() const { return &**this; }

    Self& operator+=(const auto& more) { return self() = T(**this + more); }
    Self& operator-=(const auto& less) { return self() = T(**this - less); }
    Self& operator++() { return *this += 1; }
    Self& operator--() { return *this -= 1; }
    T operator++(int) { return ReturnThenAdd(1); }
    T operator--(int) { return ReturnThenAdd(-1); }

    friend bool operator==(const ReadsLike& value, const auto& other) { return *value == other; }

    /// Calls `handler` now and after every change, until `owner` ends.
    void Follow(const Living& owner, Function<void(const T&)> handler) {
        handler(**this);
        followers.Add(owner, std::move(handler));
    }

protected:
    ReadsLike() = default;
    void NotifyFollowers(const T& now, const T& before) const {
        if constexpr (requires { now == before; })
            if (now == before) return;
        followers(now);
    }

private:
    Signal<const T&> followers;

    Self& self() { return static_cast<Self&>(*this); }
    T ReturnThenAdd(int step) {
        T before = **this;
        *this += step;
        return before;
    }
};

template <class T>
using ParameterOf = std::conditional_t<std::is_scalar_v<T>, T, const T&>;
template <class T>
using WriteHook = void (*)(ParameterOf<T> now, ParameterOf<T> before);

/// A value that isn't saved.
template <class T>
class Value : public ReadsLike<Value<T>, T>, Globals {
public:
    explicit Value(T initialValue = T(), WriteHook<T> hook = nullptr)
        : initial(std::move(initialValue)), onWrite(hook) {}
    Value(const Value&) = delete;

    Value& operator=(T next) {
        T before = std::exchange(value, std::move(next));
        if (onWrite) onWrite(value, before);
        this->NotifyFollowers(value, before);
        return *this;
    }

    const T& Get() const { return value; }
    T* operator->() { return &value; } ///< changes a list in place, without calling the hook or followers

private:
    void ResetOne() override { value = initial; }

    const T initial;
    T value = initial;
    const WriteHook<T> onWrite;
};

/// A saved value: a number, bool, enum, text or Calendar::Moment.
template <class T>
class Stored : public ReadsLike<Stored<T>, T> {
public:
    explicit Stored(std::string name, T initialValue = T(), WriteHook<T> hook = nullptr)
        : key(std::move(name)), initial(std::move(initialValue)), onWrite(hook) {}
    template <std::invocable Find>
    Stored(std::string name, Find find, WriteHook<T> hook = nullptr)
        : key(std::move(name)), findInitial(find), onWrite(hook) {}
    Stored(const Stored&) = delete;

    Stored& operator=(T next) {
        T before = Get();
        Save(next);
        if (onWrite) onWrite(next, before);
        this->NotifyFollowers(Get(), before); // the hook may have written another value
        return *this;
    }

    const T& Get() const {
        if (edition != Store::Edition()) {
            edition = Store::Edition();
            isSaved = PrefsStore::HasKey(key);
            value = isSaved ? Load() : initial;
        }
        if (!isSaved && findInitial) value = findInitial();
        return value;
    }

private:
    static constexpr bool isWhole = std::is_integral_v<T> || std::is_enum_v<T>;

    T Load() const {
        const T first = findInitial ? findInitial() : initial;
        if constexpr (isWhole)
            return T(PrefsStore::GetInt(key, int(first)));
        else if constexpr (std::is_same_v<T, float>)
            return PrefsStore::GetFloat(key, first);
        else if constexpr (std::is_same_v<T, std::string>)
            return PrefsStore::GetString(key, first);
        else
            return Calendar::Read(PrefsStore::GetString(key, "")).value_or(first);
    }

    void Save(const T& next) {
        if constexpr (isWhole)
            PrefsStore::SetInt(key, int(next));
        else if constexpr (std::is_same_v<T, float>)
            PrefsStore::SetFloat(key, next);
        else if constexpr (std::is_same_v<T, std::string>)
            PrefsStore::SetString(key, next);
        else
            PrefsStore::SetString(key, Calendar::Text(next));
    }

    const std::string key;
    const T initial{};
    T (*const findInitial)() = nullptr;
    const WriteHook<T> onWrite;

    // a copy of the stored value, valid until the store's edition changes
    mutable unsigned edition = 0;
    mutable bool isSaved = false;
    mutable T value{};
};

/// A saved value for each id, such as one for each song.
template <class T>
class StoredById : Globals {
public:
    explicit StoredById(std::string name, T initialValue = T())
        : key(std::move(name)), initial(std::move(initialValue)) {}
    template <std::invocable<int> Find>
    StoredById(std::string name, Find find) : key(std::move(name)), findInitial(find) {}

    Stored<T>& operator[](int id) {
        auto found = values.find(id);
        if (found != values.end()) return found->second;
        T first = findInitial ? findInitial(id) : initial;
        return values.try_emplace(id, key + " " + std::to_string(id), std::move(first)).first->second;
    }

private:
    void ResetOne() override { values.clear(); } // the defaults may differ after a restart

    const std::string key;
    const T initial{};
    T (*const findInitial)(int id) = nullptr;
    std::unordered_map<int, Stored<T>> values;
};
