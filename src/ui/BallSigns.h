#pragma once
#include "content/Collection.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

/// What a ball brings, in a sign and a number. The same everywhere.
namespace BallSigns {

/// The player's present level of it. False without a bonus; nothing is written then.
bool ShowBuff(const WeaponData& ball, Image& icon, Text& number);
/// The same in words.
std::string BuffText(const WeaponData& ball);
/// What the next level brings.
std::string NextBuff(const WeaponData& ball);

/// Returns how long one video lends the ball, and how many more videos the player needs to keep it.
std::string TrialText(const Collection::Piece& piece);

} // namespace BallSigns
