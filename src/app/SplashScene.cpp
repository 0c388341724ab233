#include "app/SplashScene.h"

#include "app/MainScript.h"
#include "content/Localize.h"
#include "content/PlaySong.h"
#include "core/GameNames.h"
#include "engine/object/Scenes.h"
#include "services/AnalyticHelper.h"

REGISTER(SplashScene)

void SplashScene::OnStart() { Run(Start()); }
void SplashScene::OnDestroy() { GameContext::InSplash = false; }

Routine SplashScene::Start() {
    GameContext::InSplash = true;
    AnalyticHelper::Initialize();
    LanguageManager::InitLanguage();
    MainScript::Instance().Initialize();
    for (int percent = 10; !GameContext::Ready; percent = std::min(percent + 10, 90)) {
        SetProgress(percent);
        co_await Seconds(0.1f);
    }
    SetProgress(95);
    std::string_view scene = FirstScene();
    GameContext::SplashEnd = true;
    AnalyticHelper::SendEvent(scene == SceneNames::Level ? "boot_enterguide" : "boot_entergame");
    SetProgress(100);
    Scenes::Add(scene); // which ends this one when it can be seen
}

void SplashScene::SetProgress(int percent) {
    showTipObject->text = Numbers::Text(percent);
    loadBar->rect().width = 8.4f * float(percent); // of 840
}

std::string_view SplashScene::FirstScene() {
    auto* tutorial = GameContext::NeedTutorial != 0 ? SongTable::Instance().GetSongBySortId(1) : nullptr;
    if (!tutorial) return SceneNames::Home;
    GameContext::NeedTutorial = 2;
    GameContext::FirstTutorial = 2;
    GameContext::IsFirstSong = true;
    GameContext::PlaySong = tutorial;
    return SceneNames::Level;
}
