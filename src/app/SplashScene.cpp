/*
 * Runs the start of the game behind a progress bar. The Start routine initialises MainScript,
 * waits for Startup::isReady and then adds the next scene. Meanwhile OnFrame moves the bar towards
 * targetPercent, which Start raises until isLeavingSplash is set and OnFrame derives from the
 * loading progress afterwards.
 */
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
#include "flow/GameFlowManager.h"
#include "services/EventLog.h"

REGISTER(SplashScene)

void SplashScene::OnStart() { Run(Start()); }

void SplashScene::OnDestroy() {
    Startup::isInSplash = false;
    // If the scene ends before the next one was chosen, home wasn't reached and the event isn't
    // logged.
    if (Startup::isLeavingSplash) EventLog::Add("boot_HomeEnd");
}

Routine SplashScene::Start() {
    Startup::isInSplash = true;
    EventLog::Start();
    EventLog::Add("boot_initgame");
    EventLog::Add("boot_sound", {{"music", *Settings::isMusicOn}, {"effects", *Settings::isSoundOn}});
    EventLog::Add("boot_language");
    Languages::Load();
    MainScript::Instance().Initialize();
    // Adds 10 every 0.1 seconds but stops at 90, so the bar can't look full however long the start
    // takes.
    for (; !Startup::isReady; targetPercent = std::min(targetPercent + 10, 90.0f)) co_await Seconds(0.1f);
    EventLog::Add("boot_HomeStart");
    std::string_view scene = FirstScene();
    Startup::isLeavingSplash = true;
    EventLog::Add(scene == SceneNames::level ? "boot_enterguide" : "boot_entergame");
    Scenes::Add(scene); // the new scene closes this one as soon as the new one is visible
}

void SplashScene::OnFrame() {
    constexpr float percentPerSecond = 200;
    // A next scene that is half loaded gives 95 + 5 * 0.5 = 97.5.
    if (Startup::isLeavingSplash) targetPercent = 95 + 5 * GameFlowManager::LoadedFraction();
    percent = std::min(percent + percentPerSecond * Time::delta, targetPercent);
    loadBar->rect().width = 8.4f * percent; // 840 units at 100 percent
    percentText->text = Numbers::Text(int(percent));
}

std::string_view SplashScene::FirstScene() {
    if (Tutorial::WasEverFinished()) Tutorial::Skip(); // players who quit while repeating the tutorial start at home
    if (!Tutorial::IsUnfinished() || !SongTable::Instance().FindBySortId(1)) return SceneNames::home;
    Tutorial::Begin();
    return SceneNames::level; // plays the first song
}
