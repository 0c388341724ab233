#pragma once
#include "core/Windows.h"
#include "ui/UIItemBase.h"
#include "ui/UIRoot.h"
#include "ui/WindowRegistry.h"

/// What kind of window it is decides where it lies, how it comes, and what the back key does.
enum class WindowKind {
    Page,  ///< fills the screen; the back key closes it
    Cover, ///< the same, over pages: it rises, and the page below waits
    Box,   ///< rises over a page that stays as it is; the back key closes it
    Hint,  ///< lies over everything and leaves the back key to what is below
};

/// What all windows can do, whatever their class.
class Window : public UIItemBase {
public:
    const WindowKind kind;

    // What its kind has decided, for the few that want it otherwise: they say so in OnOpen.

    UILayer CanvasLayer;

    /// Which of the shared bars stand over it. What it doesn't name goes, unless it keeps everything as it was.
    enum Options : int { KeepOriginal = 1, ShowResources = 2, Return = 8, MainMenu = 16, HideResources = 64 };
    int WinStyle;

    /// A touch beside a box is the back key, unless the box wants an answer.
    bool CloseByClickBackground = true;

    /// The page that the player is on, whatever lies over it.
    bool CanBeActiveWindow() const { return kind == WindowKind::Page || kind == WindowKind::Cover; }

    /// Hidden windows keep everything; a closed one ends, also in the middle of its own opening.
    void Show();
    void Hide();
    void Close();
    /// Closes when it has faded out. It takes no touches meanwhile.
    void FadeClose(bool needClose = true, Function<void()> fadeOverFunc = {});
    void SetAsLastSibling();

    /// Hidden ones that come back when this one closes: behind the shop waits the song from which the player came.
    std::vector<Ref<Window>> PrevWindow;

    /// For the time of its first opening since the game was installed.
    bool IsFirstShow() const { return isFirstShow; }

protected:
    explicit Window(WindowKind kind);

    virtual void OnOpen() {} ///< its controls are there; it is not drawn before this has run
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnClose() {}
    /// Said in OnClose: it stays. Only when all windows close, it goes with them.
    void CancelClose() { isClosing = false; }

    /// It becomes the topmost window, or stops being it.
    virtual void Active() {}
    virtual void Deactive() {}

    /// The phone's back key, or Escape.
    virtual void OnReturnClick() { Close(); }

    /// What `--window` shows: the window filled as in the game.
    virtual void ShowSample() {}
    /// Which of its states then: "links" for `--window SettingWnd:links`.
    static const std::string& SampleState();

    /// Its part named "box" rises and all of it fades in. It takes no touches meanwhile. Covers and boxes do it when
    /// they open.
    void Rise();

    /// It takes no touches as long as `deaf` is there.
    void Deafen();
    Ref<SceneObject> deaf;

private:
    friend class WindowRegistry;
    void End();

    bool isFirstShow = false;
    bool isOpen = false; ///< its own opening is over
    bool isClosing = false;
    double openedAt = 0; ///< on the clock on the wall; brought back to the front is as good as new
};

/// What the window's `OnValue` takes.
template <class Wnd>
using ValueOf = decltype([]<class Owner, class Value>(void (Owner::*)(Value)) {
    return std::remove_cvref_t<Value>();
}(&Wnd::OnValue));

/// The name of a class, without its namespace.
template <class Wnd>
constexpr std::string_view NameOf() {
    constexpr std::string_view all = __PRETTY_FUNCTION__; // ends with "[Wnd = LeaveWnd]"
    constexpr size_t from = all.find_last_of(" :") + 1;
    return all.substr(from, all.size() - from - 1);
}

/// A screen, or a box over one. Its template has its name:
///
///     /// Asks whether the player wants to go.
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
/// and in its source file `REGISTER(LeaveWnd)`. Others open and reach it so:
///
///     LeaveWnd::Open();
///     if (auto window = LeaveWnd::Instance()) window->Close();
///
/// A window with a function `void OnValue(SongData* song)` can also be opened with a song: `LevelUpWnd::Open(song)`. It
/// gets the value after `OnOpen` and before `Active`.
///
/// Folders above its own can't include the window. They call `Windows::LeaveWnd.Open()`, which takes one line in
/// core/Windows.h and one next to the window: `const auto Windows::LeaveWnd = ::LeaveWnd::Name();`
///
/// Forms of one window share what they do in a class of their own, from `Window`, which each names in the third place:
/// `class ReviveNewWnd final : public WindowBase<ReviveNewWnd, WindowKind::Cover, RevivePage>`.
template <class Self, WindowKind ofKind = WindowKind::Page, class Shared = Window>
class WindowBase : public Shared {
public:
    /// Opens it, or brings it back to the front. It can be used when the call returns.
    static Ref<Self> Open() {
        WindowRegistry::Open(Name());
        return instance;
    }
    /// The same, with the value for its `OnValue`.
    template <class Wnd = Self>
    static Ref<Self> Open(const ValueOf<Wnd>& value) {
        WindowRegistry::Open(Name(), [&] { instance->OnValue(value); });
        return instance;
    }
    /// Returns what tables hold, and what core/Windows.h declares for other folders.
    static constexpr auto Name() {
        constexpr Windows::Name name{NameOf<Self>()};
        if constexpr (requires { &Self::OnValue; })
            return Windows::NameFor<ValueOf<Self>>{name, [](auto& value) { instance->OnValue(value); }};
        else
            return name;
    }
    /// Empty while the window is closed.
    static Ref<Self> Instance() { return instance; }

protected:
    WindowBase() : Shared(ofKind) {}

private:
    void OnCreate() final { instance = static_cast<Self*>(this); }
    static inline Ref<Self> instance;
};
