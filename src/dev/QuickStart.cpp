/*
 * Takes the game straight to a level, a side road or a song file. Each public method creates a
 * helper object with New and runs one routine on it. The routine waits until startup is ready,
 * skips the tutorial, loads a scene and finally destroys the helper.
 */
#include "dev/QuickStart.h"

#include "app/MainScript.h"
#include "content/Languages.h"
#include "content/Songs.h"
#include "core/SceneNames.h"
#include "core/Startup.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "engine/input/Input.h"
#include "engine/object/Register.h"
#include "engine/object/Scenes.h"
#include "home/MainUIWnd.h"
#include "play/Entry.h"
#include "ui/UIRoot.h"

REGISTER(QuickStart)

void QuickStart::Play(int song, SongData::Mode mode) {
    auto& start = New();
    start.Run(start.Start(song, mode));
}

void QuickStart::Play(const std::string& file) {
    auto& start = New();
    start.Run(start.Drop(file));
}

void QuickStart::PlaySide(const std::string& road, std::optional<int> song) {
    auto& start = New();
    start.Run(start.EnterSide(road, song));
}

// The object has to survive scene changes because Drop is still waiting after it has loaded the
// home scene.
QuickStart& QuickStart::New() {
    UIRoot::Instance();
    auto object = SceneObject::New("quick start");
    object->SurviveSceneChanges();
    Languages::Load();
    MainScript::Instance().Initialize();
    return object->Add<QuickStart>();
}

// The routines take their texts by value because they go on after the caller has returned, when a
// reference might no longer be valid.
Routine QuickStart::Drop(std::string file) {
    co_await Until([] { return *Startup::isReady; });
    Tutorial::Skip();
    Scenes::Load(SceneNames::home);
    // The home window must exist before the file is fed in as an input event, as if the player had
    // dropped it there.
    co_await Until([] { return bool(MainUIWnd::Instance()); });
    Input::Feed({.kind = InputEvent::File, .text = std::move(file)});
    object().Destroy();
}

Routine QuickStart::EnterSide(std::string road, std::optional<int> song) {
    co_await Until([] { return *Startup::isReady; });
    Tutorial::Skip();
    if (song) {
        Switches::Now().hasUnlockAllSongs = true; // allows any song; this isn't saved
        Songs::lastPlayed = *song;
    }
    Scenes::Load(road);
    object().Destroy();
}

Routine QuickStart::Start(int song, SongData::Mode mode) {
    co_await Until([] { return *Startup::isReady; });
    Tutorial::Skip();
    // If the song isn't listed, no scene is loaded and the helper just goes away.
    if (auto* chosen = SongTable::Instance().FindListed(song))
        Scenes::Load(SceneNames::level, Entry{.song = chosen, .mode = mode});
    object().Destroy();
}
