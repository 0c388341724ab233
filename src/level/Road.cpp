#include "level/Road.h"

#include "level/LevelSettings.h"

#include <charconv>
#include <cmath>
#include <utility>

namespace {

constexpr int firstBallNote = 14; ///< index of the first note with a ball to pick up
constexpr int notesBetweenBalls = 20;
constexpr float railGap = 2.55f; ///< units from the middle of a rail's head or tail to its body

/// Reads the traps next to a block, such as "1-3": their side (0 left, 1 right, 2 both) and their number.
void ReadTraps(std::string_view gunbolt, NotePoint& point) {
    const char* end = gunbolt.data() + gunbolt.size();
    int side = 0, count = 0;
    const auto [dash, error] = std::from_chars(gunbolt.data(), end, side);
    if (error != std::errc{} || dash == end || *dash != '-') return;
    if (std::from_chars(dash + 1, end, count).ec != std::errc{}) return;
    point.trapSide = side == 0 ? TrapSide::Left : side == 2 ? TrapSide::Both : TrapSide::Right;
    point.trapCount = point.trapSide == TrapSide::Both ? 2 : std::clamp(count, 0, 8);
}

/// An endless run has three stars. Its first round has the chart's second and third star, and its next round only the
/// second.
bool HasStar(int star, int round) { return (star == 1 && round < 2) || (star == 2 && round == 0); }

TrapSide Mirrored(TrapSide side) {
    if (side == TrapSide::Both) return side;
    return side == TrapSide::Left ? TrapSide::Right : TrapSide::Left;
}

/// Every other round of an endless run is mirrored, so that nobody can play it from memory.
bool IsMirrored(const Road::Round& round) { return round.mode == SongData::Endless && round.number % 2 == 1; }

/// True if the block can carry a ball for the player to pick up.
bool TakesBall(const ChartNote& note) {
    return note.NodeType != NoteType::Star && note.Rules().canCarryItem && !note.Rules().isGap;
}

/// Spreads the pieces of a rail's body evenly between its head and tail.
void StretchRail(std::span<NotePoint> rail) {
    const auto& head = rail.front();
    const auto bodies = rail.subspan(1, rail.size() - 2);
    const float length = (rail.back().beginTime - head.beginTime) * Road::unitsPerSecond - 2 * railGap;
    const float piece = std::max(0.0f, length / float(std::max<size_t>(1, bodies.size())));
    for (size_t i = 0; i < bodies.size(); ++i) {
        bodies[i].pieceLength = piece;
        bodies[i].position = head.position + vec3(0, 0, railGap + piece * (float(i) + 0.5f));
    }
    rail.back().position.x = head.position.x;
}

void StretchRails(std::vector<NotePoint>& points) {
    size_t head = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        if (points[i].block == BlockType::LongHead) head = i;
        if (points[i].block == BlockType::LongTail) StretchRail(std::span(points).subspan(head, i - head + 1));
    }
}

void SetTimes(std::vector<NotePoint>& points, float startZ) {
    float takeOff = 0; // when the ball leaves the previous block
    for (size_t i = 0; i < points.size(); ++i) {
        auto& point = points[i];
        // The ball stops one unit before a wall.
        const float distance = point.position.z - startZ - (point.block == BlockType::Wall ? 1 : 0);
        point.landTime = std::max(takeOff, distance / Road::unitsPerSecond);
        point.leaveTime = takeOff =
            point.block == BlockType::Spiral ? std::max(point.landTime, point.endTime) : point.landTime;
        if (i >= Road::lookAhead) point.laidTime = points[i + 1 - Road::lookAhead].leaveTime;
    }
}

} // namespace

