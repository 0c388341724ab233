/*
 * Switches the lid between two motions; opening also plays the light at once and the sparks 0.78
 * seconds later.
 */
#include "ui/Present.h"

#include "engine/object/Register.h"

REGISTER(Present)

void Present::Open() {
    constexpr float secondsUntilLidIsOff = 0.78f;
    lid->motion = "lid";
    lid->Play();
    light->Play();
    After(secondsUntilLidIsOff, [this] { sparks->Play(); });
}

void Present::Close() {
    lid->motion = "wait";
    lid->Play();
    light->SetActive(false);
}
