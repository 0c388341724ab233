/*
 * Slides a card with the song's name in while it fades in, then reverses both after 1.5 seconds.
 */
#include "ui/UIBadgeTip.h"

#include "engine/object/Register.h"

REGISTER(UIBadgeTip)

static constexpr float hiddenY = 97;

void UIBadgeTip::Show(std::string_view song) {
    constexpr float shownSeconds = 1.5f, maxWidth = 640;
    songName->text = song;
    songName->rect().width = std::min(songName->preferredWidth(), maxWidth);
    // Place and alpha go back to the hidden state first, so each announcement slides in from the
    // same spot.
    card->position.y = hiddenY;
    group().alpha = 0;
    Slide(true);
    After(shownSeconds, [this] { Slide(false); });
}

void UIBadgeTip::Slide(bool isShown) {
    constexpr float seconds = 0.5f;
    card->MoveTo({0, isShown ? 0 : hiddenY, 0}, seconds);
    Fade(isShown ? 1 : 0);
}
