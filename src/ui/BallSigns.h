#pragma once
#include "content/Collection.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

/// Describes the buff and the loan of a ball in the same way on every screen.
namespace BallSigns {

/// Shows the icon of the ball's buff, and its value at the current level. Returns false, and changes nothing, if the
/// ball has no buff.
bool ShowBuff(const WeaponData& ball, Image& icon, Text& number);
/// Returns the ball's buff in words, or an empty text.
std::string BuffText(const WeaponData& ball);
/// Returns the value of the buff at its next level, or a text that says there is no higher one.
std::string NextBuffText(const WeaponData& ball);

/// Returns how long a loan lasts, and how many more videos the player needs to keep the piece.
std::string LoanText(const Collection::Piece& piece);

} // namespace BallSigns
