#pragma once
#include "data/SongTable.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/Source.h"
#include "level/LevelRun.h"

class LevelWorld;

/// All that a level is made of, read before it begins.
struct LevelInitData {
    SongData* song = nullptr;
    std::shared_ptr<const Clip> clip;
    std::vector<ChartNote> noteDataList, hardNoteDataList; ///< a song may have no hard chart
};

/// Runs one level: its clock, its music, the finger that steers, and the road that answers.
///
/// The way of a note: the clock says when it is due, `LandOn` judges the landing, `Land` lets it be heard and the world
/// lets it be seen. Nothing but the clock knows the time.
///
/// Whoever wants something of the run sends a message, at any moment: `LevelStart`, `LevelPause`, `LevelResume` (in
/// three seconds), `LevelGameMiss` (the ball dies), `LevelRevive`, `LevelGameOverDirectly` (leave), `LevelRePlay` (0:
/// in the same mode, 1: the hard chart). One that does not fit the moment changes nothing.
class GameScene final : public Component {
public:
    enum class State {
        Waiting, ///< for `LevelStart`
        Playing,
        Paused, ///< also while a countdown runs
        Dead,   ///< until `LevelRevive` or the result
        Ended,
    };
    using Mode = SongData::Mode;
    using enum SongData::Mode;

    static Ref<GameScene> Instance();

    State state = State::Waiting;
    bool IsPlaying() const { return state == State::Playing; }
    bool isSuccess = false; ///< it ended with the song
    Clock mPassedTime;
    LevelRun run;
    int curTotalCount = 0; ///< card fragments
    int misses = 0;

    void Initialize(LevelInitData data);
    /// Chooses the mode of this run and lays its road.
    void ChooseMode(Mode mode);
    /// Lays the road of the mode that the song is in.
    void ChooseDifficulty();
    void ChangeBall(int weapon);

    void PauseGame();
    /// Plays on where the clock stands.
    void CloseCountDown();
    void ShowGameOver();

    float GetProgress() const { return run.GetProgress(float(mPassedTime.seconds)); }

    /// Seconds between the clock and what is heard.
    double apart() const { return music.apart(); }

    /// After every landing that was judged.
    Signal<const Landing&> OnLanding;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnPause(bool away) override;
    void OnFocus(bool here) override;
    void OnDestroy() override;

private:
    void Listen();
    void Become(State next, Routine way);

    void OnPlayGame();
    void OnReviveGame();
    void OnReplayGame(int mode);
    void ResetPlay();
    void Resume();
    void InitEndLessRound();
    Routine Prepare();
    Routine CountDown();
    Routine EndGame(bool offersRevive);
    Routine FinishLevel(float delay);

    void Land(const Landing& landing);
    void PlaySounds(const NotePoint& point, const Landing& landing);
    void UpdateLevelTimelines();
    void Show();

    LevelInitData level;
    Source music, lastRound;
    Ref<Tween> fade;
    Ref<Running> way; ///< what leads to the next state; there is only one
    std::vector<Road::ColourChange> colourChanges;
    size_t nextColour = 0;
    RunScore told;
    std::vector<std::string> hitSounds; ///< of good landings and of perfect ones; a song may do without
    bool touchStarts = false;           ///< no window does it
    bool resumesAlone = false;          ///< nor asks to go on after a pause

    Ref<LevelWorld> world;
    float missedFor = -1; ///< seconds since the ball missed, or below 0
};
