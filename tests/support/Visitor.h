#pragma once
#include "support/Play.h"

/// A new player who goes through the game one window after another.
struct Visitor : Play {
    static std::string OpenWindows() {
        std::string names;
        for (auto& window : WindowRegistry::AllWindows()) names += window->object().name + " ";
        return names;
    }
    template <class Window>
    Ref<Window> WaitFor(float seconds = 10) {
        EXPECT_TRUE(WaitUntil([] { return Window::Instance() && Window::Instance()->isShown(); }, seconds))
            << Names::Readable(typeid(Window)) << " isn't shown. Open windows: " << OpenWindows() << "\n"
            << log;
        Wait(0.5f); // until the window has faded in
        return Window::Instance();
    }
};
