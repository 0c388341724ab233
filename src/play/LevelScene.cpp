#include "play/LevelScene.h"

#include "content/ContentServer.h"
#include "content/Localize.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "core/GameContext.h"
#include "core/GameNames.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/object/Scenes.h"
#include "engine/time/Time.h"
#include "music/DIYSongImporter.h"
#include "music/HomeMusic.h"
#include "music/SongFiles.h"
#include "play/LevelLoader.h"
#include "services/AnalyticHelper.h"
#include "ui/WindowRegistry.h"

REGISTER(LevelScene)

namespace {

constexpr double longestLoad = 20; // seconds
constexpr int guidedSong = 1001;

Global<Ref<LevelScene>> instance;

/// The next world in turn. The last star task opens one more.
int NextWorld() {
    if (GameContext::lockScene) return GameContext::lockSceneId;
    auto worlds = GameContext::SceneIdList;
    if (StarTask::Current() < 3) std::erase(worlds, GameContext::StartTaskSceneId);
    if (size_t(Counters::CurrentSceneIdIndex) >= worlds.size()) Counters::CurrentSceneIdIndex = 0;
    return worlds[size_t(Counters::CurrentSceneIdIndex++)];
}

std::vector<ChartNote> LoadChartNotes(const SongData& song, bool hard, double seconds) {
    auto chart = ReadChart(NoteLoader::Load(song, hard).value_or(""), song.Note, float(seconds));
    for (const std::string& complaint : chart.complaints) Log::Warning("chart of {}: {}", song.Note, complaint);
    return std::move(chart.notes);
}

} // namespace

Ref<LevelScene> LevelScene::Instance() { return *instance; }

void LevelScene::Initialize() {
    *instance = this;
    SceneBase::Initialize();
}

Routine LevelScene::StartInit() {
    Scenes::SetActive(SceneNames::Level);
    if (!*Songs::present) Songs::present = SongTable::Instance().GetSongBySortId(1);
    data.song = Songs::present;
    if (!data.song) {
        co_await GoHome();
        co_return;
    }
    Counters::sceneId = data.song->Scene = NextWorld();
    if (data.song->SongId < 0) DIYSongImporter::FindSound(*data.song);
    const auto coming = SongFiles::Fetch(*data.song);
    const bool hadToCome = bool(coming);
    co_await coming;
    if (hadToCome && !ContentServer::IsReached()) {
        co_await TellOfNetwork();
        co_return;
    }
    audio = SongAudioLoader::Load(data.song->File);
    co_await Until([this, last = Time::real + longestLoad] { return audio->done || Time::real > last; });
    data.clip = audio->clip;
    if (!data.clip || data.clip->frames == 0 || !ReadCharts()) {
        co_await GoHome();
        co_return;
    }
    if (data.song->SongId == guidedSong && PlayerAccount::SideTrapGuide != 2) PlayerAccount::SideTrapGuide = 1;
    Songs::lastPlayed = data.song->SongId;
    data.song->mode() = GameScene::Normal;
    HomeMusic::Stop();
    if (!LevelLoader::InitGameScene(data)) {
        co_await GoHome();
        co_return;
    }
    AnalyticHelper::SendEvent("boot_HomeMid");
}

bool LevelScene::ReadCharts() {
    const double seconds = data.clip->seconds;
    data.noteDataList = LoadChartNotes(*data.song, false, seconds);
    if (data.song->ExistHardLevel == 1) data.hardNoteDataList = LoadChartNotes(*data.song, true, seconds);
    return std::ranges::any_of(data.noteDataList, [](const ChartNote& note) { return !note.Rules().isGap; });
}

float LevelScene::progress() const {
    constexpr float fetching = 0.9f; // reading it takes a moment more
    if (audio) return audio->progress();
    return data.song ? fetching * SongFiles::Share(*data.song) : 0;
}

Routine LevelScene::TellOfNetwork() {
    Windows::Open("NotNetPopWnd");
    co_await Until([] { return !WindowRegistry::Find("NotNetPopWnd"); });
    Scenes::Load(SceneNames::Home);
}

Routine LevelScene::GoHome() {
    const bool isOwn = data.song && data.song->SongId < 0;
    if (audio && !audio->error.empty()) Log::Warning("{}: {}", data.song->File, audio->error);
    AnalyticDataHelper::Track("level_failed", {{"network", Device::Connection() != Device::Network::None}});
    const bool isGone = isOwn && !Files::Exists(data.song->File);
    if (isGone) NoteLoader::DeleteDIYNote(data.song->Note);
    const char* reason = isGone ? "own_song_missing" : isOwn ? "own_song_unreadable" : "song_failed";
    Windows::Open("HintBoxWnd", Localize::Name(reason));
    co_await Seconds(isOwn ? 2 : 0.5f);
    Scenes::Load(SceneNames::Home);
}
