#include "dev/WindowSample.h"

#include "app/MainScript.h"
#include "content/Localize.h"
#include "core/GameContext.h"
#include "engine/object/Template.h"
#include "ui/WindowBase.h"

void WindowSample::Begin(const std::string& window) { SceneObject::New("sample")->Add<WindowSample>().window = window; }

Routine WindowSample::Show() {
    LanguageManager::InitLanguage();
    MainScript::Instance().Initialize();
    co_await Until([] { return *GameContext::Ready; });
    Instantiate("Evening", UIRoot::Instance().SafeLayer(UILayer::Main));
    WindowRegistry::ShowSample(window);
}
