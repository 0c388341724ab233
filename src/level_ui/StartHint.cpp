/*
 * Picks the words by what the player has in hand, again in every frame, and prefers the object's
 * button to its text.
 */
#include "level_ui/StartHint.h"

#include "engine/object/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/Keyboard.h"

REGISTER(StartHint)

void StartHint::OnFrame() {
    constexpr const char* by[] = {"@hold_to_play", "@click_to_play", "@play"};
    const char* words = by[size_t(Keyboard::InHand())];
    if (auto button = object().Get<Button>())
        button->text = words;
    else if (auto text = object().Get<Text>())
        text->text = words;
}
