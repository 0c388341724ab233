#include "side/NightCourse.h"

#include "content/Localize.h"
#include "engine/object/Register.h"
#include "level_ui/InGameWnd.h"
#include "music/HomeMusic.h"
#include "music/SongReader.h"
#include "side/AirLights.h"
#include "side/NightWay.h"
#include "side/NightWnd.h"
#include "side/SideRoads.h"
#include "ui/HintBoxWnd.h"
#include "world/Worlds.h"

REGISTER(NightCourse)

using State = Performance::State;

namespace {

void ShowBlocks() {
    if (!InGameWnd::Instance()) NightWay::ReplaceScoreIn(*InGameWnd::Open());
}

Value<int> bestBefore{0}; ///< best number of blocks before the last run

void ShowEnd() {
    const LevelRun& run = GameScene::Instance()->run;
    NightWnd::Open()->ShowEnd(NightCourse::BlocksPassed(run), bestBefore, run.state == LevelRun::State::Finished);
}

/// What to show in each state of a run.
constexpr std::pair<State, void (*)()> shown[] = {
    {State::Waiting, [] { NightWnd::Open()->ShowStart(); }},
    {State::Playing, ShowBlocks},
    {State::Resuming, ShowBlocks},
    {State::Over, ShowEnd},
};

} // namespace

/// Returns the song of the night course. It isn't in the table of songs, so no list shows it.
static SongData& Song() {
    static SongData song;
    song.SongId = 9001;
    song.Name = "Through the Night";
    song.Note = song.File = "through-the-night";
    song.BPM = 90;
    song.SelfPlayAudio = 1;
    return song;
}

int NightCourse::BlocksPassed(const LevelRun& run) {
    return run.target > 0 ? run.points[size_t(run.target - 1)].noteId : 0;
}

Routine NightCourse::StartInit() {
    SongData& song = Song();
    SongReader reader(song);
    co_await Until([&reader] { return reader.IsDone(); });
    HomeMusic::Stop();
    Performance::StateChanged.Add(*this, [](State now, State) {
        if (!Performance::IsOn()) InGameWnd::Name().Close();
        for (const auto& [state, show] : shown)
            if (state == now) show();
    });
    auto notes = reader.Read().notes;
    object().Add<AirLights>().notes = notes;
    LevelInitData level;
    level.song = &song;
    level.world = Worlds::Named("Night Hills").id;
    level.clip = reader.clip();
    level.notes = std::move(notes);
    level.isSideRoad = true;
    if (level.clip && GameScene::Build(std::move(level))) {
        // the listener belongs to the game scene, so that a run also counts when the game is closed
        auto& game = *GameScene::Instance();
        GameScene::RunEnded.Add(game, [&game](float) {
            bestBefore = *SideRoads::bestBlocks;
            SideRoads::bestBlocks = std::max(*bestBefore, BlocksPassed(game.run));
        });
        co_return;
    }
    HintBoxWnd::Show(Localize::Text("song_failed"));
    SideRoads::GoBack();
}
