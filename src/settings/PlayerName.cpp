/*
 * Stores the player's name as a bare number until they choose one, and adds the translated word
 * for a player only when the name is shown.
 */
#include "settings/PlayerName.h"

#include "content/Localize.h"
#include "data/PlayerAccount.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"

static std::string MakeRandomName() {
    int number = 0;
    // random names never contain a 9
    for (int digit = 0; digit < 6; ++digit) number = 10 * number + Random::Between(0, 8);
    return std::to_string(number);
}

std::string PlayerName::Shown() {
    // The random name is stored at once, so later calls show the same one.
    if (*PlayerAccount::name == PlayerAccount::defaults->Name) PlayerAccount::name = MakeRandomName();
    const std::string& name = PlayerAccount::name;
    return Numbers::Read<int>(name) ? Localize::Text("player") + " " + name : name;
}

void PlayerName::Set(std::string_view name) {
    name = Numbers::Trim(name);
    if (!name.empty()) PlayerAccount::name = std::string(name);
}