void Road::Lay(std::span<const ChartNote> notes, const Round& round, std::vector<NotePoint>& points) {
    points.clear();
    points.reserve(notes.size());
    int stars = 0, traps = 0;
    size_t balls = 0;
    int nextBall = firstBallNote;
    int hiddenBall = round.hiddenBall;
    for (int i = 0; i < int(notes.size()); ++i) {
        const ChartNote& note = notes[i];
        const BlockRules& rules = note.Rules();
        NotePoint point{.noteId = i + 1, .block = note.Type(), .item = note.NodeType, .beginTime = note.StartTime};
        if (round.mode == SongData::Endless && note.NodeType == NoteType::Star && !HasStar(stars++, round.number)) {
            if (!rules.isRail) continue;
            point.item = NoteType::Normal;
        }
        point.endTime = note.EndTime;
        // hard charts are stored mirrored, with 500 instead of 512 (see `ChartNote::Line`)
        point.line = round.mode == SongData::Hard ? 500 - note.Line : IsMirrored(round) ? 512 - note.Line : note.Line;
        point.startsShower = note.Event == 1;
        point.volume = note.Volume;
        point.alwaysSoundsPerfect = note.SoundEffects == 1;
        point.isAccent = note.IsAccent == 1 || rules.isAccent;
        if (hiddenBall != 0 && i > int(notes.size()) / 2 && TakesBall(note)) point.ball = std::exchange(hiddenBall, 0);
        if (i >= nextBall && !round.balls.empty()) {
            nextBall = i + (TakesBall(note) ? notesBetweenBalls : 1);
            if (TakesBall(note)) point.ball = round.balls[balls++ % round.balls.size()];
        }
        if (rules.isGap) continue;

        point.position.z = round.startZ + unitsPerSecond * note.StartTime;
        if (!rules.isCentred) point.position.x = LineX(point.line);
        if (rules.hasTraps) {
            ReadTraps(note.Gunbolt, point);
            if (IsMirrored(round)) point.trapSide = Mirrored(point.trapSide);
            ++traps;
        }
        point.hasArrow = traps < round.firstUnguidedTrap && rules.canCarryItem;
        points.push_back(point);
    }
    StretchRails(points);
    SetTimes(points, round.startZ);
}

vec3 Road::PlaceOf(const NotePoint& point, float clock) {
    if (point.block != BlockType::Sliding) return point.position;

    // The block slides back and forth between x = -2.3 and 2.3, first to the right. If it starts outside this range, it
    // first moves to the nearer end.
    constexpr float end = 2.3f, speed = 2;
    const float start = point.position.x;
    const float outside = std::max(0.0f, std::abs(start) - end);
    float moved = std::max(0.0f, clock - point.laidTime) * speed;
    if (moved < outside) return point.position - vec3(std::copysign(moved, start), 0, 0);
    moved = std::fmod(moved - outside + std::clamp(start, -end, end) + end, 4 * end);
    return {moved < 2 * end ? moved - end : 3 * end - moved, point.position.y, point.position.z};
}

vec3 Road::AnglesOf(const NotePoint& point) {
    if (point.block == BlockType::Tilted) return {0, 0, 45 * glm::sign(point.position.x)};
    if (point.Rules().isRail || point.Rules().isCentred) return {0, 0, 0};
    return {-blockPitch, 0, 0};
}

float Road::TrapX(const NotePoint& point, int trap) {
    const bool areOnBothSides = point.trapSide == TrapSide::Both;
    const bool isRight = areOnBothSides ? trap == 1 : point.trapSide == TrapSide::Right;
    const float distance = outerLaneX * float(areOnBothSides ? 1 : trap + 1);
    return point.position.x + (isRight ? distance : -distance);
}

int Road::SpiralBlockCount(const NotePoint& point) {
    const int steps = int(std::nearbyint(std::min((point.endTime - point.beginTime) / 0.2f, 998.0f)));
    return std::max(LevelSettings::minSpiralBlocks.Get(), steps % 2 == 0 ? steps + 1 : steps);
}

Road::SpiralBlock Road::SpiralBlockOf(const NotePoint& point, int index) {
    const float share = float(index) / float(SpiralBlockCount(point) - 1);
    const float seconds = (point.endTime - point.beginTime) * share;
    const float angle = glm::radians(360 * share);
    const vec3 offset(spiralRadius * std::sin(angle), spiralRadius * (1 - std::cos(angle)), unitsPerSecond * seconds);
    return {point.position + offset, 360 * share, point.landTime + seconds};
}

std::vector<Road::ColourChange> Road::ColourChanges(std::span<const ChartNote> notes) {
    std::vector<ColourChange> changes;
    for (size_t i = 0; i + 2 < notes.size(); ++i)
        if (notes[i].Rules().beginsSection)
            changes.push_back({.time = notes[i].StartTime, .speed = notes[i].discolor > 0 ? notes[i].discolor : 1});
    // the last chorus is the section that starts closest to this fraction of the song
    constexpr float lastChorus = 0.78f;
    const auto distance = [&](const ColourChange& change) {
        return std::abs(change.time - lastChorus * notes.back().StartTime);
    };
    for (auto change = std::ranges::min_element(changes, {}, distance); change != changes.end(); ++change)
        change->isFinale = true;
    return changes;
}
