/*
 * Shows a window with sample data, either at the start of the program or from the running game.
 * Begin adds a component whose Show routine waits until the game or a level is ready. Open shows
 * the window at once, unless a level has to be started first, and then it goes through Begin too.
 * Both stop saving before the sample can change anything. Once the window is up, saving a template
 * reopens it.
 */
#include "dev/WindowSample.h"

#include "app/MainScript.h"
#include "content/Languages.h"
#include "core/Counters.h"
#include "core/Startup.h"
#include "dev/QuickStart.h"
#include "engine/object/ComponentType.h"
#include "engine/object/Register.h"
#include "engine/object/Template.h"
#include "engine/store/Store.h"
#include "engine/ui/TemplateWatcher.h"
#include "level_ui/FinaleWnd.h"
#include "level_ui/GuideNewWnd.h"
#include "level_ui/GuideWnd.h"
#include "level_ui/InGameTutorialWnd.h"
#include "level_ui/InGameWnd.h"
#include "level_ui/PauseWnd.h"
#include "level_ui/PrepareWnd.h"
#include "level_ui/ReviveNewWnd.h"
#include "level_ui/ReviveWnd.h"
#include "settings/TipsWnd.h"
#include "ui/WindowBase.h"

#include <fmt/ranges.h>

#include <set>

REGISTER(WindowSample)

static constexpr std::string_view levelWindows[] = {
    PrepareWnd::Name(), ReviveWnd::Name(), ReviveNewWnd::Name(), InGameWnd::Name(),         PauseWnd::Name(),
    GuideWnd::Name(),   TipsWnd::Name(),   GuideNewWnd::Name(),  InGameTutorialWnd::Name(), FinaleWnd::Name()};

// Compares the part before the colon, so GuideWnd:x counts as GuideWnd. Without a colon, find
// returns npos and substr keeps the whole name.
static bool NeedsLevel(std::string_view window) {
    return std::ranges::find(levelWindows, window.substr(0, window.find(':'))) != std::end(levelWindows);
}

void WindowSample::Open(const std::string& window) {
    if (NeedsLevel(window) && !GameScene::Instance()) return Begin(window);
    Store::StopSaving(); // samples change the player's account
    WindowRegistry::ShowSample(window);
}

void WindowSample::Begin(const std::string& window) {
    Store::StopSaving();
    SceneObject::New("sample")->Add<WindowSample>().window = window;
}

std::string WindowSample::Names() {
    // The set sorts the names and drops duplicates.
    std::set<std::string> names;
    for (const auto* type : ComponentType::AllOf<Window>()) names.emplace(type->name);
    return fmt::format("{}\n", fmt::join(names, "\n"));
}

Routine WindowSample::Show() {
    if (NeedsLevel(window)) {
        // Starting the level changes the scene, which would otherwise end this object and its
        // routine.
        object().SurviveSceneChanges();
        if (*Counters::prepareWindowsShown == 0) Counters::prepareWindowsShown = 1; // otherwise the guide opens first
        QuickStart::Play(1007);
        co_await Until([] { return bool(PrepareWnd::Instance()); });
        // The routine has waited for PrepareWnd, which is now in the way unless it is the window
        // asked for.
        if (window != PrepareWnd::Name().text) WindowRegistry::CloseAll();
    } else {
        Languages::Load();
        MainScript::Instance().Initialize();
        co_await Until([] { return *Startup::isReady; });
        Instantiate("Evening", UIRoot::Instance().SafeLayer(UILayer::Main));
    }
    WindowRegistry::ShowSample(window);
    TemplateWatcher::OnSaved().Add(*this, [this] {
        WindowRegistry::CloseAll();
        WindowRegistry::ShowSample(window);
    });
}
