/*
 * Passes entry and return on to GameFlowManager and reports its answer.
 */
#include "side/SideRoads.h"

#include "flow/GameFlowManager.h"

bool SideRoads::Enter(std::string_view road) { return GameFlowManager::Enter(road); }

bool SideRoads::GoBack() { return GameFlowManager::GoHomeTo(Windows::ActivityWnd); }
