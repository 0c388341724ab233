#include "side/LanternRun.h"

#include "level/Road.h"

#include <algorithm>
#include <cmath>

using enum NoteBuff;

const std::array<Beam, 3> beams{{
    {"beam_calm", Rgb(0x63DCFF), {NotMissBeforeFirstCheckPoint, FeverInvincible}},
    {"beam_rich", Rgb(0xFFD54A), {DiamondScore, StarScore}},
    {"beam_festive", Rgb(0xFF8FD0), {FeverScore, FeverTime}},
}};

namespace {

constexpr float quick = 0.34f;  ///< seconds between lanterns that hang on one thread
constexpr float late = 0.12f;   ///< so long a lantern below the string still takes light
constexpr float reach = 1.7f;   ///< half a lantern and half the beam
constexpr float usualFever = 8; ///< seconds
constexpr float feverGives = 2, feverLonger = 4;
constexpr int diamondsInOne = 5, momentPays = 32;

/// The notes that lie on a rail or in a spiral are part of one long lantern.
bool Covers(const Lantern& before, const ChartNote& note) {
    return before.isLong() && note.StartTime < before.end + 0.05f;
}

} // namespace

void LanternRun::Start(std::span<const ChartNote> notes, int lives, float from) {
    lanterns.clear();
    score = RunScore::ResetData(lives);
    steering.Release();
    x = nextMoment = safeUntil = feverUntil = 0;
    next = 0;
    hadStar = false;
    for (const auto& note : notes) {
        const auto& rules = note.Rules();
        if (note.StartTime < from || rules.isGap || (!lanterns.empty() && Covers(lanterns.back(), note))) continue;
        Lantern lantern{.x = rules.isCentred ? 0 : Road::LineX(note.Line),
                        .time = note.StartTime,
                        .end = std::max(note.StartTime, note.EndTime)};
        if (rules.beginsSection) lantern.carries = NoteType::Diamond;
        if (note.NodeType == NoteType::Star) lantern.carries = NoteType::Star;
        if (!lanterns.empty() && !lantern.isLong() && lantern.time - lanterns.back().time < quick) {
            lantern.x = lanterns.back().x;
            lantern.isSmall = lanterns.back().isSmall = true;
        }
        lanterns.push_back(lantern);
    }
    score.AllBeatNoteNum = int(lanterns.size());
}

void LanternRun::Steer(std::span<const Finger> fingers, float columnWidth, float PlayerSpeed, float seconds) {
    x = steering.Move(fingers, columnWidth, x, Road::laneHalfWidth, PlayerSpeed, seconds);
}

void LanternRun::Find(float seconds) {
    constexpr float hurries = 14; ///< the share of what is missing in a second
    if (next < lanterns.size()) x += (lanterns[next].x - x) * std::min(1.0f, hurries * seconds);
}

float LanternRun::Reach() const { return reach * widths.CrosshairScale; }

std::optional<LanternRun::Answer> LanternRun::Next(float clock) {
    if (score.lifeNum < 1 || next >= lanterns.size()) return {};
    Lantern& lantern = lanterns[next];
    if (lantern.state == Lantern::Held) return Shine(lantern, clock);
    if (clock < lantern.time) return {};
    const float offset = std::abs(x - lantern.x);
    if (offset <= Reach()) return Light(lantern, offset, clock);
    if (clock < lantern.time + late) return {};
    return Miss(lantern, clock);
}

/// A long lantern pays for each moment in the light. Who leaves it loses nothing but these.
std::optional<LanternRun::Answer> LanternRun::Shine(Lantern& lantern, float clock) {
    while (nextMoment <= std::min(clock, lantern.end)) {
        nextMoment += Moment();
        if (std::abs(x - lantern.x) > Reach()) continue;
        score.Gain(momentPays * score.ScoreMultiple());
        return Answer{.lantern = int(next), .grade = ScoreGrade::PERFECT, .isMoment = true};
    }
    if (clock < lantern.end) return {};
    lantern.state = Lantern::Lit;
    lantern.answered = clock;
    ++next;
    return Next(clock);
}

BuffedNote LanternRun::Buffed(const Lantern& lantern, float clock) const {
    return {.type = lantern.carries, .inFever = IsFestive(clock), .hasCheckPoint = hadStar, .effect = feverGives};
}

LanternRun::Answer LanternRun::Light(Lantern& lantern, float offset, float clock) {
    const bool isLate = clock > lantern.time + late / 2;
    const Landing judged = JudgeLanding({}, isLate ? Reach() : offset, widths, score);
    const BuffedNote note = Buffed(lantern, clock);
    const float worth = std::max(WorthOf(gifts[0], note), WorthOf(gifts[1], note));
    score.Gain(int(float(judged.score) * (worth - 1)));

    if (lantern.carries == NoteType::Diamond) score.DiamondGainCount += diamondsInOne;
    if (lantern.carries == NoteType::Star) {
        score.ModifyStarCount(1);
        hadStar = true;
        feverUntil = clock + FeverSeconds(gifts[1], usualFever, feverLonger);
    }
    lantern.state = lantern.isLong() ? Lantern::Held : Lantern::Lit;
    lantern.answered = clock;
    nextMoment = lantern.time + Moment();
    const Answer answer{.lantern = int(next), .grade = judged.grade};
    if (!lantern.isLong()) ++next;
    return answer;
}

/// Who has just lost a life is safe for a moment.
LanternRun::Answer LanternRun::Miss(Lantern& lantern, float clock) {
    const BuffedNote note = Buffed(lantern, clock);
    const bool isForgiven = IsSafe(clock) || Forgives(gifts[0], note) || Forgives(gifts[1], note);
    if (lantern.carries == NoteType::Star) hadStar = true;
    score.ModifyPerfectCombo(false, true);
    if (!isForgiven) {
        score.LifeNumReduce(false);
        safeUntil = clock + LevelSettings::afterLostLife;
    }
    lantern.state = Lantern::Lost;
    lantern.answered = clock;
    return {.lantern = int(next++), .costsLife = !isForgiven};
}

const Lantern* LanternRun::Holding() const {
    return next < lanterns.size() && lanterns[next].state == Lantern::Held ? &lanterns[next] : nullptr;
}

bool LanternRun::IsOver(float clock) const {
    constexpr float lastOneRises = 2;
    return score.lifeNum < 1 || lanterns.empty() ||
           (next >= lanterns.size() && clock > lanterns.back().end + lastOneRises);
}

float LanternRun::GetProgress(float clock) const {
    return lanterns.empty() ? 1 : std::clamp(clock / lanterns.back().end, 0.0f, 1.0f);
}
