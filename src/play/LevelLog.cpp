/*
 * Turns what happens in a run into event log entries, using two listeners set up when the
 * component is created. Changes of the performance's state give the opening and the start of a
 * run, and landings judged Dead give the misses.
 */
#include "play/LevelLog.h"

#include "core/Counters.h"
#include "core/Tutorial.h"
#include "engine/object/Register.h"
#include "play/GameScene.h"
#include "services/EventLog.h"

#include <fmt/format.h>

REGISTER(LevelLog)

namespace {

/// Logs the start of a run and its type: a retry, one of the player's own songs, a free song or a normal one.
void TrackStart(const Entry& entry) {
    const int song = entry.song->SongId;
    // The first match wins, so a retry of one of the player's own songs, which have negative ids,
    // is logged as "retry".
    const char* type = entry.isRetry ? "retry" : song < 0 ? "own" : entry.isFree ? "free" : "normal";
    const bool isFirst = Counters::levelsStarted == 1 && Counters::runsThisSession == 0;
    EventLog::AddAllForSong({{"first_PLAY", isFirst},
                             {"track_open", !Tutorial::WasEverFinished()},
                             {"btn_gameready_taptoplay", true},
                             {"track_start_play", true},
                             {"btn_taptoplay_hard", entry.mode == SongData::Hard},
                             {"track_start_play_endless", entry.mode == SongData::Endless},
                             {"Custom_song_play", song < 0}},
                            song, {{"difficulty", int(entry.mode)}, {"scene", entry.world}, {"type", type}});
    EventLog::Add("game_play");
}

void TrackMiss(int song, double seconds) {
    // Only ids from 1001 to 1010 get an event of their own, such as "miss_1003".
    if (song >= 1001 && song <= 1010) EventLog::Add(fmt::format("miss_{}", song), {{"seconds", seconds}});
    EventLog::Add("btn_main_weapon"); // falls share this name with the ball button at home
}

} // namespace

void LevelLog::OnCreate() {
    Performance::StateChanged.Add(*this, [](Performance::State now, Performance::State before) {
        using enum Performance::State;
        if (now == Waiting && before == Loading) EventLog::Add("boot_OpenWnd");
        // Depends on the order in which the states are declared: Playing counts as a start only
        // after Waiting or a state before it. The entry still says whether this is a retry,
        // because GameScene clears isRetry after Play returns.
        if (now == Playing && before <= Waiting) TrackStart(GameScene::Instance()->level);
    });
    GameScene::Landed.Add(*this, [](const GameScene& game, const Landing& landing) {
        if (landing.result == BlockHitResult::Dead)
            TrackMiss(game.level.song->SongId, Performance::Instance()->clock.seconds);
    });
}
