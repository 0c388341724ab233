/*
 * Takes the worlds in turn, without the prize until `StarTask()` reaches 3; a locked world leaves
 * the turn unchanged.
 */
#include "content/Worlds.h"

#include "core/Counters.h"
#include "data/PlayerAccount.h"

int Worlds::Next() {
    if (lockedTo > 0) return lockedTo;
    auto worlds = inTurn;
    if (PlayerAccount::StarTask() < 3) std::erase(worlds, prize);
    if (size_t(Counters::worldTurn) >= worlds.size()) Counters::worldTurn = 0;
    return worlds[size_t(Counters::worldTurn++)];
}
