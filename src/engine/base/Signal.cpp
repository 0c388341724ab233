/*
 * Stores handlers in a shared state that outlives the signal during a call. Removing a handler
 * only empties its entry; Tidy erases it once no call is running, so the positions that CallAll
 * counts through stay valid.
 */
#include "engine/base/Signal.h"

#include <algorithm>

void Listeners::Remove(Token token) {
    if (!state) return;
    for (auto& entry : state->entries)
        if (entry && entry->token == token) entry.reset();
    Tidy(*state);
}

void Listeners::Remove(const Living& owner) {
    if (!state) return;
    for (auto& entry : state->entries)
        if (entry && entry->hasOwner && entry->owner == owner.ownLife()) entry.reset();
    Tidy(*state);
}

void Listeners::Clear() {
    if (!state) return;
    for (auto& entry : state->entries) entry.reset();
    Tidy(*state);
}

bool Listeners::empty() const {
    return !state || std::ranges::none_of(state->entries, [](auto& entry) { return entry && entry->isAlive(); });
}

Listeners::Token Listeners::Add(std::shared_ptr<Entry> entry) {
    if (!state) state = std::make_shared<State>();
    // Also drops handlers whose owners have ended, so the list doesn't keep growing if the signal
    // is never called.
    if (!state->runningCalls) Tidy(*state);
    entry->token = ++state->lastToken;
    state->entries.push_back(std::move(entry));
    return state->lastToken;
}

void Listeners::CallAll(const std::type_info& source, Function<void(Entry&)> call) const {
    const auto now = state; // a handler may destroy this signal
    if (!now) return;
    ++now->runningCalls;
    // The end is fixed beforehand, which leaves out handlers added by other handlers.
    for (size_t i = 0, all = now->entries.size(); i < all; ++i) {
        // This copy keeps the entry alive if its handler removes itself.
        const auto entry = now->entries[i];
        if (!entry || !entry->isAlive()) continue;
        try {
            call(*entry);
        } catch (...) {
            LogException(source, "handler");
        }
    }
    --now->runningCalls;
    Tidy(*now);
}

// Calls can be nested, so only the outermost one erases entries.
void Listeners::Tidy(State& state) {
    if (!state.runningCalls) std::erase_if(state.entries, [](auto& entry) { return !entry || !entry->isAlive(); });
}
