#include "side/SideRoads.h"

#include "home/GameFlowManager.h"

namespace {

Value<bool> hasComeBack{false};

} // namespace

bool SideRoads::Enter(std::string_view road) { return GameFlowManager::Enter(road); }

bool SideRoads::GoBack() {
    if (!GameFlowManager::GoHome()) return false;
    return hasComeBack = true;
}

bool SideRoads::HasComeBack() {
    const bool has = hasComeBack;
    hasComeBack = false;
    return has;
}
