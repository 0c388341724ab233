/*
 * Lets one change of scene run at a time. GoHome, Enter and EnterGame all go through Begin, which
 * refuses while `leaving` lasts and otherwise runs Leave on the UI root. Enter adds the loading
 * window on top, and EnterGame records the chosen song once Enter has accepted.
 */
#include "home/GameFlowManager.h"

#include "content/DailySongs.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "core/GameNames.h"
#include "core/Windows.h"
#include "engine/object/Scenes.h"
#include "home/TryPlaySong.h"
#include "play/LevelScene.h"
#include "services/AnalyticHelper.h"
#include "ui/WindowBase.h"

namespace {

constexpr float pressIsSeen = 0.15f; // seconds

Global<Living::Life> leaving;

Routine Leave(std::string_view scene) {
    co_await Seconds(pressIsSeen);
    Scenes::Load(scene);
    co_await NextFrame(); // in which the new scene closes what the old one has left open
}

bool Begin(std::string_view scene) {
    if (GameFlowManager::IsLeaving()) return false;
    TryPlaySong::Instance().Stop();
    auto& root = UIRoot::Instance();
    root.EnableMask(true);
    // Keeps the life of the routine, so that IsLeaving stays true through the wait, the load and
    // the frame after it.
    GameFlowManager::LeaveWith(*root.Run(Leave(scene)));
    return true;
}

/// The loading screen appears softly, before the scene changes.
void CoverSoftly() {
    Windows::ShowLoading(true);
    auto cover = WindowRegistry::Find("LoadingWnd");
    if (!cover) return;
    // The fade takes as long as Leave waits, so the cover is opaque at about the moment the scene
    // changes.
    cover->group().alpha = 0;
    Tween::To(cover->group(), cover->group().alpha, 1, pressIsSeen);
}

} // namespace

bool GameFlowManager::IsLeaving() { return leaving->lasts(); }
void GameFlowManager::LeaveWith(const Living& way) { *leaving = way.ownLife(); }

float GameFlowManager::LoadedShare() {
    // The level that is being left may still exist, and its progress would be mistaken for that of
    // the next one.
    if (IsLeaving()) return 0;
    const auto level = LevelScene::Instance();
    return level ? level->progress() : 1; // the other ways to play are there at once
}

bool GameFlowManager::GoHome() { return Begin(SceneNames::Home); }

bool GameFlowManager::Enter(std::string_view scene) {
    if (!Begin(scene)) return false;
    CoverSoftly();
    return true;
}

bool GameFlowManager::EnterGame(SongData& song, std::string_view source) {
    // A refused press must return before the song's state, the counters or the analytics change.
    if (!Enter(SceneNames::Level)) return false;
    song.RedPoint = false;
    if (DailySongs::IsFree(song.SongId)) DailySongs::wasPlayed[song.SongId] = true;
    Counters::LastClickSongId = song.SongId;
    // Keeps only the address, so `song` must outlive this call.
    Songs::present = &song;
    if (song.SongId < 0) AnalyticHelper::SendEvent("Custom_song_start");
    AnalyticHelper::SendSongEvent("track_button_play", song.SongId, {{"source", std::string(source)}});
    return true;
}
