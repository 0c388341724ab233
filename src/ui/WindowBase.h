#pragma once
#include "core/Windows.h"
#include "ui/UIItemBase.h"
#include "ui/UIRoot.h"
#include "ui/WindowRegistry.h"

/// Decides which layer a window is on, how it appears, and what the back key does.
enum class WindowKind {
    Page,  ///< fills the screen; the back key closes it
    Cover, ///< fills the screen in front of a page, and rises when it opens; the back key closes it
    Box,   ///< rises in front of a page; the back key closes it
    Hint,  ///< in front of everything; the back key usually acts on the window below
};

/// Holds what all windows have in common. Derive new windows from `WindowBase`, below.
class Window : public UIItemBase {
public:
    const WindowKind kind;

    // Each kind of window has its own defaults for these. A few windows change them in `OnOpen`.

    UILayer layer;

    /// The shared bars that are shown with this window. The main menu and the back button are hidden otherwise, unless
    /// `KeepOriginal` is set. Only `HideResources` hides the resource bar.
    enum Bars : int { KeepOriginal = 1, ShowResources = 2, Return = 8, MainMenu = 16, HideResources = 64 };
    int sharedBars;

    /// False if the back key acts on the window below.
    bool takesBackKey;

    /// True if a touch next to the box works like the back key.
    bool closesOnOutsideTouch = true;

    /// True if players tap along with the music on the window's `Touch` area. The space bar then always taps it, and
    /// Enter as long as the keyboard's ring isn't on a button.
    bool isForTapping = false;

    /// True while the arrow keys mustn't move the keyboard's ring, because the player is catching something.
    bool hidesRing = false;

    /// True for pages and covers. The topmost of them is the page that the player is on.
    bool FillsScreen() const { return kind == WindowKind::Page || kind == WindowKind::Cover; }

    /// A hidden window keeps its state. `Close` destroys it, even while it is still opening.
    void Show();
    void Hide();
    void Close();
    /// Fades out and then closes. The window takes no touches while it fades. Without `seconds`, it fades as fast as
    /// usual.
    void FadeClose(std::optional<float> seconds = {});
    void BringToFront();

    /// Hidden windows that come back when this one closes. For example, the shop returns to the song that the player
    /// came from.
    std::vector<Ref<Window>> returnsTo;

protected:
    explicit Window(WindowKind kind);

    virtual void OnOpen() {} ///< runs when the controls are ready, before the window is first drawn
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnClose() {}
    /// Call this in `OnClose` to keep the window open. Only `WindowRegistry::CloseAll` closes it anyway.
    void StayOpen() { isClosing = false; }

    /// Called when this becomes the page that the player is on, and when it no longer is.
    virtual void OnActive() {}
    virtual void OnInactive() {}

    /// Called for the phone's back key and for Escape.
    virtual void OnBack() { Close(); }

    /// Fills the window with sample data for `--window`.
    virtual void ShowSample() {}
    /// Returns the state that `ShowSample` should show: "links" for `--window SettingWnd:links`.
    static const std::string& SampleState();

    /// Raises the part named "box" and fades in. Takes no touches until that is done. Covers and boxes do this when
    /// they open.
    void Rise();

    /// Ignores touches until `touchBlocker` is destroyed.
    void IgnoreTouches();
    Ref<SceneObject> touchBlocker;

private:
    friend class WindowRegistry;
    void Destroy();

    bool isFirstVisit = false; ///< the player has never been on this page before
    bool isOpen = false;       ///< `OnOpen` has finished
    bool isClosing = false;
    double openedAt = 0; ///< `Time::real` when the window was last opened
};

/// The type that a window's `OnValue` takes.
template <class Wnd>
using ValueOf = decltype([]<class Owner, class Value>(void (Owner::*)(Value)) {
    return std::remove_cvref_t<Value>();
}(&Wnd::OnValue));

/// Returns the name of a class without its namespace.
template <class Wnd>
constexpr std::string_view NameOf() {
    constexpr std::string_view all = __PRETTY_FUNCTION__; // ends with "[Wnd = LeaveWnd]"
    constexpr size_t from = all.find_last_of(" :") + 1;
    return all.substr(from, all.size() - from - 1);
}

/// A window: a page, or a box in front of one. This class belongs to the template LeaveWnd:
///
///     /// Asks whether the player wants to leave.
///     class LeaveWnd final : public WindowBase<LeaveWnd, WindowKind::Box> {
///     public:
///         Ref<Button> btnYes;
///         FIELDS(btnYes)
///
///     protected:
///         void OnOpen() override {
///             btnYes->onClick = [this] { Close(); };
///         }
///     };
///
/// Its source file also contains `REGISTER(LeaveWnd)`. To open and find it:
///
///     LeaveWnd::Open();
///     if (auto window = LeaveWnd::Instance()) window->Close();
///
/// A window with a function `void OnValue(SongData* song)` can also be opened with a song: `LevelUpWnd::Open(song)`. A
/// new window gets the value after `OnOpen` and before `OnActive`.
///
/// Folders that can't include the window call `Windows::LeaveWnd.Open()`. This needs one line in core/Windows.h and one
/// next to the window: `const auto Windows::LeaveWnd = ::LeaveWnd::Name();`
///
/// Windows that work alike can share a class derived from `Window`, given as the third argument: `class ReviveNewWnd
/// final : public WindowBase<ReviveNewWnd, WindowKind::Cover, RevivePage>`.
template <class Self, WindowKind ofKind = WindowKind::Page, class Shared = Window>
class WindowBase : public Shared {
public:
    /// Opens the window, or brings it to the front. It is ready to use when this returns.
    static Ref<Self> Open() {
        WindowRegistry::Open(Name());
        return instance;
    }
    /// Opens the window and passes a value to its `OnValue`.
    template <class Wnd = Self>
    static Ref<Self> Open(const ValueOf<Wnd>& value) {
        WindowRegistry::Open(Name(), [&] { instance->OnValue(value); });
        return instance;
    }
    /// Returns the window's name, for lists of windows and for core/Windows.h.
    static constexpr auto Name() {
        constexpr Windows::Name name{NameOf<Self>()};
        if constexpr (requires { &Self::OnValue; })
            return Windows::NameFor<ValueOf<Self>>{name, [](auto& value) { instance->OnValue(value); }};
        else
            return name;
    }
    /// Returns an empty Ref while the window is closed.
    static Ref<Self> Instance() { return instance; }

protected:
    WindowBase() : Shared(ofKind) {}

private:
    void OnCreate() final { instance = static_cast<Self*>(this); }
    static inline Ref<Self> instance;
};
