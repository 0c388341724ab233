/*
 * Holds the rules of a run: turns notes into lanterns, moves the beam and judges one lantern after
 * another. `next` marks the current lantern, and `Next` compares its x with the beam's and hands
 * it to `LightUp`, `Miss` or, while it is held, `ScoreMoments`. `next` only moves on when a
 * lantern is finished, so a long one stays current until its end. The buffs affect points,
 * forgiven misses and the length of a fever.
 */
#include "side/LanternRun.h"

#include "core/DebugSettings.h"
#include "engine/animate/Approach.h"
#include "level/Road.h"

#include <algorithm>
#include <cmath>

using enum NoteBuff;

// `LanternRange` stores its choice as an index into this array, so a new order would change the
// players' beams.
const std::array<Beam, 3> beams{{
    {"beam_calm", Rgb(0x63DCFF), {NotMissBeforeFirstCheckPoint, FeverInvincible, BombImmune}},
    {"beam_rich", Rgb(0xFFD54A), {DiamondScore, StarScore, BossAddScore}},
    {"beam_festive", Rgb(0xFF8FD0), {FeverScore, FeverTime}},
}};

namespace {

constexpr float smallGap = 0.24f;    ///< lanterns that follow each other within this many seconds are small
constexpr float lateSeconds = 0.12f; ///< how long a short lantern can still be lit after it has reached the string
constexpr float reach = 1.4f;        ///< half the width of a lantern plus half the width of the beam
constexpr float feverSeconds = 10;
constexpr float feverFactor = 2, buffFactor = 2, extraFeverSeconds = 4;
constexpr int perfectsForFever = 30;
constexpr int diamondsWithStar = 5, pointsPerMoment = 32;

/// Returns what a lantern carries in the developers' test mode: lanterns with diamonds become dark, long ones become
/// great.
NoteType TestItem(const Lantern& lantern) {
    if (lantern.carries == NoteType::Diamond) return NoteType::Bomb;
    return lantern.carries == NoteType::Normal && lantern.isLong() ? NoteType::Boss : lantern.carries;
}

/// True if a note is part of the long lantern before it, as on rails and spirals.
bool Covers(const Lantern& before, const ChartNote& note) {
    // The extra 0.05 seconds also catch a note right at the end: after a long lantern that ends at
    // 10, a note at 10.04 is left out.
    return before.isLong() && note.StartTime < before.end + 0.05f;
}

} // namespace

int Lantern::MomentsNeeded() const {
    constexpr int maxNeeded = 10;
    constexpr float neededFraction = 0.7f; // a great lantern has to be lit for this fraction of its moments
    // Rounds down and keeps to the range from 1 to 10: a lantern that lasts 8 moments needs
    // int(5.6) = 5, and one that lasts 20 needs 10 instead of 14.
    return std::clamp(int(neededFraction * (end - time) / LanternRun::MomentSeconds()), 1, maxNeeded);
}

float Lantern::Loudness(float clock) const {
    constexpr float fullUntil = 0.6f, step = 0.2f, softest = 0.3f;
    const float passed = clock - glm::mix(time, end, fullUntil);
    // During the first 60% of the lantern's time `passed` is negative and the clamp gives 1. Then
    // each moment begun takes off 0.2: after 2.5 moments the factor is 1 - 0.2 * 3 = 0.4.
    return volume * std::clamp(1 - step * std::ceil(passed / LanternRun::MomentSeconds()), softest, 1.0f);
}

void Lantern::SetState(State next, float clock) {
    state = next;
    stateSince = clock;
}

// Resets the run but keeps `x`, `buffs` and `widths`. The notes have to be sorted by time, because
// `Covers` only sees the lantern before and `Next` judges in list order.
void LanternRun::Start(std::span<const ChartNote> notes, int lives, float from) {
    lanterns.clear();
    score = RunScore::WithLives(lives);
    steering.Release();
    nextMoment = 0;
    safeUntil = feverUntil = -1000; // the clock starts below 0
    next = 0;
    perfectsInARow = 0;
    hasPassedCheckPoint = false;
    for (const auto& note : notes) {
        const auto& rules = note.Rules();
        if (note.StartTime < from || rules.isGap || (!lanterns.empty() && Covers(lanterns.back(), note))) continue;
        Lantern lantern{.x = rules.isCentred ? 0 : Road::LineX(note.Line),
                        .time = note.StartTime,
                        .end = std::max(note.StartTime, note.EndTime),
                        .volume = note.Volume};
        if (rules.beginsSection) lantern.carries = NoteType::Diamond;
        if (note.NodeType != NoteType::Normal) lantern.carries = note.NodeType;
        if (DebugSettings::testsLanterns) lantern.carries = TestItem(lantern);
        if (lantern.carries == NoteType::Diamond) lantern.diamonds = 1;
        if (lantern.carries == NoteType::Star && rules.beginsSection) lantern.diamonds = diamondsWithStar;
        // Short notes at 10.0, 10.2 and 10.4 are each 0.2 seconds apart, so all three become small
        // and get the x of the first.
        if (!lanterns.empty() && !lantern.isLong() && lantern.time - lanterns.back().time < smallGap) {
            lantern.x = lanterns.back().x;
            lantern.isSmall = lanterns.back().isSmall = true;
        }
        lanterns.push_back(lantern);
    }
    score.beats = int(lanterns.size());
}

