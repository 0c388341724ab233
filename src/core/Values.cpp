#include "core/Values.h"

#include <set>
#include <stdexcept>

std::string OnlyKey(std::string name) {
    // these stand in older saves, and nothing reads them any more
    static std::set<std::string> taken{
        "ChristmasRankSeen", "endlessmode_open", "IsHard",        "LastClickSongId",
        "RewardID",          "sceneId",          "SelectedTheme", "ShopSkinUnlockProgress"};
    if (!taken.insert(name).second) throw std::logic_error("two stored values are called " + name);
    return name;
}
