#include "dev/QuickStart.h"

#include "app/MainScript.h"
#include "content/Localize.h"
#include "content/PlaySong.h"
#include "ui/UIRoot.h"

void QuickStart::Play(int song, GameScene::Mode mode) {
    UIRoot::Instance();
    auto object = SceneObject::New("quick start");
    object->SurviveScenes();
    auto& start = object->Add<QuickStart>();
    start.Run(start.Start(song, mode));
}

Routine QuickStart::Start(int song, GameScene::Mode mode) {
    LanguageManager::InitLanguage();
    MainScript::Instance().Initialize();
    co_await Until([] { return *GameContext::Ready; });
    const auto before = GameScene::Instance();
    GameFlowManager::QuickPlay(song);
    co_await Until([before] { return GameScene::Instance() && GameScene::Instance() != before; });
    if (mode != GameScene::Normal) GameScene::Instance()->ChooseMode(mode);
    object().Destroy();
}
