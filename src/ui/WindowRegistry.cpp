/*
 * Creates windows from templates or brings open ones back, and works out from layer, sibling index
 * and visibility which page the player is on. `open` holds a Ref to each created window, and
 * `active` the page that was last announced. Update compares `active` with ActiveWindow and, when
 * they differ, tells the old page and then the new one. Code of a window may close it or open
 * others while it runs, so Refs are tested again after such calls.
 */
#include "ui/WindowRegistry.h"

#include "core/Windows.h"
#include "engine/base/Log.h"
#include "engine/object/Template.h"
#include "engine/time/Time.h"
#include "engine/ui/Touch.h"
#include "services/AdsManager.h"
#include "services/EventLog.h"
#include "ui/UILanguageLayout.h"
#include "ui/UIResourceBar.h"
#include "ui/WindowBase.h"
#include "ui/WindowHistory.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

Global<std::vector<Ref<Window>>> open;
Global<Ref<Window>> active;
Global<std::string> sampleState;

// Forwards requests by name to the registry. Open answers whether the window still exists
// afterwards, and Close ignores a name that isn't open.
struct ByName final : Windows::Keeper {
    bool Open(std::string_view name, Function<void()> show) override {
        return bool(WindowRegistry::Open(name, std::move(show)));
    }
    void Close(std::string_view name) override {
        if (auto window = WindowRegistry::Find(name)) window->Close();
    }
    void CloseAll(std::initializer_list<std::string_view> except) override { WindowRegistry::CloseAll(except); }
};

/// Puts a window on its layer. A new page or cover is never behind the page that the player is on, except while a level
/// loads: then it waits behind the loading screen.
void PutOnLayer(Window& window) {
    const auto below = WindowRegistry::ActiveWindow();
    // A window that is opened again can itself be the active one, hence the comparison. The layer
    // is only ever raised, and the result stays in the window, so AllWindows sorts by it too.
    if (below && below != &window && window.FillsScreen() && !WindowRegistry::Find(Windows::LoadingWnd))
        window.layer = std::max(window.layer, below->layer);
    window.object().SetParent(UIRoot::Instance().SafeLayer(window.layer), false);
}

/// Lays out all texts of a window, even hidden ones, because doing it later could make a run stutter.
void LayOutTexts(const Window& window) {
    for (auto& control : window.object().AllBelow<Control>(true)) control->ContentSize(Rect::unset);
}

} // namespace

void WindowRegistry::OpenWindowsByName() { Windows::Use(std::make_unique<ByName>()); }

Ref<Window> WindowRegistry::Open(std::string_view name, Function<void()> show) {
    auto& root = UIRoot::Instance();
    Ref<Window> window = Find(name);
    // An open window is neither counted nor given OnOpen again. Show may make it close itself, so
    // the Ref is tested before the next step.
    if (window) {
        PutOnLayer(*window);
        window->Show();
        if (window) window->object().ToLast();
    } else {
        // The window's own layer is known only once its class has been found, so the object starts
        // on SubWindow and PutOnLayer moves it later.
        auto object = Instantiate(name, root.SafeLayer(UILayer::SubWindow));
        if (!object) return {}; // already logged
        window = object->Get<Window>();
        if (!window) {
            Log::Error("{}: the template has no window class", name);
            object->Destroy();
            return {};
        }
        // Set before OnOpen, which can therefore read it already. Update clears it when the window
        // first becomes the active page.
        window->isFirstVisit = WindowHistory::CountOpening(name);
        // Listed before OnOpen runs, so that Find sees it from there and a nested Open of the same
        // name doesn't create a second one.
        open->push_back(window);
        Guard(*window, "OnOpen", [&] { window->OnOpen(); });
        if (!window) return {};
        if (window->kind == WindowKind::Cover || window->kind == WindowKind::Box) window->Rise();
        PutOnLayer(*window);
        // ActiveWindow skips the window until this is set, so an Update that runs during OnOpen
        // can't announce it half built.
        window->isOpen = true;
        if (auto veil = window->object().Find("Veil"))
            veil->GetOrAdd<Touch>().onClick = [window](const Pointer&) {
                if (window->closesOnOutsideTouch) window->OnBack();
            };
        if (auto* box = Rect::Of(*window->object().Find("box")))
            box->blocks = true; // a tap between two buttons mustn't close the box
        if (UILanguageLayout::HasRowsFor(name)) window->object().GetOrAdd<UILanguageLayout>();
        LayOutTexts(*window);
    }
    if (!window) return {};
    // Reopening restarts this time as well, and with it the pause in which GoBack ignores a press.
    window->openedAt = Time::real;
    // The value arrives before Update, so OnActive already finds it. The callback may also close
    // the window, in which case the returned Ref is empty.
    if (show) Guard(*window, "OnValue", show);
    Update();
    return window;
}

Ref<Window> WindowRegistry::Find(std::string_view name) {
    for (auto& window : *open)
        if (window && window->object().name == name) return window;
    return {};
}

