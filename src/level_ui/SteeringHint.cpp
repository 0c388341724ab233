/*
 * Writes the hint again in every frame, so it follows a change of input.
 */
#include "level_ui/SteeringHint.h"

#include "engine/object/Register.h"
#include "ui/Keyboard.h"

REGISTER(SteeringHint)

void SteeringHint::OnFrame() {
    constexpr const char* by[] = {"@slide_to_steer", "@steer_by_mouse", "@steer_by_keys"};
    object().Get<Text>()->text = by[size_t(Keyboard::InHand())];
}
