#pragma once
#include "engine/base/Function.h"
#include "engine/base/Guard.h"
#include "engine/base/Living.h"

#include <memory>
#include <vector>

/// Tells everybody who asked to be told, in the order in which they asked.
///
///     Signal<int> onScore;
///     onScore.Add(*this, [this](int score) { Show(score); });   // ends with this component
///     onScore(12);
///
/// A call reaches those who were there when it began, except those who have ended since. A handler that fails ends
/// its own call only; one that is removed while it runs goes on to its end.
template <class... Arguments>
class Signal {
public:
    using Handler = Function<void(Arguments...)>;
    using Token = uint32_t;

    Token Add(Handler handler) { return Add(Living::Life(), false, std::move(handler)); }
    Token Add(const Living& owner, Handler handler) { return Add(owner.ownLife(), true, std::move(handler)); }

    void Remove(Token token) {
        if (!state) return;
        for (auto& entry : state->entries)
            if (entry && entry->token == token) entry.reset();
        Tidy(*state);
    }
    /// Everything that this owner asked for.
    void Remove(const Living& owner) {
        if (!state) return;
        for (auto& entry : state->entries)
            if (entry && entry->owned && entry->owner == owner.ownLife()) entry.reset();
        Tidy(*state);
    }
    void Clear() {
        if (!state) return;
        for (auto& entry : state->entries) entry.reset();
        Tidy(*state);
    }

    bool empty() const {
        if (state)
            for (auto& entry : state->entries)
                if (entry && entry->lasts()) return false;
        return true;
    }

    void operator()(Arguments... arguments) const {
        auto now = state; // this signal may end while it speaks
        if (!now) return;
        ++now->speaking;
        for (size_t i = 0, all = now->entries.size(); i < all; ++i) {
            auto entry = now->entries[i];
            if (entry && entry->lasts()) Guard(*this, "handler", [&] { entry->handler(arguments...); });
        }
        --now->speaking;
        Tidy(*now);
    }

private:
    struct Entry {
        Living::Life owner;
        bool owned;
        Token token;
        Handler handler;
        bool lasts() const { return !owned || owner.lasts(); }
    };
    struct State {
        std::vector<std::shared_ptr<Entry>> entries;
        Token last = 0;
        int speaking = 0;
    };

    Token Add(Living::Life owner, bool owned, Handler handler) {
        if (!state) state = std::make_shared<State>();
        if (!state->speaking) Tidy(*state);
        state->entries.push_back(std::make_shared<Entry>(owner, owned, ++state->last, std::move(handler)));
        return state->last;
    }
    static void Tidy(State& state) {
        if (!state.speaking) std::erase_if(state.entries, [](auto& entry) { return !entry || !entry->lasts(); });
    }

    std::shared_ptr<State> state;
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
