#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Shows the rank of a ball on a coloured panel: as "A", or as "Rank A" where there is more room.
///
///     { "name": "rank", "use": "BallRank", "inWords": true }
class BallRank final : public UIItemBase {
public:
    Ref<Text> letter;
    bool inWords = false;
    FIELDS(letter, inWords)

    void Show(const WeaponData& ball);
};
