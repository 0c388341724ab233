#include "ui/Stars.h"

#include "engine/object/Register.h"
#include "engine/ui/Style.h"
#include "ui/Bump.h"

REGISTER(UIStarList)
REGISTER(UIPrize)
REGISTER(UIStarFive)

static Colour ColourOf(size_t star, int litStars) { return Style::Colour(int(star) < litStars ? "gold" : "off"); }

void UIStarList::Show(int litStars) {
    for (size_t i = 0; i < star.size(); ++i) star[i]->colour = ColourOf(i, litStars);
}

void UIStarFive::Show(int litStars) {
    for (size_t i = 0; i < star.size(); ++i) star[i]->colour = ColourOf(i, litStars);
}

void UIPrize::Show(const std::string& icon, bool isWon) {
    for (auto& picture : object().AllBelow<Image>(true)) picture->icon = icon;
    lit->SetActive(isWon);
}

/// Lights the stars up to the one that the player taps, and makes them grow for a moment, one after the other.
void UIStarFive::OnCreate() {
    constexpr float secondsBetweenBumps = 0.05f;
    Show(0);
    for (size_t i = 0; i < star.size(); ++i)
        star[i]->onClick = [this, i] {
            rating = int(i) + 1;
            Show(rating);
            for (size_t lit = 0; lit <= i; ++lit) Bump(star[lit]->object(), secondsBetweenBumps * float(lit));
            onRated(rating);
        };
}
