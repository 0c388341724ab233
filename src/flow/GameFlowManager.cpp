/*
 * Changes scenes one at a time. A change runs as a routine on the UI root, and `StartChange`
 * refuses another while the life in `currentChange` lasts. `Enter` and `EnterGame` also refuse
 * while the loading window is open. The two ways home don't, so the player can leave a level that
 * is still loading.
 */
#include "flow/GameFlowManager.h"

#include "content/DailySongs.h"
#include "core/SceneNames.h"
#include "core/Windows.h"
#include "engine/object/Scenes.h"
#include "flow/LoadingWnd.h"
#include "flow/SongPreview.h"
#include "music/DIYSongImporter.h"
#include "play/LevelScene.h"
#include "services/EventLog.h"
#include "ui/WindowBase.h"

namespace {

constexpr float fadeSeconds = 0.15f;

Global<Living::Life> currentChange;

/// Fades in the loading screen with the sky of the next song, before the scene changes.
void FadeInCover(const SongData* song) {
    Windows::ShowLoading(true);
    auto cover = LoadingWnd::Instance();
    if (!cover) return;
    if (song) cover->ShowSong(*song);
    cover->group().alpha = 0;
    Tween::To(cover->group(), cover->group().alpha, 1, fadeSeconds);
}

// Takes its arguments by value because the routine goes on after its caller has returned, when a
// view or reference could be stale.
Routine ChangeScene(std::string scene, std::any given) {
    co_await Seconds(fadeSeconds);
    Scenes::Load(scene, std::move(given));
    co_await NextFrame(); // the change isn't over until the new scene has closed the old scene's windows
}

bool StartChange(std::string_view scene, std::any given = {}) {
    if (currentChange->isAlive()) return false;
    // Makes the preview idle first, so that it can't repeat its song or bring back the home music
    // during the change.
    SongPreview::Instance().HandOver();
    auto& root = UIRoot::Instance();
    root.BlockTouches(true);
    *currentChange = root.Run(ChangeScene(std::string(scene), std::move(given)))->ownLife();
    return true;
}

} // namespace

bool GameFlowManager::IsLeaving() { return currentChange->isAlive() || LoadingWnd::Instance(); }
void GameFlowManager::BlockDuring(const Living& change) { *currentChange = change.ownLife(); }

float GameFlowManager::LoadedFraction() {
    // A level found during the change could still be the old one, so its progress doesn't count
    // yet.
    if (currentChange->isAlive()) return 0;
    const auto level = LevelScene::Instance();
    return level ? level->progress() : 1; // side roads load instantly
}

bool GameFlowManager::GoHome() { return StartChange(SceneNames::home); }
bool GameFlowManager::GoHomeTo(const Windows::Name& window) { return StartChange(SceneNames::home, window); }

bool GameFlowManager::Enter(std::string_view scene) {
    if (IsLeaving() || !StartChange(scene)) return false;
    // Opens the cover only once the change is accepted, because the open window alone makes
    // `IsLeaving` true.
    FadeInCover(nullptr);
    return true;
}

bool GameFlowManager::EnterGame(const Entry& entry) {
    if (IsLeaving() || !StartChange(SceneNames::level, entry)) return false;
    SongData& song = *entry.song;
    FadeInCover(&song);
    if (DailySongs::IsFree(song.SongId)) DailySongs::wasPlayed[song.SongId] = true;
    if (song.SongId < 0) {
        EventLog::Add("Custom_song_start");
        DIYSongImporter::playedAt[song.SongId] = Calendar::Now();
    }
    EventLog::AddForSong("track_button_play", song.SongId, {{"source", std::string(entry.from)}});
    return true;
}
