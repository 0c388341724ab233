#pragma once
#include "engine/object/SceneObject.h"

/// Shows a window with sample data, in front of a landscape, or in front of a level if it belongs there.
///
///     ./play --window MessageBoxWnd --shot message.png
///     ./play --window SettingWnd:links                  a window in one of its states
class WindowSample final : public Component {
public:
    std::string window;

    /// Shows a window as soon as the game, or the level that the window needs, has loaded.
    static void Begin(const std::string& window);
    /// Opens a window from the running game, which saves nothing from then on. Starts a level if the window needs one.
    static void Open(const std::string& window);
    /// Returns the names of all windows, one per line.
    static std::string Names();

protected:
    void OnStart() override { Run(Show()); }

private:
    Routine Show();
};
