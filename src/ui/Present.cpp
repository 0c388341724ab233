#include "ui/Present.h"

#include "engine/object/Register.h"

REGISTER(Present)

void Present::Open() {
    constexpr float lidIsOff = 0.78f;
    lid->motion = "lid";
    lid->Play();
    light->Play();
    After(lidIsOff, [this] { sparks->Play(); });
}

void Present::Close() {
    lid->motion = "wait";
    lid->Play();
    light->SetActive(false);
}
