#pragma once
#include "data/SongTable.h"
#include "level/LevelRun.h"
#include "music/Performance.h"
#include "play/Entry.h"
#include "play/RunResult.h"

class LevelWorld;
enum class Replay;

/// Everything a level needs, loaded before it starts.
struct LevelInitData : Entry {
    std::shared_ptr<const Clip> clip;
    std::vector<ChartNote> notes, hardNotes; ///< hardNotes is empty if the song has no hard road
    bool isSideRoad = false;                 ///< a fall ends the run, and the run pays nothing
};

/// Runs a level: steers the ball and judges its landings. `Performance` plays the song and keeps the clock,
/// `LevelWorld` shows everything.
///
/// - A note: `Road::Lay` puts its block on the road. When the clock reaches it, `LevelRun::NextLanding` judges the
///   landing with `LandOn` and starts the next hop. `OnLanding` shows it, and `Landed` reports it to sounds, log and
///   display.
/// - A finger: `SteerByHand` passes it to `LevelRun::Steer`, which moves `run.x`. The next landing is judged there.
/// - A diamond: `LandOn` adds it to `run.score`, and `SettleRun` pays it out at the end of the run.
///
/// To control a run from elsewhere, send one of the `Level…` messages. `LevelFlow` lists which window opens when.
class GameScene final : public Component {
public:
    using State = Performance::State;

    static Ref<GameScene> Instance();
    /// Creates a level. Returns false if its data is damaged.
    static bool Build(LevelInitData level);

    static inline Event<const GameScene&, const Landing&> Landed; ///< sent after every landing and every miss
    /// Sent once for each run, however it ends. Carries its `PlayedFraction`.
    static inline Event<float> RunEnded;

    LevelInitData level;
    LevelRun run;
    int misses = 0;   ///< since the level was loaded
    RunResult result; ///< result of the last run

    /// Sets the mode for the next run.
    void ChooseMode(SongData::Mode mode);

    /// Ends the run and shows its result.
    void EndRun();

    float GetProgress() const { return run.GetProgress(performance->now()); }
    /// Returns how much of the song has been played. Endless runs can go beyond 1.
    float PlayedFraction() const { return float(run.round.number) + run.RoundProgress(performance->now()); }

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
    void ChangeBall(int id);
    void StartNextRound();
    void ShowLooks();
    Routine WaitUntilDrawn();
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
    RunScore shownScore;

    Ref<LevelWorld> world;
    bool isSettled = false;      ///< the current run has been recorded and paid for
    float secondsSinceMiss = -1; ///< negative while the ball is on the road
    int lastMissed = -1;         ///< index of the block that a beginner missed last
};
