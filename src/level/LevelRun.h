#pragma once
#include "level/BallHop.h"
#include "level/Landing.h"
#include "level/Road.h"
#include "level/Steering.h"

#include <array>
#include <optional>
#include <span>

/// One run through a song, without graphics or sound. The level clock and the player's finger drive it.
///
///     run.Start(chart.notes, {}, song.HP);
///     // every frame
///     run.Steer(Input::Pointing(), playfieldWidth, steeringSpeed, seconds);
///     while (auto landing = run.NextLanding(clock)) Show(*landing);
///     ball.position = run.Ball(clock).position;
struct LevelRun {
    enum class State {
        Playing,
        Dead,      ///< the run waits for Revive or TryAgain
        RoundOver, ///< an endless run waits for NextRound
        Finished,
    };

    static constexpr float usualMaxX = 7;

    State state = State::Finished;
    std::vector<NotePoint> points;
    int target = 0;     ///< index of the point the ball is flying to, or has missed
    int laid = 0;       ///< number of blocks laid so far in this round
    int spiralStep = 0; ///< index of the next block within a spiral
    BallHop hop;
    Steering steering;
    float x = 0;               ///< where the player has steered the ball
    float maxX = usualMaxX;    ///< how far the ball can be steered to either side
    float steeredDistance = 0; ///< units that the player has steered the ball in this run, to the left and the right
    int furthestNote = 0;      ///< the furthest note the player has ever reached on this road
    RunScore score;
    std::array<float, 3> starProgress{}; ///< progress at which each star is earned

    Road::Round round;
    LandingWidths widths;
    bool tiltedBlocksNeedSteering = false; ///< otherwise the ball steers itself onto them
    bool steersItself = false;             ///< the ball steers itself onto every block, for developers

    /// Lays the road. The ball waits at the beginning and takes off when the clock passes 0.
    void Start(std::span<const ChartNote> notes, const Road::Round& first, int lives);

    /// Judges the next landing that is due and starts the hop after it. Returns nullopt when none is due.
    std::optional<Landing> NextLanding(float clock);

    BallPose Ball(float clock) const { return hop.At(clock, x); }

    /// Returns the position of a block. A carrier moves along under the ball.
    vec3 Block(int index, float clock) const;

    /// The marks on a block: a star, the furthest note ever reached, the start of a new round, or an arrow.
    struct Marks {
        bool hasStar, isFurthest, startsRound, hasArrow;
    };
    Marks MarksOf(int index) const;

    /// True if a trap in sight could cost one of several lives. Falling off the road always costs all of them.
    bool CanLoseLives() const;

    /// True while the player can steer. The ball steers itself on spirals, and onto tilted blocks unless
    /// `tiltedBlocksNeedSteering`.
    bool CanSteer() const { return state == State::Playing && hop.kind == BallHop::Kind::Vertical; }

    /// True if the player has steered in this run. A few clicks, which also move the mouse a little, don't count.
    bool HasSteered() const { return steeredDistance >= 1; }

    /// Moves the ball sideways. Used for the arrow keys.
    void Push(float units);
    /// Makes the ball follow the finger. Call it once a frame. The ball moves `steeringSpeed` units for a drag across
    /// `playfieldWidth`.
    void Steer(std::span<const Finger> fingers, float playfieldWidth, float steeringSpeed, float seconds);

    /// Ends the run in mid-air, as if the ball had missed its block.
    void Die();

    /// Puts the ball back on the block it came from. After a miss, also restores all lives, and an arrow points out the
    /// next block. Returns the time to set the clock to.
    float TryAgain();

    /// Puts the ball on the block it missed and moves all blocks in sight to the middle of the road. If `lives` is 0,
    /// restores all lives. Returns the time to set the clock to.
    float Revive(int lives);

    /// Lays the next round of an endless run after this one. Returns the time to set the clock to: negative, so that
    /// the round starts after `pause` seconds at the new `speed`.
    float NextRound(std::span<const ChartNote> notes, float pause, float speed);

    /// Returns how much of the song has been played, from 0 to 1. In an endless run, 1 is where its third star is due,
    /// and the progress goes on rising after it. If the song has fewer than three stars, 1 is the end of the first
    /// round.
    float GetProgress(float clock) const;

    /// Returns how much of the current round has been played, from 0 to 1.
    float RoundProgress(float clock) const { return endTime > 0 ? clock / endTime : 0; }

private:
    float endTime = 0;
    float lastStarTime = 0; ///< seconds of song before an endless run's third star; `endTime` if there is none

    void CollectStarTimes(std::span<const ChartNote> notes);
    void LayRound(std::span<const ChartNote> notes, float start);
    void Lay();
    void StartNextHop(float start, float height);
    Landing LandOnSpiral(const NotePoint& point);
    float OffsetFrom(const NotePoint& point) const;
    void PassBlock();
};
