#pragma once
#include "data/SongTable.h"
#include "level/LevelRun.h"
#include "music/Performance.h"
#include "play/Entry.h"
#include "play/RunResult.h"

class LevelWorld;
enum class Replay;

/// All that a level is made of, read before it begins.
struct LevelInitData : Entry {
    std::shared_ptr<const Clip> clip;
    std::vector<ChartNote> notes, hardNotes; ///< a song may have no hard chart
    bool isSideRoad = false;                 ///< a fall ends it, and no record knows of it
};

/// The rules of a level: the finger that steers, and the road that answers. Its song is played by `Performance`, which
/// has the clock; its world is shown by `LevelWorld`.
///
/// - A note: `Road::Lay` lays its block. When the clock reaches it, `LevelRun::NextLanding` lets `LandOn`
///   judge where the ball is and sends it on. `OnLanding` shows that, and whoever hears `Landed` lets it sound and
///   count.
/// - A finger: `SteerByHand` gives it to `LevelRun::Steer`, which moves `run.x`; the next landing is judged there.
/// - A diamond: `LandOn` counts it in `run.score`, and at the end of the run `SettleRun` pays it.
///
/// Whoever wants something of the run sends one of the messages `Level…`, at any moment. Which window follows which
/// state of the song, `LevelFlow` knows.
class GameScene final : public Component {
public:
    using State = Performance::State;
    using Mode = SongData::Mode;
    using enum SongData::Mode;

    static Ref<GameScene> Instance();
    /// False when something in what was read is damaged; then nothing is left of it.
    static bool Build(LevelInitData level);

    static inline Event<const GameScene&, const Landing&> Landed; ///< after every landing
    static inline Event<float> RunEnded;                          ///< however it ended; carries the progress, 0 to 1

    LevelInitData level;
    LevelRun run;
    int misses = 0;
    RunResult result; ///< of the last run

    /// Of the run that comes next.
    void ChooseMode(Mode mode);

    /// The result of what was played so far.
    void EndRun();

    float GetProgress() const { return run.GetProgress(performance->now()); }

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override { LeaveRun(); }

private:
    void Initialize();
    void Listen();
    void OnPlayGame();
    void OnReviveGame();
    void OnReplayGame(Replay how);
    void SettleOnce();
    void LeaveRun();
    void Reset();
    void LayRoad();
    void ChangeBall(int weapon);
    void StartNextRound();
    void Dress();
    Routine Prepare();
    Routine Fall(bool offersRevive);
    void PutBack();
    void Revive();
    void WaitOnBlock();
    Routine EndAfterLastNote();

    void OnLanding(const Landing& landing);
    void FollowRun();
    void ShowScore();
    void ShowWorld();

    Ref<Performance> performance;
    RunScore shown; ///< the score as the display has it

    Ref<LevelWorld> world;
    bool isSettled = false;      ///< the present run
    float secondsSinceMiss = -1; ///< seconds since the ball missed, or below 0
    int lastMissed = -1;         ///< the block that a beginner has missed, as an index of the run's points
};
