/*
 * Prepares a level in steps, each of which needs the one before: the entry names the song, the
 * reader fetches its recording and charts, and GameScene is built from the result. StartInit is a
 * routine, so it can wait for the reader without blocking. Each failure hands over to one of the
 * two report routines, which load the home scene, and then ends StartInit.
 */
#include "play/LevelScene.h"

#include "content/Localize.h"
#include "content/Songs.h"
#include "core/Messages.h"
#include "core/SceneNames.h"
#include "core/Windows.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/object/Register.h"
#include "engine/object/Scenes.h"
#include "music/HomeMusic.h"
#include "services/EventLog.h"
#include "ui/WindowRegistry.h"
#include "world/Worlds.h"

REGISTER(LevelScene)

namespace {

Global<Ref<LevelScene>> instance;

} // namespace

Ref<LevelScene> LevelScene::Instance() { return *instance; }

void LevelScene::OnCreate() {
    *instance = this;
    // Fills only the Entry part of the level; the clip and the notes stay empty until StartInit
    // has read them. Without an entry the defaults remain, and StartInit picks the song and the
    // world.
    if (const auto* entry = Scenes::Given<Entry>()) static_cast<Entry&>(level) = *entry;
    SceneBase::OnCreate();
}

Routine LevelScene::StartInit() {
    Scenes::SetActive(SceneNames::level);
    if (!level.song) level.song = SongTable::Instance().FindBySortId(1);
    if (!level.song) {
        co_await ReportUnplayable();
        co_return;
    }
    if (level.world == 0) level.world = Worlds::Next();
    SongData& song = *level.song;
    reader.emplace(song);
    co_await Until([this] { return reader->IsDone(); });
    if (reader->HasLostServer()) {
        co_await ReportNoConnection();
        co_return;
    }
    level.clip = reader->clip();
    for (bool isHard : {false, true}) {
        Chart chart = reader->Read(isHard);
        // Faults in a chart are only logged. What stops the level is a normal chart without notes;
        // if the hard one is empty, GameScene falls back to the normal mode.
        for (const std::string& fault : chart.faults) Log::Warning("chart of {}: {}", song.Note, fault);
        (isHard ? level.hardNotes : level.notes) = std::move(chart.notes);
    }
    if (level.notes.empty()) {
        co_await ReportUnplayable();
        co_return;
    }
    // wait for the start, because players may leave without playing the song
    Messages::LevelStart.Add(*this, [&song] { Songs::lastPlayed = song.SongId; });
    HomeMusic::Stop();
    // Passes a copy, so this scene keeps its own level and song() still works afterwards.
    if (!GameScene::Build(level)) {
        co_await ReportUnplayable();
        co_return;
    }
    EventLog::Add("boot_HomeMid");
}

Routine LevelScene::ReportNoConnection() {
    Windows::NotNetPopWnd.Open();
    // Holds the scene until the player has closed the window, because loading home comes next.
    co_await Until([] { return !WindowRegistry::Find(Windows::NotNetPopWnd); });
    Scenes::Load(SceneNames::home);
}

Routine LevelScene::ReportUnplayable() {
    // The song may be null here, when StartInit found none. It then counts as not the player's
    // own, which keeps the choice of the message below from reading its File.
    const bool isOwn = level.song && level.song->SongId < 0;
    // A reader exists only once a song was found, so the song can be used here without a check.
    if (reader && !reader->error().empty()) Log::Warning("recording {}: {}", level.song->File, reader->error());
    EventLog::AddPlain("level_failed", {{"network", Device::Connection() != Device::Network::None}});
    const char* reason = !isOwn                            ? "song_failed"
                         : Files::Exists(level.song->File) ? "own_song_unreadable"
                                                           : "own_song_missing";
    Windows::HintBoxWnd.Open(Localize::Text(reason));
    co_await Seconds(isOwn ? 2 : 0.5f);
    Scenes::Load(SceneNames::home);
}
