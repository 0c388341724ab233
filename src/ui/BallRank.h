#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// What a ball is worth: a letter in its colour. Where one ball is looked at there is room for "Rank A".
///
///     { "name": "rank", "use": "BallRank", "inWords": true }
class BallRank final : public UIItemBase {
public:
    Ref<Text> letter;
    bool inWords = false;
    FIELDS(letter, inWords)

    void Show(const WeaponData& ball);
};
