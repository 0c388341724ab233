#pragma once
#include "engine/sound/Songs.h"
#include "engine/sound/Source.h"
#include "level/LevelRun.h"
#include "world/LevelWorld.h"
#include "world/Steering.h"

/// Runs one level: its clock, its music, the finger that steers, and the road that answers.
///
/// The shortest way of a note: the clock says when it is due, `LevelRun` judges the landing, and the components show
/// it. Nothing but the clock knows the time.
class GameScene final : public Component {
public:
    static Ref<GameScene> Instance();

    Clock mPassedTime;
    bool IsPlaying = false;
    int misses = 0;
    LevelRun run;

    /// Builds the level around a song; it then waits for the first touch.
    void Initialize(std::string_view song);
    void PlayGame();
    void ResetPlay();

    /// Seconds between the clock and what is heard.
    double apart() const { return music.apart(); }

    /// After every landing that was judged.
    Signal<const Landing&> OnLanding;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnPause(bool away) override;

private:
    void Steer();
    void Show();
    void Miss();
    Routine Fall();
    Routine Finish();

    Chart chart;
    std::shared_ptr<const SongLoad> song;
    Source music;
    Steering steering;
    Ref<LevelWorld> world;
    float missedFor = -1; ///< seconds since the ball missed, or below 0
};