void LanternRun::Steer(std::span<const Finger> fingers, float playfieldWidth, float steeringSpeed, float seconds) {
    x = steering.Move(fingers, playfieldWidth, x, Road::outerLaneX, steeringSpeed, seconds);
}

void LanternRun::SteerItself(float seconds) {
    constexpr float followPerSecond = 14; ///< rate for `Approach`
    if (next < lanterns.size()) Approach(x, TargetX(), followPerSecond, seconds);
}

float LanternRun::TargetX() const {
    if (next >= lanterns.size()) return x;
    const Lantern& lantern = lanterns[next];
    if (!lantern.isDark()) return lantern.x;
    // Avoids a dark lantern by twice `reach`, on the side towards the middle: one at x = 3 gives 3
    // - 2.8 = 0.2.
    return lantern.x + (lantern.x > 0 ? -2 : 2) * reach;
}

float LanternRun::Reach() const { return reach * widths.block; }

float LanternRun::FeverLeft(float clock) const {
    return IsOver(clock) ? 0 : std::clamp((feverUntil - clock) / feverDuration, 0.0f, 1.0f);
}

float LanternRun::FeverMeter(float clock) const {
    return InFever(clock) ? FeverLeft(clock) : float(perfectsInARow) / perfectsForFever;
}

// The longest duration among the buffs counts, not their sum. A fever that starts during another
// one sets a new end from now instead of adding to the time left.
void LanternRun::StartFever(float clock) {
    feverDuration = feverSeconds;
    for (const NoteBuff buff : buffs)
        feverDuration = std::max(feverDuration, FeverSeconds(buff, feverSeconds, extraFeverSeconds));
    feverUntil = clock + feverDuration;
    perfectsInARow = 0;
}

std::optional<LanternRun::Outcome> LanternRun::Next(float clock) {
    if (score.lives < 1 || next >= lanterns.size()) return {};
    Lantern& lantern = lanterns[next];
    if (lantern.state == Lantern::Held) return ScoreMoments(lantern, clock);
    if (clock < lantern.time) return {};
    const float offset = std::abs(x - lantern.x);
    if (offset <= Reach()) return lantern.isDark() ? Miss(lantern, clock) : LightUp(lantern, offset, clock);
    if (clock < std::max(lantern.end, lantern.time + lateSeconds)) return {}; // a long lantern can be lit until its end
    if (!lantern.isDark()) return Miss(lantern, clock);
    // Avoiding a dark lantern has no outcome of its own, so the search goes straight on to the
    // next one, which may be due as well.
    lantern.SetState(Lantern::Lost, clock);
    ++next;
    return Next(clock);
}

/// Scores each moment that a long lantern is in the beam. Moving the beam away costs no life.
std::optional<LanternRun::Outcome> LanternRun::ScoreMoments(Lantern& lantern, float clock) {
    // Returns after one scored moment. The caller's loop fetches any others that are due in the
    // same frame.
    while (nextMoment <= std::min(clock, lantern.end)) {
        // Moves on before checking the beam, so a moment outside it is lost and not tried again.
        nextMoment += MomentSeconds();
        if (std::abs(x - lantern.x) > Reach()) continue;
        ++lantern.moments;
        score.AddPoints(int(std::max(1.0f, PointFactor(lantern, clock)) * float(pointsPerMoment * score.Multiplier())));
        return Outcome{.lantern = int(next), .grade = ScoreGrade::PERFECT, .isMoment = true};
    }
    if (clock < lantern.end) return {};
    lantern.SetState(lantern.isGreat() && lantern.moments < lantern.MomentsNeeded() ? Lantern::Lost : Lantern::Lit,
                     clock);
    ++next;
    return Next(clock);
}

