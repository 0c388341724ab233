#pragma once
#include "engine/base/Function.h"
#include "engine/base/Living.h"

#include <initializer_list>
#include <string_view>
#include <vector>

class Window;

/// Keeps track of the open windows, and of the page that the player is on.
class WindowRegistry {
public:
    static constexpr double noticeSeconds = 0.3; ///< how long players take to notice a new window

    /// Opens a window by the name of its class, or brings it back to the front. `show` then passes a value to it.
    /// Returns an empty Ref if there is no such window, or if it has closed itself again. Only tests call this
    /// directly: the game opens windows by their class, which the compiler checks.
    static Ref<Window> Open(std::string_view name, Function<void()> show = {});
    static Ref<Window> Find(std::string_view name);
    /// Opens a window with sample data, for `--window`. A state may follow the name: "SettingWnd:links".
    static void ShowSample(std::string_view name);

    static void CloseAll(std::initializer_list<std::string_view> except = {});

    /// Returns the topmost visible window that counts as a page.
    static Ref<Window> ActiveWindow();
    /// Returns all open windows, the lowest first.
    static std::vector<Ref<Window>> AllWindows();

    /// Does what the phone's back key or Escape does in the topmost window.
    static void GoBack();

private:
    friend class Window;
    friend class UIRoot;
    static void OpenWindowsByName(); ///< makes calls like `Windows::ShopWnd.Open()` work
    static void Update();            ///< called whenever a window opens, closes, is shown or is hidden
    static void Deactivate(Window& window);
    static void PlaceBars(const Window& active);
};
