#pragma once
#include "content/Collection.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"

/// What a ball is worth and what it brings, in a letter, a sign and a number. The same everywhere in the shop.
namespace BallSigns {

void ShowRank(const WeaponData& ball, Panel& rank, Text& letter);

/// The player's present level of it. False without a bonus; nothing is written then.
bool ShowBuff(const WeaponData& ball, Image& icon, Text& number);
/// The same in words.
std::string BuffText(const WeaponData& ball);
/// What the next level brings.
std::string NextBuff(const WeaponData& ball);

/// How long a video lends it, and how many make it the player's.
std::string TrialText(const Collection::Piece& piece);

} // namespace BallSigns
