#include "level/LevelRun.h"

#include <cmath>
#include <utility>

namespace {

constexpr float ridingHeight = 0.5f;
constexpr float slideReach = 1.2f;   ///< the ball can still slide onto a block that it misses by this many units
constexpr float shortestHop = 0.05f; ///< seconds; shorter hops can't miss, because nobody could steer that fast
constexpr float maxXOnCarrier = 5;
constexpr int blocksBehind = 4; ///< number of blocks behind the ball that count as in sight

bool ContinuesRail(const NotePoint& point) { return point.Rules().isRail && point.block != BlockType::LongHead; }

/// Returns the seconds since the previous note, which set the gravity of the hop. Carriers and walls count as 0.5,
/// spirals as their own length.
float NoteGap(std::span<const NotePoint> points, int index) {
    const auto& point = points[index];
    if (point.block == BlockType::Carrier || point.block == BlockType::Wall) return 0.5f;
    if (point.block == BlockType::Spiral) return point.endTime - point.beginTime;
    return point.beginTime - (index > 0 ? points[index - 1].beginTime : 0);
}

} // namespace

void LevelRun::Start(std::span<const ChartNote> notes, const Road::Round& first, int lives) {
    round = first;
    score = RunScore::WithLives(lives);
    steering.Release();
    x = 0;
    steeredDistance = 0;
    maxX = usualMaxX;
    CollectStarTimes(notes);
    LayRound(notes, 0);
}

/// Finds where the stars are. An endless run has two stars in its first round and one in its second.
void LevelRun::CollectStarTimes(std::span<const ChartNote> notes) {
    endTime = notes.empty() ? 0 : notes.back().EndTime;
    lastStarTime = endTime;
    std::array<float, 3> times{};
    int stars = 0;
    for (const auto& note : notes)
        if (note.NodeType == NoteType::Star && stars < 3) times[stars++] = note.StartTime;

    if (round.mode == SongData::Endless && stars == 3 && times[2] > 0) {
        lastStarTime = times[1] + times[2];
        starProgress = {times[1] / lastStarTime, times[2] / lastStarTime, 1};
    } else {
        const float last = notes.empty() ? 0 : notes.back().StartTime;
        for (int i = 0; i < 3; ++i) starProgress[i] = last > 0 ? times[i] / last : 0;
    }
}

void LevelRun::LayRound(std::span<const ChartNote> notes, float start) {
    Road::Lay(notes, round, points);
    for (const auto& point : points) score.beats += point.Beats();
    state = State::Playing;
    target = laid = spiralStep = 0;
    Lay();
    StartNextHop(start, 0);
}

/// Lays blocks up to `Road::lookAhead` points ahead of the ball. Rails are always laid whole.
void LevelRun::Lay() {
    while (laid < int(points.size()) && (laid < target + Road::lookAhead || ContinuesRail(points[laid]))) ++laid;
}

/// Starts the next hop. Its z depends only on the clock, so the ball can't drift away from the music.
void LevelRun::StartNextHop(float start, float height) {
    if (target >= int(points.size())) {
        state = round.mode == SongData::Endless ? State::RoundOver : State::Finished;
        hop = BallHop::Make(state == State::Finished ? BallHop::Kind::Win : BallHop::Kind::Vertical, start, start, 0);
    } else {
        const auto& point = points[target];
        const bool inSpiral = point.block == BlockType::Spiral && spiralStep > 0;
        const bool onItsOwn = steersItself || (point.block == BlockType::Tilted && !tiltedBlocksNeedSteering);
        const float landing = inSpiral ? Road::SpiralBlockOf(point, spiralStep).time : point.landTime;
        const auto kind = inSpiral   ? BallHop::Kind::Spiral
                          : onItsOwn ? BallHop::Kind::Sideways
                                     : BallHop::Kind::Vertical;
        hop = BallHop::Make(kind, start, landing, NoteGap(points, target));
        hop.isRiding = !inSpiral && target > 0 && points[target - 1].Rules().holdsBall;
        if (inSpiral) {
            hop.fromAngle = Road::SpiralBlockOf(point, spiralStep - 1).angle;
            hop.toAngle = Road::SpiralBlockOf(point, spiralStep).angle;
        }
        hop.fromX = x;
        hop.toX = Road::PlaceOf(point, landing).x; // on a spiral, the x of its axis
    }
    hop.z = round.startZ + Road::unitsPerSecond * start;
    hop.fromHeight = height;
    hop.toHeight = hop.isRiding ? ridingHeight : 0;
}

bool LevelRun::CanLoseLives() const {
    const auto isTrapped = [](const NotePoint& point) { return point.trapCount > 0 || point.block == BlockType::Trap; };
    const int first = std::max(0, target - blocksBehind);
    return score.maxLives > 1 && std::any_of(points.begin() + first, points.begin() + laid, isTrapped);
}

void LevelRun::Push(float units) {
    if (CanSteer()) steering.lag += units;
}

void LevelRun::Steer(std::span<const Finger> fingers, float playfieldWidth, float steeringSpeed, float seconds) {
    if (!CanSteer()) return steering.Release();
    const float before = std::exchange(x, steering.Move(fingers, playfieldWidth, x, maxX, steeringSpeed, seconds));
    steeredDistance += std::abs(x - before);
}

