#pragma once
#include "engine/base/Function.h"
#include "engine/base/Living.h"

#include <initializer_list>
#include <string_view>
#include <vector>

class Window;

/// Knows the open windows, and which of them the player is on.
class WindowRegistry {
public:
    static constexpr double noticeSeconds = 0.3; ///< how long players take to notice a new window

    /// Opens a window by the name of its class, or brings it back to the front. `show` then passes a value to it.
    /// Returns an empty Ref if there is no such window, or if it has closed itself again. Only tools and tests use
    /// this: the game opens windows by their class, which the compiler checks.
    static Ref<Window> Open(std::string_view name, Function<void()> show = {});
    static Ref<Window> Find(std::string_view name);
    /// As `--window` shows it. A state may follow its name: "SettingWnd:links".
    static void ShowSample(std::string_view name);

    static void CloseAll(std::initializer_list<std::string_view> except = {});

    /// The topmost one that is shown and may be active.
    static Ref<Window> ActiveWindow();
    /// All of them, the lowest first.
    static std::vector<Ref<Window>> AllWindows();

    /// To where the topmost window leads: the phone's back key, or Escape.
    static void GoBack();

private:
    friend class Window;
    friend class UIRoot;
    static void AnswerByName(); ///< for `Windows::Name`
    static void Update();       ///< after every change of what is open or shown
    static void Leave(Window& window);
    static void PlaceBars(const Window& active);
};
