#pragma once
#include "level/BallHop.h"
#include "level/Landing.h"
#include "level/Road.h"
#include "level/Steering.h"

#include <array>
#include <optional>
#include <span>

/// One run of a level as plain data, moved on by the level clock and the player's finger.
///
///     run.Start(chart.notes, {}, song.HP);
///     // every step
///     run.Steer(Input::Pointing(), columnWidth, PlayerSpeed, seconds);
///     while (auto landing = run.NextLanding(clock)) Show(*landing);
///     ball.position = run.Ball(clock).position;
struct LevelRun {
    enum class State {
        Playing,
        Dead,      ///< until Revive; hop.Fall shows the ball sinking
        RoundOver, ///< an endless run waits for NextRound
        Finished,
    };

    State state = State::Finished;
    std::vector<NotePoint> points;
    int jumpIndex = 0;    ///< the point that the ball is jumping to, or missed
    int nextLayIndex = 0; ///< points before it have their blocks on the road
    int spiralStep = 0;
    BallHop hop;
    Steering steering;
    float x = 0;     ///< where the player has steered the ball
    float range = 7; ///< how far to each side he can
    int HighPoint = 0;
    RunScore score;
    std::array<float, 3> starValue{}; ///< where the progress passes the stars

    Road::Round round;
    LandingWidths widths;
    bool DoMove = false;        ///< tilted blocks are steered to as well
    bool isCheatInGame = false; ///< the ball finds every block by itself

    /// Lays the road; the ball waits at its beginning and hops when the clock starts at 0.
    void Start(std::span<const ChartNote> notes, const Road::Round& first, int HP);

    /// The next landing that is due, judged. The following hop has begun when this returns.
    std::optional<Landing> NextLanding(float clock);

    BallPose Ball(float clock) const { return hop.At(clock, x); }

    /// Where a block stands now. The one that carries the ball stands below it.
    vec3 Block(int index, float clock) const;

    /// What hangs on a block when it is laid.
    struct Marks {
        bool star, highPoint, round, arrow;
    };
    Marks MarksOf(int index) const;

    /// Whether anything on the road now costs one of several lives. Who falls beside it loses them all.
    bool CanLoseLives() const;

    /// Whether the finger moves the ball. Neither on tilted blocks nor in a spiral.
    bool InputIsEnable() const { return state == State::Playing && hop.kind == BallHop::Kind::Vertical; }

    /// So far aside, for who has no finger there.
    void Push(float way);
    /// Once in a frame. PlayerSpeed is the way for a drag across the column in which the level is played.
    void Steer(std::span<const Finger> fingers, float columnWidth, float PlayerSpeed, float seconds);

    /// Ends it in the middle of a hop, as a miss does.
    void Die();

    /// Puts the ball back onto the middle of the block it jumped off, and after a miss an arrow over the next one.
    /// Gives the time to set the clock to.
    float TryAgain();

    /// Puts the ball on the block it missed and the road ahead on the centre line. Gives the time to set the clock to.
    float Revive(int lives);

    /// Lays the next round of an endless run behind this one. Gives the time to set the clock to: below 0, so that
    /// the pause between the rounds lasts as long as given, at the clock's new speed.
    float NextRound(std::span<const ChartNote> notes, float pause, float speed);

    /// 1 at the end of the last note; in an endless run 1 when its third star is due.
    float GetProgress(float clock) const;

    /// The same for the present round alone, which gets faster on its way.
    float RoundProgress(float clock) const { return endTime > 0 ? clock / endTime : 0; }

private:
    float endTime = 0;
    float lastStarTime = 0;

    void CollectStarTimes(std::span<const ChartNote> notes);
    void LayRound(std::span<const ChartNote> notes, float start);
    void Lay();
    void JumpToNext(float start, float height);
    Landing LandOnSpiral(const NotePoint& point);
    float OffsetFrom(const NotePoint& point) const;
    void PassBlock();
};
