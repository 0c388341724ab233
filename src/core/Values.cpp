/*
 * Makes sure that no two saved values claim the same name. Values declared with `STORED` are
 * globals and get their names checked before `main`, where an uncaught exception ends the program
 * at once.
 */
#include "core/Values.h"

#include <set>
#include <stdexcept>

// The set is local so that it exists on the first call, whichever source file's globals are
// created first.
std::string UniqueKey(std::string name) {
    // Keys of older versions. Nothing reads them any more, but they may still be in somebody's saves.
    static std::set<std::string> taken{"ChooseSongStyle",
                                       "ChristmasRankSeen",
                                       "DayPush",
                                       "endlessmode_open",
                                       "hasHardModeToPlay",
                                       "IsHard",
                                       "LastClickSongId",
                                       "LocalHighID",
                                       "LocalHighName",
                                       "RewardID",
                                       "sceneId",
                                       "SelectedTheme",
                                       "ShopSkinUnlockProgress",
                                       "SkinIsOwn"};
    // `second` is false if the name was already in the set, which includes the old keys above.
    // `StoredById` passes only its base name, not the key of each id.
    if (!taken.insert(name).second) throw std::logic_error("two stored values are called " + name);
    return name;
}
