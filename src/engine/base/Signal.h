#pragma once
#include "engine/base/Function.h"
#include "engine/base/Guard.h"
#include "engine/base/Living.h"

#include <memory>
#include <vector>

/// Holds the handlers of a signal. All signals share this code, whatever their arguments.
class Listeners {
public:
    using Token = uint32_t;

    void Remove(Token token);
    void Remove(const Living& owner);
    void Clear();
    bool empty() const;

protected:
    struct Entry {
        virtual ~Entry() = default;
        bool isAlive() const { return !hasOwner || owner.isAlive(); }

        Living::Life owner;
        bool hasOwner = false;
        Token token = 0;
    };
    Token Add(std::shared_ptr<Entry> entry);
    /// Calls all handlers. If one fails, the log names `source`.
    void CallAll(const std::type_info& source, Function<void(Entry&)> call) const;

private:
    struct State {
        std::vector<std::shared_ptr<Entry>> entries;
        Token lastToken = 0;
        int runningCalls = 0;
    };
    static void Tidy(State& state);

    std::shared_ptr<State> state;
};

/// Calls its handlers in the order they were added.
///
///     Signal<int> onScore;
///     onScore.Add(*this, [this](int score) { Show(score); });   // removed when this component ends
///     onScore(12);
///
/// A handler that is added during a call first runs in the next call. A handler that is removed during a call no longer
/// runs, but finishes if it has already started. If a handler fails, the others still run. If a signal is copied after
/// its first `Add`, the copy shares all its handlers, even later ones.
template <class... Arguments>
class Signal : public Listeners {
public:
    using Handler = Function<void(Arguments...)>;

    Token Add(Handler handler) { return Add(Living::Life(), false, std::move(handler)); }
    Token Add(const Living& owner, Handler handler) { return Add(owner.ownLife(), true, std::move(handler)); }

    void operator()(Arguments... arguments) const {
        CallAll(typeid(*this), [&](Entry& entry) { static_cast<HandlerEntry&>(entry).handler(arguments...); });
    }

private:
    struct HandlerEntry final : Entry {
        Handler handler;
    };

    Token Add(Living::Life owner, bool hasOwner, Handler handler) {
        auto entry = std::make_shared<HandlerEntry>();
        entry->owner = owner;
        entry->hasOwner = hasOwner;
        entry->handler = std::move(handler);
        return Listeners::Add(std::move(entry));
    }
};

/// The action for an event, such as a click. `=` replaces it, and `+=` adds another one.
///
///     btnPlay->onClick = [this] { Start(); };
///     btnBack->onClick = btnClose->onClick = [this] { Close(); }; // from now on, btnBack does what btnClose does
template <class... Arguments>
class Callback {
public:
    template <class Handler>
        requires std::is_constructible_v<Function<void(Arguments...)>, Handler>
    Callback& operator=(Handler&& handler) {
        handlers.Clear();
        return *this += std::forward<Handler>(handler);
    }
    Callback& operator=(std::nullptr_t) {
        handlers.Clear();
        return *this;
    }
    Callback& operator+=(Function<void(Arguments...)> handler) {
        if (handler) handlers.Add(std::move(handler));
        return *this;
    }
    explicit operator bool() const { return !handlers.empty(); }
    void operator()(Arguments... arguments) const { handlers(arguments...); }

private:
    Signal<Arguments...> handlers;
};
