/*
 * Colours rows of stars by a count of lit ones and shows prizes as won or not. In the row of five,
 * each button lights the stars up to itself, makes them bounce and then reports the rating through
 * onRated.
 */
#include "ui/Stars.h"

#include "engine/animate/Tween.h"
#include "engine/object/Register.h"
#include "engine/ui/Style.h"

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

/// Lights the stars up to the one that the player taps. They bounce one after the other.
void UIStarFive::OnCreate() {
    Show(0);
    for (size_t i = 0; i < star.size(); ++i)
        star[i]->onClick = [this, i] {
            const int rating = int(i) + 1;
            Show(rating);
            for (size_t lit = 0; lit <= i; ++lit) {
                auto& object = star[lit]->object();
                // A quick second tap would otherwise leave the earlier bounce working on the same
                // scale.
                Tween::KillAll(object);
                object.scale = vec3(0.8f);
                // Each star starts 0.06 seconds after the one before, so the fifth waits 0.24
                // seconds.
                object.ScaleTo(1, 0.2f)->Use(Ease::OutBack)->Wait(float(lit) * 0.06f);
            }
            onRated(rating);
        };
}
