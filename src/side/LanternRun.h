#pragma once
#include "data/ChartNote.h"
#include "level/Landing.h"
#include "level/LevelSettings.h"
#include "level/NoteBuff.h"
#include "level/Steering.h"
#include "world/shapes/Look.h"

#include <array>
#include <optional>
#include <span>
#include <vector>

/// One lantern, made from a note of the chart.
struct Lantern {
    enum State { Falling, Held, Lit, Lost };

    float x = 0;
    float time = 0, end = 0; ///< seconds into the song when it reaches the string; a long one stays there until `end`
    float volume = 1;
    NoteType carries = NoteType::Normal;
    int diamonds = 0;     ///< how many diamonds it carries
    bool isSmall = false; ///< one of several that follow each other quickly at the same x
    State state = Falling;
    float stateSince = 0; ///< when `state` last changed, in seconds into the song
    int moments = 0;      ///< how many times a long lantern has scored in the beam

    bool isLong() const { return end > time; }
    bool isGreat() const { return carries == NoteType::Boss; }
    bool isDark() const { return carries == NoteType::Bomb; } ///< must not be lit
    int MomentsNeeded() const;                                ///< how many times a great lantern has to score to rise
    /// Returns the volume of a long lantern while it is lit. It gets softer towards the end.
    float Loudness(float clock) const;
    void SetState(State next, float clock);
};

/// A beam that the player can choose. Each has its own colour and its own buffs.
struct Beam {
    const char* name;
    vec3 light; ///< colour of the beam
    std::vector<NoteBuff> buffs;
};
extern const std::array<Beam, 3> beams;

/// One run in the lantern range, without graphics or sound. The song's clock and the player's finger drive it.
///
///     run.Start(chart.notes, 3);
///     // every frame
///     run.Steer(Input::Pointing(), playfieldWidth, steeringSpeed, seconds);
///     while (auto outcome = run.Next(clock)) Show(*outcome);
struct LanternRun {
    /// The outcome for a lantern, or for one moment of a long one.
    struct Outcome {
        int lantern = 0;                     ///< index in `lanterns`
        ScoreGrade grade = ScoreGrade::None; ///< None if it was missed
        bool isMoment = false;
        bool costsLife = false;
        bool startsFever = false;
    };

    std::vector<Lantern> lanterns;
    RunScore score;
    LandingWidths widths;
    std::vector<NoteBuff> buffs = beams[0].buffs;
    float x = 0; ///< where the player has steered the beam
    Steering steering;

    /// Starts a run with lanterns for these notes. Leaves out notes before `from` seconds.
    void Start(std::span<const ChartNote> notes, int lives, float from = 0);

    /// Moves the beam sideways. Used for the arrow keys.
    void Push(float units) { steering.lag += units; }
    /// Makes the beam follow the finger. Call it once a frame. The beam moves `steeringSpeed` units for a drag across
    /// `playfieldWidth`.
    void Steer(std::span<const Finger> fingers, float playfieldWidth, float steeringSpeed, float seconds);

    /// Moves the beam towards `TargetX` without the player.
    void SteerItself(float seconds);
    /// Returns the x where the beam lights the next lantern, or avoids it if it is dark.
    float TargetX() const;

    /// Judges the next lantern or moment that is due. Returns nullopt when none is due.
    std::optional<Outcome> Next(float clock);

    /// Returns the seconds between two moments of a long lantern.
    static float MomentSeconds() { return LevelSettings::lanternMomentSeconds; }

    /// Returns how far a lantern can be from the middle of the beam and still be lit.
    float Reach() const;
    bool IsSafe(float clock) const { return clock < safeUntil; }
    /// Returns how much is left of a fever, from 1 to 0. A star or thirty perfect lanterns in a row start one. The
    /// game's texts call it festive time.
    float FeverLeft(float clock) const;
    bool InFever(float clock) const { return FeverLeft(clock) > 0; }
    /// Returns `FeverLeft` during a fever. Otherwise returns how close the next one is, from 0 to 1.
    float FeverMeter(float clock) const;
    /// Returns the factor for a lantern's points. Fevers and the beam's buffs raise it.
    float PointFactor(const Lantern& lantern, float clock) const;
    const Lantern* HeldLantern() const; ///< the long lantern that has been lit and isn't over yet, or nullptr
    const Lantern* NextLantern() const; ///< the next lantern to light, or nullptr while one is held and at the end
    bool IsOver(float clock) const;
    float GetProgress(float clock) const;

private:
    std::optional<Outcome> ScoreMoments(Lantern& lantern, float clock);
    Outcome LightUp(Lantern& lantern, float offset, float clock);
    Outcome Miss(Lantern& lantern, float clock);
    void StartFever(float clock);
    bool IsForgiven(const Lantern& lantern, float clock) const;
    BuffedNote NoteFor(const Lantern& lantern, float clock) const;

    size_t next = 0;                                             ///< index of the next lantern to judge
    float nextMoment = 0, safeUntil = -1000, feverUntil = -1000; ///< seconds into the song
    float feverDuration = 1;                                     ///< seconds
    int perfectsInARow = 0;                                      ///< perfect lanterns in a row since the last fever
    bool hasPassedCheckPoint = false;                            ///< stars count as checkpoints
};
