#include "level_ui/InputHint.h"

#include "engine/object/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/Keyboard.h"

REGISTER(InputHint)

const char* InputHint::TextFor(About about) {
    // columns: no input yet, mouse, finger, keys
    constexpr const char* texts[][4] = {
        {"@click_to_play", "@click_to_play", "@hold_to_play", "@play"}, // mouse buttons and keys needn't be held
        {"@steer_by_mouse_or_keys", "@steer_by_mouse", "@slide_to_steer", "@steer_by_keys"},
        {"@rain_hint_mouse", "@rain_hint_mouse", "@rain_hint", "@rain_hint_keys"},
        {"@click_to_go_on", "@click_to_go_on", "@tap_to_go_on", "@continue"},
        {"@click_or_enter_to_play", "@click_to_play", "@hold_to_play", "@enter_to_play"}}; // too long for a button
    return texts[about][size_t(Keyboard::LastInput())];
}

void InputHint::OnFrame() {
    const char* text = TextFor(about);
    if (auto button = object().Get<Button>())
        button->text = text;
    else if (auto label = object().Get<Text>())
        label->text = text;
}