BuffedNote LanternRun::NoteFor(const Lantern& lantern, float clock) const {
    return {.type = lantern.carries,
            .isInFever = InFever(clock),
            .hasPassedCheckPoint = hasPassedCheckPoint,
            .pointsFactor = buffFactor};
}

// Takes the strongest buff rather than multiplying them, then doubles it in a fever: a best factor
// of 2 becomes 4.
float LanternRun::PointFactor(const Lantern& lantern, float clock) const {
    const BuffedNote note = NoteFor(lantern, clock);
    float most = 0;
    for (const NoteBuff buff : buffs) most = std::max(most, FactorOf(buff, note));
    return note.isInFever ? feverFactor * most : most;
}

LanternRun::Outcome LanternRun::LightUp(Lantern& lantern, float offset, float clock) {
    // More than 0.06 seconds late, a lantern is judged as if it were at the edge of the beam,
    // however well it is centred.
    const bool isLate = clock > lantern.time + lateSeconds / 2;
    const Landing judged = AddTo(score, Judge({}, isLate ? Reach() : offset, widths));
    // `AddTo` has already been given the plain points, so this adds the rest: 10 points with a
    // factor of 4 bring 30 more.
    score.AddPoints(int(float(judged.points) * (PointFactor(lantern, clock) - 1)));
    perfectsInARow = judged.grade == ScoreGrade::GOOD ? 0 : perfectsInARow + 1;

    score.diamonds += lantern.diamonds;
    const bool isStar = lantern.carries == NoteType::Star;
    if (isStar) score.AddStars(1);
    hasPassedCheckPoint |= isStar || lantern.carries == NoteType::CheckPoint;
    const bool startsFever = isStar || perfectsInARow >= perfectsForFever;
    if (startsFever) StartFever(clock);
    lantern.SetState(lantern.isLong() ? Lantern::Held : Lantern::Lit, clock);
    nextMoment = clock + MomentSeconds();
    const Outcome outcome{.lantern = int(next), .grade = judged.grade, .startsFever = startsFever};
    if (!lantern.isLong()) ++next;
    return outcome;
}

/// True if a miss costs no life, for example just after the player has lost one.
bool LanternRun::IsForgiven(const Lantern& lantern, float clock) const {
    const BuffedNote note = NoteFor(lantern, clock);
    return lantern.diamonds > 0 || IsSafe(clock) ||
           std::ranges::any_of(buffs, [&](NoteBuff buff) { return Forgives(buff, note); });
}

/// Counts a missed lantern. If it carried a star, the player still gets the star and its diamonds. Lighting a dark
/// lantern is also a miss, and costs all lives unless it is forgiven.
LanternRun::Outcome LanternRun::Miss(Lantern& lantern, float clock) {
    // Decided first, because the lines below set the checkpoint and the safe time, and
    // `IsForgiven` depends on both.
    const bool costsLife = !IsForgiven(lantern, clock);
    if (lantern.carries == NoteType::Star) {
        score.AddStars(1);
        score.diamonds += lantern.diamonds;
        hasPassedCheckPoint = true;
    }
    score.BreakCombo();
    perfectsInARow = 0;
    if (costsLife) {
        if (lantern.isDark())
            score.LoseAllLives();
        else
            score.LoseLife();
        safeUntil = clock + LevelSettings::safeSeconds;
    }
    lantern.SetState(Lantern::Lost, clock);
    return {.lantern = int(next++), .costsLife = costsLife};
}

const Lantern* LanternRun::HeldLantern() const {
    return next < lanterns.size() && lanterns[next].state == Lantern::Held ? &lanterns[next] : nullptr;
}

const Lantern* LanternRun::NextLantern() const {
    return next < lanterns.size() && lanterns[next].state == Lantern::Falling ? &lanterns[next] : nullptr;
}

// Without lives a run is over at once. Otherwise it goes on for 2 seconds after the last lantern's
// end: if that is at 100, the run is over past 102.
bool LanternRun::IsOver(float clock) const {
    constexpr float lastRiseSeconds = 2;
    return score.lives < 1 || lanterns.empty() ||
           (next >= lanterns.size() && clock > lanterns.back().end + lastRiseSeconds);
}

float LanternRun::GetProgress(float clock) const {
    // The clamp also covers the lead-in, when the clock is below 0.
    return lanterns.empty() ? 1 : std::clamp(clock / lanterns.back().end, 0.0f, 1.0f);
}
