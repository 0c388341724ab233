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
    float time = 0, end = 0; ///< when it reaches the string; a long one needs light until `end`
    float volume = 1;        ///< volume of its sound
    NoteType carries = NoteType::Normal;
    bool isSmall = false; ///< one of several in quick succession, on one thread
    State state = Falling;
    float answered = 0; ///< when its state last changed
    int moments = 0;    ///< moments of light that a long one has had

    bool isLong() const { return end > time; }
    bool isGreat() const { return carries == NoteType::Boss; }
    bool isDark() const { return carries == NoteType::Bomb; } ///< must not be lit
    int Wants() const;                                        ///< moments of light that a great one needs
    /// Returns the volume of a long lantern while it is lit. It gets softer towards the end.
    float Loudness(float clock) const;
    void Become(State next, float clock);
};

/// A beam that the player can choose. Each has its own colour and its own buffs.
struct Beam {
    const char* name;
    vec3 light;
    std::vector<NoteBuff> gifts;
};
extern const std::array<Beam, 3> beams;

/// One run in the lantern range, as plain data. The song's clock and the player's finger drive it.
///
///     run.Start(chart.notes, 3);
///     // every frame
///     run.Steer(Input::Pointing(), playfieldWidth, steeringSpeed, seconds);
///     while (auto answer = run.Next(clock)) Show(*answer);
struct LanternRun {
    /// The outcome for a lantern, or for one moment of a long one.
    struct Answer {
        int lantern = 0;
        ScoreGrade grade = ScoreGrade::None; ///< None if it was missed
        bool isMoment = false;
        bool costsLife = false;
        bool celebrates = false; ///< a festive time begins
    };

    std::vector<Lantern> lanterns;
    RunScore score;
    LandingWidths widths;
    std::vector<NoteBuff> gifts = beams[0].gifts;
    float x = 0; ///< where the player has steered the beam
    Steering steering;

    /// Makes the lanterns. `from` skips the notes before that time.
    void Start(std::span<const ChartNote> notes, int lives, float from = 0);

    /// Moves the beam sideways. Used for the arrow keys.
    void Push(float way) { steering.lag += way; }
    /// Moves the beam after the finger. Call it once a frame. The beam moves `steeringSpeed` units for a drag across
    /// `playfieldWidth`.
    void Steer(std::span<const Finger> fingers, float playfieldWidth, float steeringSpeed, float seconds);

    /// Steers the beam to the next lantern by itself.
    void Find(float seconds);
    /// Returns where the beam has to be for the next lantern.
    float Aim() const;

    /// Judges the next lantern or moment that is due. Returns nullopt when none is due.
    std::optional<Answer> Next(float clock);

    /// Returns the seconds between two moments of a long lantern.
    static float Moment() { return LevelSettings::lanternMoment; }

    /// Returns how far from the middle of the beam a lantern is still lit.
    float Reach() const;
    bool IsSafe(float clock) const { return clock < safeUntil; }
    /// Returns how much is left of the festive time, from 1 to 0. A star starts it, or thirty perfect lanterns in a
    /// row.
    float Festive(float clock) const;
    bool IsFestive(float clock) const { return Festive(clock) > 0; }
    /// Returns the same during the festive time. Before it, returns how close it is, from 0 to 1.
    float FeverRate(float clock) const;
    const Lantern* Holding() const; ///< the long lantern in the beam, or nullptr
    bool IsOver(float clock) const;
    float GetProgress(float clock) const;

private:
    std::optional<Answer> Shine(Lantern& lantern, float clock);
    Answer Light(Lantern& lantern, float offset, float clock);
    Answer Miss(Lantern& lantern, float clock);
    void Celebrate(float clock);
    bool IsForgiven(const Lantern& lantern, float clock) const;
    float Worth(const Lantern& lantern, float clock) const;
    BuffedNote Buffed(const Lantern& lantern, float clock) const;

    size_t next = 0;
    float nextMoment = 0;
    float safeUntil = -1000, feverUntil = -1000, feverLasts = 1;
    int perfects = 0;           ///< perfect lanterns in a row since the last festive time
    bool hasCheckPoint = false; ///< the run has passed a checkpoint or a star
};
