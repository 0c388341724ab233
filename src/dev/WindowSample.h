#pragma once
#include "engine/object/SceneObject.h"

/// Shows one window filled as in the game, over the evening bay or over the level that it belongs to.
///
///     ./play --window MessageBoxWnd --shot message.png
///     ./play --window SettingWnd:links                  another of its states
class WindowSample final : public Component {
public:
    std::string window;

    static void Begin(const std::string& window);
    /// The same from the running game, which saves nothing any more. What belongs to a level brings one along.
    static void Open(const std::string& window);
    /// The names of all windows, one a line.
    static std::string All();

protected:
    void OnStart() override { Run(Show()); }

private:
    Routine Show();
};
