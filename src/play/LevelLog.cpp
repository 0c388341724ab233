#include "play/LevelLog.h"

#include "content/DailySongs.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "core/GameContext.h"
#include "play/GameScene.h"
#include "services/AnalyticHelper.h"

#include <fmt/format.h>

REGISTER(LevelLog)

namespace {

/// A run begins; this also tells how the player came to its song.
void TrackStart(const SongData& song) {
    const char* type = GameContext::isRetry              ? "retry"
                       : song.SongId < 0                 ? "own"
                       : DailySongs::IsFree(song.SongId) ? "free"
                                                         : "normal";
    GameContext::isRetry = false;
    AnalyticHelper::SendSongEvents({{"btn_gameready_taptoplay", true},
                                    {"track_start_play", true},
                                    {"btn_taptoplay_hard", song.mode() == SongData::Hard},
                                    {"track_start_play_endless", song.mode() == SongData::Endless},
                                    {"Custom_song_play", song.SongId < 0}},
                                   song.SongId, {{"difficulty", *song.mode()}, {"scene", song.Scene}, {"type", type}});
    AnalyticHelper::SendEvent("game_play");
}

void TrackMiss(int song, double seconds) {
    if (song >= 1001 && song <= 1010) AnalyticHelper::SendEvent(fmt::format("miss_{}", song), {{"seconds", seconds}});
    AnalyticHelper::SendEvent("btn_main_weapon", {{"first_day", !Counters::IsNewUser}});
}

} // namespace

void LevelLog::OnCreate() {
    GameScene::Became.Add(*this, [](GameScene::State now, GameScene::State before) {
        using enum GameScene::State;
        if (now == Waiting && before == Waiting) AnalyticHelper::SendEvent("boot_OpenWnd"); // the level is built
        if (now == Playing && before == Waiting) TrackStart(**Songs::present);
    });
    GameScene::Landed.Add(*this, [](const Landing& landing) {
        if (landing.result == BlockHitResult::Dead)
            TrackMiss((*Songs::present)->SongId, GameScene::Instance()->mPassedTime.seconds);
    });
}
