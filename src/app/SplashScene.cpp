#include "app/SplashScene.h"

#include "app/MainScript.h"
#include "content/Languages.h"
#include "core/SceneNames.h"
#include "core/Settings.h"
#include "core/Startup.h"
#include "core/Tutorial.h"
#include "data/SongTable.h"
#include "engine/base/Numbers.h"
#include "engine/object/Register.h"
#include "engine/object/Scenes.h"
#include "engine/time/Time.h"
#include "home/GameFlowManager.h"
#include "services/EventLog.h"

REGISTER(SplashScene)

void SplashScene::OnStart() { Run(Start()); }

void SplashScene::OnDestroy() {
    Startup::InSplash = false;
    if (Startup::SplashEnd) EventLog::Add("boot_HomeEnd");
}

Routine SplashScene::Start() {
    Startup::InSplash = true;
    EventLog::Start();
    EventLog::Add("boot_initgame");
    EventLog::Add("boot_sound", {{"music", *Settings::musicOn}, {"effects", *Settings::soundOn}});
    EventLog::Add("boot_language");
    Languages::Load();
    MainScript::Instance().Initialize();
    for (; !Startup::Ready; targetPercent = std::min(targetPercent + 10, 90.0f)) co_await Seconds(0.1f);
    EventLog::Add("boot_HomeStart");
    std::string_view scene = FirstScene();
    Startup::SplashEnd = true;
    EventLog::Add(scene == SceneNames::level ? "boot_enterguide" : "boot_entergame");
    Scenes::Add(scene); // it closes this scene once it can be seen
}

void SplashScene::OnFrame() {
    constexpr float percentPerSecond = 200;
    if (Startup::SplashEnd) targetPercent = 95 + 5 * GameFlowManager::LoadedFraction();
    percent = std::min(percent + percentPerSecond * Time::delta, targetPercent);
    loadBar->rect().width = 8.4f * percent; // 840 at 100 percent
    showTipObject->text = Numbers::Text(int(percent));
}

std::string_view SplashScene::FirstScene() {
    if (!Tutorial::IsOwed() || !SongTable::Instance().GetSongBySortId(1)) return SceneNames::home;
    Tutorial::Begin();
    return SceneNames::level; // plays the first song
}
