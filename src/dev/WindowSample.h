#pragma once
#include "engine/object/SceneObject.h"

/// Shows one window over the evening bay, filled as in the game, without starting the game.
///
///     ./play --window MessageBoxWnd --shot message.png
class WindowSample final : public Component {
public:
    std::string window;

    static void Begin(const std::string& window);

protected:
    void OnStart() override { Run(Show()); }

private:
    Routine Show();
};
