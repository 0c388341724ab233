#include "level_ui/SteeringHint.h"

#include "engine/object/Register.h"
#include "ui/Keyboard.h"

REGISTER(SteeringHint)

void SteeringHint::OnFrame() {
    object().Get<Text>()->text = Keyboard::IsInHand() ? "@steer_by_keys" : "@slide_to_steer";
}
