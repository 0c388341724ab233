#include "app/StartGame.h"

#include "content/Localize.h"
#include "core/GameNames.h"
#include "engine/object/Scenes.h"
#include "engine/store/Files.h"
#include "engine/store/Store.h"
#include "engine/ui/Text.h"
#include "ui/UIRoot.h"

void StartGame() {
    Text::TranslateWith([](std::string_view key) { return Localize::Name(key); });
    Store::Open(Files::Saves("songroad.db"));
    UIRoot::Instance();
    Scenes::Load(SceneNames::Splash);
}
