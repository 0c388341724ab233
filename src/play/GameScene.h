#pragma once
#include "core/Event.h"
#include "data/SongTable.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/Source.h"
#include "level/LevelRun.h"
#include "play/Entry.h"
#include "play/RunResult.h"

class LevelWorld;

/// All that a level is made of, read before it begins.
struct LevelInitData : Entry {
    std::shared_ptr<const Clip> clip;
    std::vector<ChartNote> noteDataList, hardNoteDataList; ///< a song may have no hard chart
    bool isSideRoad = false;                               ///< a fall ends it, and no record knows of it
};

/// Runs one level: its clock, its music, the finger that steers, and the road that answers.
///
/// Three short ways lead through a level; nothing but the clock knows the time.
/// - A note: `Road::GenerateNotePoint` lays its block. When the clock reaches it, `LevelRun::NextLanding` lets `LandOn`
///   judge where the ball is and sends it on. `OnLanding` shows that, and whoever hears `Landed` lets it sound and
///   count.
/// - A finger: `SteerByHand` gives it to `LevelRun::Steer`, which moves `run.x`; the next landing is judged there.
/// - A diamond: `LandOn` counts it in `run.score`, and at the end of the run `SettleRun` pays it.
///
/// Whoever wants something of the run sends one of the messages `Level…`, at any moment. Which window follows which
/// state, `LevelFlow` knows.
class GameScene final : public Component {
public:
    enum class State {
        Waiting, ///< for `LevelStart`
        Playing,
        Paused,    ///< until `LevelResume`
        Held,      ///< the same, for a window that explains something
        Resuming,  ///< three seconds are counted down
        Falling,   ///< beside the road, slowly
        Fallen,    ///< until `LevelRevive`, or the result
        Finishing, ///< the last note has been played
        Over,      ///< the run is booked: `result`
    };
    using Mode = SongData::Mode;
    using enum SongData::Mode;

    static Ref<GameScene> Instance();
    /// False when something in what was read is damaged; then nothing is left of it.
    static bool Build(LevelInitData level);

    static inline Event<State, State> Became;   ///< the new state, and the one before
    static inline Event<const Landing&> Landed; ///< after every landing that was judged

    LevelInitData level;
    State state = State::Waiting;
    bool IsPlaying() const { return state == State::Playing; }
    Clock mPassedTime;
    LevelRun run;
    int misses = 0;
    RunResult result; ///< of the last run

    /// Of the run that comes next.
    void ChooseMode(Mode mode);

    /// Stands still until `GoOn`.
    void Hold();
    /// Plays on where the clock stands.
    void GoOn();
    void ShowGameOver();

    float GetProgress() const { return run.GetProgress(float(mPassedTime.seconds)); }

    /// Seconds between the clock and what is heard.
    double apart() const { return music.apart(); }

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnPause(bool away) override;
    void OnDestroy() override;

private:
    void Initialize();
    void Listen();
    void Become(State next);
    void Become(State next, Routine way);
    bool Stops(State next);

    void OnPlayGame();
    void OnReviveGame();
    void OnReplayGame(int mode);
    void ResetPlay();
    void LayRoad();
    void ChangeBall(int weapon);
    void InitEndLessRound();
    void Dress();
    Routine Prepare();
    Routine CountDown();
    Routine Fall(bool offersRevive);
    void PutBack();
    Routine FinishLevel();

    void OnLanding(const Landing& landing);
    void UpdateLevelTimelines();
    void Show();

    Source music, lastRound;
    Ref<Tween> fade;
    Ref<Running> way; ///< what leads to the next state; there is only one
    std::vector<Road::ColourChange> colourChanges;
    size_t nextColour = 0;
    RunScore told;

    Ref<LevelWorld> world;
    float missedFor = -1; ///< seconds since the ball missed, or below 0
    int lastMissed = -1;  ///< the block that a beginner has missed, as an index of the run's points
};
