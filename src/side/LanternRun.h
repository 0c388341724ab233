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

/// One lantern: where it comes down, when it reaches the string, and what has become of it.
struct Lantern {
    enum State { Falling, Held, Lit, Lost };

    float x = 0;
    float time = 0, end = 0; ///< a long one wants light until its end
    float volume = 1;        ///< of its sound
    NoteType carries = NoteType::Normal;
    bool isSmall = false; ///< one of several that follow each other quickly, on one thread
    State state = Falling;
    float answered = 0; ///< when it became that
    int moments = 0;    ///< that a long one had light

    bool isLong() const { return end > time; }
    bool isGreat() const { return carries == NoteType::Boss; }
    bool isDark() const { return carries == NoteType::Bomb; } ///< must not get light
    int Wants() const;                                        ///< so many moments light a great one
    /// Of what sounds while a long one has light: softer towards its end.
    float Loudness(float clock) const;
    void Become(State next, float clock);
};

/// What the figure shines with. Each beam helps in its own way.
struct Beam {
    const char* name;
    vec3 light;
    std::vector<NoteBuff> gifts;
};
extern const std::array<Beam, 3> beams;

/// One run in the lantern range as plain data, moved on by the song's clock and the player's finger.
///
///     run.Start(chart.notes, 3);
///     // every step
///     run.Steer(Input::Pointing(), playfieldWidth, steeringSpeed, seconds);
///     while (auto answer = run.Next(clock)) Show(*answer);
struct LanternRun {
    /// What became of a lantern, or of a moment of a long one.
    struct Answer {
        int lantern = 0;
        ScoreGrade grade = ScoreGrade::None; ///< none: it was missed
        bool isMoment = false;
        bool costsLife = false;
        bool celebrates = false; ///< the festive time begins
    };

    std::vector<Lantern> lanterns;
    RunScore score;
    LandingWidths widths;
    std::vector<NoteBuff> gifts = beams[0].gifts;
    float x = 0; ///< where the beam is
    Steering steering;

    /// `from` leaves out what comes earlier.
    void Start(std::span<const ChartNote> notes, int lives, float from = 0);

    /// So far aside, for who has no finger there.
    void Push(float way) { steering.lag += way; }
    /// Once in a frame. steeringSpeed is the way for a drag across the column.
    void Steer(std::span<const Finger> fingers, float playfieldWidth, float steeringSpeed, float seconds);

    /// By itself to the next lantern.
    void Find(float seconds);
    /// Where the beam belongs next.
    float Aim() const;

    /// The next thing that is due, judged.
    std::optional<Answer> Next(float clock);

    /// Seconds between the moments for which a long lantern pays.
    static float Moment() { return LevelSettings::lanternMoment; }

    /// So far beside the middle of the beam a lantern still gets light.
    float Reach() const;
    bool IsSafe(float clock) const { return clock < safeUntil; }
    /// What is left of the festive time, from 1 to 0. A star begins it, and thirty perfect lanterns in a row.
    float Festive(float clock) const;
    bool IsFestive(float clock) const { return Festive(clock) > 0; }
    /// The same, and before it begins how near it is: from 0 to 1.
    float FeverRate(float clock) const;
    const Lantern* Holding() const; ///< the long one that has light now, if any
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
    int perfects = 0;           ///< in a row, towards the next festive time
    bool hasCheckPoint = false; ///< a star is one, too
};
