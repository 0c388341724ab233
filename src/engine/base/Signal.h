#pragma once
#include "engine/base/Function.h"
#include "engine/base/Guard.h"
#include "engine/base/Living.h"

#include <memory>
#include <vector>

/// Who asked a signal to be told, whatever it carries.
class Listeners {
public:
    using Token = uint32_t;

    void Remove(Token token);
    void Remove(const Living& owner); ///< everything that this owner asked for
    void Clear();
    bool empty() const;

protected:
    struct Entry {
        virtual ~Entry() = default;
        bool lasts() const { return !owned || owner.lasts(); }

        Living::Life owner;
        bool owned = false;
        Token token = 0;
    };
    Token Add(std::shared_ptr<Entry> entry);
    /// The source is for the log, when a handler fails.
    void Tell(const std::type_info& source, Function<void(Entry&)> call) const;

private:
    struct State {
        std::vector<std::shared_ptr<Entry>> entries;
        Token last = 0;
        int speaking = 0;
    };
    static void Tidy(State& state);

    std::shared_ptr<State> state;
};

/// Tells everybody who asked to be told, in the order in which they asked.
///
///     Signal<int> onScore;
///     onScore.Add(*this, [this](int score) { Show(score); });   // ends with this component
///     onScore(12);
///
/// A call reaches those who were there when it began, except those who have ended since. A handler that fails ends
/// its own call only; one that is removed while it runs goes on to its end.
template <class... Arguments>
class Signal : public Listeners {
public:
    using Handler = Function<void(Arguments...)>;

    Token Add(Handler handler) { return Add(Living::Life(), false, std::move(handler)); }
    Token Add(const Living& owner, Handler handler) { return Add(owner.ownLife(), true, std::move(handler)); }

    void operator()(Arguments... arguments) const {
        Tell(typeid(*this), [&](Entry& entry) { static_cast<Heard&>(entry).handler(arguments...); });
    }

private:
    struct Heard final : Entry {
        Handler handler;
    };

    Token Add(Living::Life owner, bool owned, Handler handler) {
        auto heard = std::make_shared<Heard>();
        heard->owner = owner;
        heard->owned = owned;
        heard->handler = std::move(handler);
        return Listeners::Add(std::move(heard));
    }
};

/// What one control does: `=` replaces it, `+=` adds something behind.
///
///     btnPlay->onClick = [this] { Start(); };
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