std::optional<Landing> LevelRun::NextLanding(float clock) {
    if (state != State::Playing || clock < hop.LandTime()) return {};

    const auto& point = points[target];
    if (hop.SteersItself()) x = hop.toX;
    Landing landing =
        point.block == BlockType::Spiral ? LandOnSpiral(point) : LandOn(point, OffsetFrom(point), widths, score);
    landing.pointIndex = target;
    if (landing.result == BlockHitResult::Dead) {
        state = State::Dead;
        return landing;
    }
    if (spiralStep == 0 || spiralStep == Road::SpiralBlockCount(point)) PassBlock();
    StartNextHop(hop.LandTime(), hop.toHeight);
    return landing;
}

/// Lands on the next block of a spiral. The ball can't miss it. Only the first block decides whether the spiral's beats
/// count as perfect.
Landing LevelRun::LandOnSpiral(const NotePoint& point) {
    const float offset = hop.At(hop.LandTime(), x).position.x - Road::SpiralBlockOf(point, spiralStep).position.x;
    auto landing = AddTo(score, Judge(point, offset, {.isInvincible = true}), point.Rules().pointsFactor);
    landing.spiral = spiralStep++;
    if (landing.spiral == 0 && landing.result == BlockHitResult::Perfect) score.perfectBeats += point.Beats();
    return landing;
}

/// Returns how far from the middle of the block the ball lands. The ball lags a little behind the finger: if the finger
/// reached the block in time, the ball still slides onto its edge.
float LevelRun::OffsetFrom(const NotePoint& point) const {
    if (hop.flightTime < shortestHop) return 0;
    const float middle = Road::PlaceOf(point, hop.LandTime()).x, width = LandingReach(point.block, widths);
    const float offset = x - middle, coming = offset + steering.lag;
    const bool isNear = std::abs(offset) > width && std::abs(offset) < width + slideReach;
    return isNear && std::abs(coming) <= width ? std::copysign(width, offset) : offset;
}

/// Aims the ball at the next point and lays more of the road.
void LevelRun::PassBlock() {
    const auto& point = points[target];
    if (point.block == BlockType::Carrier) maxX = maxXOnCarrier;
    if (point.block == BlockType::Wall) maxX = usualMaxX; // a wall ends the ride on a carrier
    if (point.Rules().canCarryFlag) furthestNote = std::max(furthestNote, point.noteId);
    spiralStep = 0;
    ++target;
    Lay();
}

vec3 LevelRun::Block(int index, float clock) const {
    const auto& point = points[index];
    if (point.block != BlockType::Carrier || index != target - 1) return Road::PlaceOf(point, clock);
    const auto ball = Ball(clock).position;
    return {ball.x, 0, ball.z};
}

LevelRun::Marks LevelRun::MarksOf(int index) const {
    const auto& point = points[index];
    const bool isPlain = point.block != BlockType::Tilted && !point.Rules().isRail && !point.Rules().isCentred;
    return {.hasStar = isPlain && point.item == NoteType::Star,
            .isFurthest = point.Rules().canCarryFlag && point.noteId == furthestNote,
            .startsRound = isPlain && index == 0 && round.number > 0,
            .hasArrow = point.hasArrow};
}

void LevelRun::Die() {
    if (state != State::Playing) return;
    state = State::Dead;
    score.LoseAllLives();
    score.BreakCombo();
}

float LevelRun::TryAgain() {
    if (state == State::Dead) {
        points[size_t(target)].hasArrow = true;
        score.RestoreLives(0);
        state = State::Playing;
    }
    steering.Release();
    if (hop.SteersItself()) return hop.start;
    x = hop.fromX; // the position of a carrier depends on x
    x = hop.fromX = target > 0 ? Block(target - 1, hop.start).x : 0;
    return hop.start;
}

float LevelRun::Revive(int lives) {
    if (state != State::Dead) return hop.start;
    const auto& block = points[target];
    const float time = block.leaveTime;
    for (int i = std::max(0, target - blocksBehind); i < laid; ++i) {
        points[i].position.x = 0;
        points[i].laidTime = time;
    }
    steering.Release();
    x = 0;
    score.RestoreLives(lives);
    CollectItems(block, score);
    state = State::Playing;
    PassBlock();
    StartNextHop(time, ridingHeight);
    return time;
}

float LevelRun::NextRound(std::span<const ChartNote> notes, float pause, float speed) {
    const float gap = pause * speed;
    if (score.foundBall > 0) round.hiddenBall = 0;
    round.firstUnguidedTrap -= int(std::ranges::count_if(points, [](auto& point) { return point.Rules().hasTraps; }));
    round.startZ = Ball(hop.start).position.z + Road::unitsPerSecond * gap;
    ++round.number;
    LayRound(notes, -gap);
    return -gap;
}

float LevelRun::GetProgress(float clock) const {
    if (round.mode == SongData::Endless && lastStarTime > 0)
        return (clock + endTime * float(round.number)) / lastStarTime;
    return RoundProgress(clock);
}
