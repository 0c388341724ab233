/*
 * Picks the text, its colour and the panel's fill from a ball's rank: gold for S, lilac for A, and
 * white on "off" otherwise.
 */
#include "ui/BallRank.h"

#include "content/Localize.h"
#include "engine/object/Register.h"
#include "engine/ui/Panel.h"

REGISTER(BallRank)

void BallRank::Show(const WeaponData& ball) {
    const bool isS = ball.SkinRank == "S", isA = ball.SkinRank == "A";
    letter->text = inWords ? Localize::Text("rank", ball.SkinRank) : ball.SkinRank;
    letter->colour = Style::Colour(isS || isA ? "ink" : "white");
    object().Get<Panel>()->fill = isS ? "gold" : isA ? "lilac" : "off";
}
