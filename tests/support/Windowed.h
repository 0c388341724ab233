#pragma once
#include "engine/input/Input.h"
#include "support/OwnFolder.h"
#include "ui/WindowBase.h"

#include <gmock/gmock.h>

/// Tests windows without the rest of the game, on a screen of 1080 × 1920 units.
class Windowed : public testing::Test {
protected:
    Windowed();
    ~Windowed() override;

    static void Put(std::string_view templateName, std::string_view text);
    static void Wait(float seconds);
    static void Feed(InputEvent::Kind kind, vec2 units);
    static void Tap(const Control& control);

    OwnFolder folder;
    std::string log; ///< errors and warnings
};
