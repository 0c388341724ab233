/*
 * Checks the balance before it takes anything, so a refused payment changes nothing and sends no
 * message.
 */
#include "content/PayCost.h"

#include "core/GameNames.h"
#include "core/Messages.h"
#include "data/PlayerAccount.h"

bool GameFlowManager::PayCost(CostType type, int count) {
    bool pays = type == CostType::Gem || type == CostType::ResCoin;
    // Types that cost nothing get a purse here too, but `pays` keeps it untouched.
    auto& purse = type == CostType::Gem ? PlayerAccount::Gem : PlayerAccount::ResCoin;
    if (pays && purse < count) return false;
    if (pays) purse -= count;
    Messages::Send(GameEventNames::UpdateResource);
    return true;
}
