#pragma once
#include "content/Collection.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

/// Describes the buff and the loan of a ball in the same way on every screen.
namespace BallSigns {

/// Shows the buff at the player's current level. Returns false, and changes nothing, if the ball has none.
bool ShowBuff(const WeaponData& ball, Image& icon, Text& number);
/// Returns the ball's buff in words, or an empty text.
std::string BuffText(const WeaponData& ball);
/// Says what the buff brings at its next level, or that it has reached the highest.
std::string NextBuffText(const WeaponData& ball);

/// Returns how long one video lends the ball, and how many more videos the player needs to keep it.
std::string LoanText(const Collection::Piece& piece);

} // namespace BallSigns