void WindowRegistry::ShowSample(std::string_view name) {
    // "SettingWnd:links" has its colon at 10, which gives the state "links" and the name
    // "SettingWnd". Without a colon the whole text is the name and the state is empty. The state
    // is stored before Open, so OnOpen can read it.
    const size_t colon = std::min(name.find(':'), name.size());
    *sampleState = name.substr(std::min(colon + 1, name.size()));
    if (auto window = Open(name.substr(0, colon))) Guard(*window, "ShowSample", [&] { window->ShowSample(); });
}

const std::string& Window::SampleState() { return *sampleState; }

// Drops dead Refs, then returns a copy, so callers can open and close windows while they walk
// through it.
std::vector<Ref<Window>> WindowRegistry::AllWindows() {
    std::erase_if(*open, [](auto& window) { return !window; });
    std::vector<Ref<Window>> all = *open;
    // The layer decides first. Within a layer, a window with index 5 comes after one with index 3.
    std::ranges::sort(all, {},
                      [](const Ref<Window>& window) { return std::pair(window->layer, window->object().index()); });
    return all;
}

Ref<Window> WindowRegistry::ActiveWindow() {
    auto all = AllWindows();
    // Goes from the top down and passes over windows that don't fill the screen, so the page
    // beneath them stays active.
    for (size_t i = all.size(); i-- > 0;)
        if (all[i]->isOpen && all[i]->FillsScreen() && all[i]->isShown()) return all[i];
    return {};
}

void WindowRegistry::CloseAll(std::initializer_list<std::string_view> except) {
    UIRoot::Instance().BlockTouches(false);
    for (auto& window : AllWindows()) {
        // Closing an earlier window may have destroyed this one too.
        if (!window || std::ranges::find(except, window->object().name) != except.end()) continue;
        window->Close();
        // Close can leave the window alive; whatever remains is destroyed here.
        if (window) window->Destroy();
    }
}

void WindowRegistry::GoBack() {
    auto all = AllWindows();
    for (size_t i = all.size(); i-- > 0;) {
        auto& window = all[i];
        if (!window->isShown() || !window->takesBackKey) continue;
        // A window opened at 10.0 s ignores a press at 10.2 s and takes one at 10.4 s. The early
        // press is dropped, not handed to a window below.
        if (Time::real - window->openedAt < noticeSeconds)
            return; // a quick second press was meant for the window that was there before
        return Guard(*window, "OnBack", [&] { window->OnBack(); });
    }
}

void WindowRegistry::Update() {
    auto now = ActiveWindow();
    // Runs even if the page is the same, because its place among its siblings may have changed.
    if (now) PlaceBars(*now);
    if (now == *active) return;
    // `active` changes before OnInactive runs, so a nested Update doesn't tell the old page twice.
    auto last = std::exchange(*active, now);
    if (last) Guard(*last, "OnInactive", [&] { last->OnInactive(); });
    // OnInactive may have opened another page. The nested Update has then announced that one, and
    // this call must not go on with an outdated page.
    if (!now || now != *active) return;
    AdsManager::SetPage(now->object().name);
    if (std::exchange(now->isFirstVisit, false)) EventLog::AddFirstVisit(now->object().name);
    EventLog::EnterWindow(now->object().name);
    Guard(*now, "OnActive", [&] { now->OnActive(); });
}

// Forgets the page before telling it, so a nested Update can't send OnInactive again. If the page
// is active at the next Update, it gets OnActive anew.
void WindowRegistry::Deactivate(Window& window) {
    if (*active != &window) return;
    *active = nullptr;
    Guard(window, "OnInactive", [&] { window.OnInactive(); });
}

void WindowRegistry::PlaceBars(const Window& window) {
    auto& root = UIRoot::Instance();
    auto showAbove = [&](const Ref<SceneObject>& bar) {
        bar->SetActive(true);
        bar->SetParent(window.object().parent(), false);
        bar->ToLast(); // otherwise moving the bar would change the window's index
        bar->SetIndex(window.object().index() + 1);
    };
    // The defaults differ: menu and return button are hidden unless KeepOriginal is set, while the
    // resource bar stays as it was unless HideResources is set.
    const int style = window.sharedBars;
    if (style & Window::MainMenu)
        showAbove(root.MainMenu());
    else if (!(style & Window::KeepOriginal))
        root.mainMenu->SetActive(false);
    if (style & Window::Return)
        showAbove(root.CommonReturn());
    else if (!(style & Window::KeepOriginal))
        root.commonReturn->SetActive(false);
    if (style & Window::ShowResources) {
        showAbove(root.ResourceBar());
        // Only pages show the player level, because a press on it opens the profile.
        root.ResourceBar()->Get<UIResourceBar>()->level->object().SetActive(window.kind == WindowKind::Page);
    } else if (style & Window::HideResources)
        root.resourceBar->SetActive(false);
}
