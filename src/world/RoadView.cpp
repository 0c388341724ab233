/*
 * Keeps a list of the blocks on the road and draws them with their items and effects. Show adds
 * the points that the run has newly laid, moves the blocks and drops those far behind the ball.
 * Landings only change times and flags in the list, from which Append works out the picture of
 * each frame. Build has to come first, then UseBlocks, then drawing. Block animations are timed by
 * `Time::game`, while spinning, swinging and running lights follow the member `time`.
 */
#include "world/RoadView.h"

#include "content/Festival.h"
#include "data/WeaponTable.h"
#include "engine/animate/Approach.h"
#include "engine/base/Ease.h"
#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "world/shapes/MeshBuilder.h"

#include <fmt/format.h>

REGISTER(RoadView)

namespace {

constexpr float keptUnitsBehind = 24;          ///< units behind the ball; blocks further back are out of sight
constexpr float spiralScale = 1.04f;           ///< replaces `Road::blockScale` for the blocks inside a spiral
constexpr double secondsPerSpiralBlock = 0.08; ///< time between the appearance of two blocks of a spiral
constexpr int shiningBlocks = 3;               ///< number of blocks ahead that shine; the next one shines the most
constexpr float brightenPerSecond = 9;         ///< rate for `Approach`

// Places behind the ball give negative distances and count as near.
Detail DetailAt(float ahead) { return ahead < 14 ? Detail::Near : ahead < 45 ? Detail::Middle : Detail::Far; }

} // namespace

void RoadView::Laid::RemoveItems(const Landing& landing) {
    marks = {};
    // Clears just the collected bits: 0b111 with 0b010 collected leaves 0b101.
    diamonds &= ~landing.diamonds;
    ball = nullptr;
}

void RoadView::Build(const Ref<ColourSchemes>& levelColours, const RoadItems& roadItems) {
    colours = levelColours;
    // Only the address is kept, so the items have to outlive this view.
    items = &roadItems;
    laid.reserve(256);
}

// Needs the colours from Build. Blocks on the road store only their kind, so they take on the new
// look at the next drawing.
void RoadView::UseBlocks(BlockSet blocks) { looks = std::make_unique<BlockLooks>(*colours, blocks); }

void RoadView::Clear() {
    laid.clear();
    // The star count restarts here but not in NextRound, so it runs on across rounds.
    nextPoint = starCount = 0;
}

void RoadView::NextRound() {
    // The old indices would point into the new round's points. With -1, MoveBlock leaves these
    // blocks where they are.
    for (Laid& block : laid) block.point = -1;
    nextPoint = 0;
}

void RoadView::Show(const LevelRun& run, float clock) {
    ballZ = run.Ball(clock).position.z;
    // The prize has to be known before Lay, which checks it for the cap of snow.
    prize = RoadItems::PrizeOf(run.round.mode);
    if (nextPoint == 0) { // loads the balls on the road now, so that the run doesn't stutter later
        for (const NotePoint& point : run.points) BallOn(point);
        if (laid.empty()) LayTakeOffBlock(run);
    }
    for (; nextPoint < run.laid; ++nextPoint) Lay(run, nextPoint);
    // Lay doesn't set a place, so new blocks have to be moved before the next step removes blocks
    // by their place.
    for (Laid& block : laid) MoveBlock(run, clock, block);
    std::erase_if(laid, [&](const Laid& block) { return block.place.z < ballZ - keptUnitsBehind; });
}

/// Adds the block that the ball takes off from, without items. At the start of the road, this is an extra block before
/// the first point.
void RoadView::LayTakeOffBlock(const LevelRun& run) {
    Laid block;
    // The target is the point the ball flies to, so the one before it is where it takes off. At
    // the start this gives -1, and the block keeps the z set here because MoveBlock skips it.
    block.point = run.target - 1;
    block.place.z = run.hop.z;
    if (block.point >= 0) {
        const NotePoint& point = run.points[size_t(block.point)];
        // a rail's last block would look cut off, because the rest of the rail is gone
        block.kind = point.block == BlockType::LongTail ? BlockKind::DefaultBlock : point.Rules().look;
        // The ball leaves a spiral from its last block, which is index 5 of 6.
        if (point.block == BlockType::Spiral) block.spiral = Road::SpiralBlockCount(point) - 1;
    }
    laid.push_back(block);
}

void RoadView::Lay(const LevelRun& run, int index) {
    const NotePoint& point = run.points[size_t(index)];
    Laid block;
    block.kind = point.Rules().look;
    block.laidAt = Time::game;
    block.point = index;
    if (point.block == BlockType::Spiral) {
        const int last = Road::SpiralBlockCount(point) - 1;
        // The block's own index is the loop counter, and each pass stores a copy. The copies have
        // to stay next to each other in the list, because Append joins neighbours with ribbons.
        for (block.spiral = 0; block.spiral <= last; ++block.spiral) {
            block.size = block.spiral == 0 || block.spiral == last ? vec3(1) : spiralScale / Road::blockScale;
            laid.push_back(block);
            // Blocks appear one after another: the one with index 4 comes 0.32 seconds after the
            // first.
            block.laidAt += secondsPerSpiralBlock;
        }
        return;
    }
    // Stretches the body to the length of its piece. A block 2 units long for a piece of 6 gets a
    // z scale of 3.
    if (point.block == BlockType::LongBody) block.size.z = point.pieceLength / Blocks::WorldSize(block.kind).z;
    block.startsShower = point.startsShower && point.Rules().isRail;
    block.marks = run.MarksOf(index);
    // The count only rises for blocks with a star, because the check stops early otherwise. The
    // second one since Clear gets the cap, if the prize is a star and the festival is on.
    block.hasSnow = block.marks.hasStar && ++starCount == 2 && prize == Item::Star && Festival::IsOn();
    // Writes at most three characters, so the last one stays zero and ends the text. The round
    // number counts from 0, hence the 1 added.
    fmt::format_to_n(block.number, sizeof block.number - 1, "{}", run.round.number + 1);
    // Sets one bit for each place in `diamondX`; three places would give 0b111.
    block.diamonds = point.Rules().hasDiamonds ? (1u << std::size(Road::diamondX)) - 1 : 0;
    block.isCarrier = point.block == BlockType::Carrier;
    block.ball = BallOn(point);
    laid.push_back(block);

    Laid trap;
    trap.kind = BlockKind::TrapBlock;
    trap.laidAt = Time::game;
    trap.point = index;
    // Traps share the point of the main block and differ from it by a trap index of 0 or more.
    for (trap.trap = 0; trap.trap < point.trapCount; ++trap.trap) laid.push_back(trap);
}

std::shared_ptr<const BallLook> RoadView::BallOn(const NotePoint& point) {
    auto* ball = point.ball > 0 ? WeaponTable::Instance().Find(point.ball) : nullptr;
    // Without a ball number, or with one that the table doesn't know, there is nothing to pick up.
    return ball ? BallLook::Named(ball->Model()) : nullptr;
}

void RoadView::MoveBlock(const LevelRun& run, float clock, Laid& block) const {
    if (block.point < 0) return;
    const NotePoint& point = run.points[size_t(block.point)];
    const int blocksBefore = block.point - run.target; // number of blocks that the ball reaches before this one
    // The target gets 1, the next two blocks get 0.67 and 0.33, and all others get 0.
    const float near = blocksBefore >= 0 && blocksBefore < shiningBlocks ? 1 - float(blocksBefore) / shiningBlocks : 0;
    if (block.isCarrier && blocksBefore == -1) // a carrier only fades once the ball has left it
        (block.isPerfect ? block.fadesToFrameAt : block.fadesAt) = Time::game;
    Approach(block.nearness, near, brightenPerSecond);
    if (block.spiral >= 0) {
        const auto one = Road::SpiralBlockOf(point, block.spiral);
        block.place = one.position;
        block.turn = {0, 0, one.angle};
        return;
    }
    block.place = run.Block(block.point, clock);
    block.turn = Road::AnglesOf(point);
    if (block.trap >= 0)
        block.place.x = Road::TrapX(point, block.trap);
    else
        block.marks.hasArrow = point.hasArrow && block.point >= run.target;
}

void RoadView::ShowLanding(const LevelRun& run, const Landing& landing) {
    const NotePoint& point = run.points[size_t(landing.pointIndex)];
    // A rail spans several points, which have to react together.
    if (point.Rules().isRail) return PressRail(run, landing);
    const bool isPerfect = landing.result == BlockHitResult::Perfect, isDead = landing.result == BlockHitResult::Dead;
    for (Laid& block : laid) {
        // One point can have several blocks. In a spiral, only the block of the current step
        // reacts.
        if (block.point != landing.pointIndex || block.spiral != landing.spiral) continue;
        if (block.trap >= 0) { // traps fade once the ball has passed them
            if (block.trap == landing.trap) block.landedAt = Time::game;
            // After a deadly landing, the traps stay visible.
            if (!isDead) block.fadesAt = Time::game;
        } else if (point.block == BlockType::Trap) {
            block.landedAt = Time::game;
        } else if (!isDead) {
            // A landing on a trap doesn't press the main block, but still removes its items.
            if (landing.trap < 0) block.Press(Time::game, isPerfect);
            if (block.spiral >= 0) block.fadesAt = Time::game + 0.15; // the spiral would otherwise hide the road
            block.RemoveItems(landing);
        }
    }
}

bool RoadView::ClearRevivedBlock(const LevelRun& run) {
    bool hadStar = false;
    for (Laid& block : laid) {
        if (block.point != run.target - 1 || block.trap >= 0) continue;
        // Has to be read before RemoveItems clears the marks.
        hadStar |= block.marks.hasStar;
        block.RemoveItems({});
    }
    return hadStar;
}

void RoadView::PutBack(const LevelRun& run) {
    if (run.hop.isRiding || run.spiralStep > 0) return; // the ball is still on its rail or spiral
    // Also removes the traps of this point, so that a single plain block takes their place.
    std::erase_if(laid, [&](const Laid& block) { return block.point == run.target - 1; });
    LayTakeOffBlock(run);
}

/// Presses a whole rail at once. It stays down during the ride and comes back up in the colour of the last landing.
void RoadView::PressRail(const LevelRun& run, const Landing& landing) {
    const auto type = run.points[size_t(landing.pointIndex)].block;
    // Landings on the pieces between head and tail change nothing.
    if (type == BlockType::LongBody || landing.result == BlockHitResult::Dead) return;
    const bool isHead = type == BlockType::LongHead;
    const Rail rail = RailOf(run, landing.pointIndex);
    for (Laid& block : laid) {
        if (block.point < rail.head || block.point > rail.tail) continue;
        if (block.point == landing.pointIndex) block.RemoveItems(landing);
        block.isPerfect = landing.result == BlockHitResult::Perfect;
        if (isHead) block.landedAt = Time::game;
        // The head holds every block of the rail down without an end, and the tail releases them
        // all now.
        block.heldUntil = isHead ? BlockBody::never : Time::game;
    }
}

// Searches outwards from a point that has to be on a rail. With a head at 4 and a tail at 7, point
// 6 gives 4 and 7. Without a head or tail, the search stops at the first or last point.
RoadView::Rail RoadView::RailOf(const LevelRun& run, int point) {
    const auto is = [&](int index, BlockType type) { return run.points[size_t(index)].block == type; };
    Rail rail{point, point};
    while (rail.head > 0 && !is(rail.head, BlockType::LongHead)) --rail.head;
    while (rail.tail + 1 < int(run.points.size()) && !is(rail.tail, BlockType::LongTail)) ++rail.tail;
    return rail;
}

std::optional<BlockTop> RoadView::TopBelow(vec3 place) const {
    for (const Laid& block : laid) {
        const vec3 size = Blocks::WorldSize(block.kind) * block.size;
        // The second half is measured along z, although the vector calls it y.
        const vec2 half(size.x / 2, size.z / 2);
        const bool covers = std::abs(place.x - block.place.x) < half.x && std::abs(place.z - block.place.z) < half.y;
        // Blocks of a spiral are passed over, and so are blocks that have begun to fade. The first
        // remaining match in the list is returned.
        if (!covers || block.spiral >= 0 || block.fadesAt < Time::game) continue;
        return BlockTop{block.place + vec3(0, block.At(Time::game).height, 0), half};
    }
    return {};
}

void RoadView::Append(DrawList& list, const View&) {
    for (size_t i = 1; i < laid.size(); ++i)
        if (laid[i].spiral > 0 && laid[i - 1].spiral == laid[i].spiral - 1) DrawRibbon(laid[i - 1], laid[i], list);
    for (const Laid& block : laid) {
        if (block.isPerfect && block.heldUntil > 0) // only rails are held down
            DrawRail(block, list);
        else
            looks->Draw(list, block, Time::game, DetailAt(block.place.z - ballZ));
        DrawItems(block, list);
    }
}

/// Draws a rail in slices, so that it turns gold below the ball and fades behind it. Its head and tail are drawn whole.
void RoadView::DrawRail(const Laid& block, DrawList& list) const {
    constexpr float seamAhead = 2.4f; ///< units ahead of the ball, where the ball hides the seam from the camera
    constexpr float fadeLength = 8, sliceLength = 0.2f;
    const float length = Blocks::WorldSize(block.kind).z * block.size.z;
    const float begin = block.place.z - length / 2, end = begin + length, reached = ballZ + seamAhead;
    const bool isSliced = block.kind == BlockKind::LongBody;
    // The z where gold ends. For a body from 10 to 20 and the ball at 12, that is 14.4. A head or
    // tail turns gold as a whole once its beginning is reached.
    const float gold = isSliced ? glm::clamp(reached, begin, end) : reached > begin ? end : begin;
    const auto draw = [&](bool isGold, float from, float to) {
        BlockBody part = block;
        part.isPerfect = isGold;
        part.size.z *= (to - from) / length;
        part.place.z = (from + to) / 2;
        const float faded = Ease::At(Ease::OutQuad, glm::clamp((ballZ - part.place.z) / fadeLength, 0.0f, 1.0f));
        // Moves the start of the fade into the past, so that it depends on distance and not on
        // time. A slice 4 units behind the ball is three quarters faded.
        if (isGold) part.fadesToFrameAt = Time::game - BlockBody::frameFadeSeconds * faded;
        looks->Draw(list, part, Time::game, Detail::Near);
    };
    for (float to = gold, from; to > begin; to = from) {
        // Thin slices are only needed where the fade changes. From 8 units behind the ball,
        // everything has faded fully and one long slice covers the rest.
        from = isSliced && ballZ - to < fadeLength ? std::max(begin, to - sliceLength) : begin;
        draw(true, from, to);
    }
    if (gold < end) draw(false, gold, end);
    if (!isSliced) return;
    constexpr float spacing = 2.4f, speed = 9; // points of light run towards the ball
    // The offset shrinks from 2.4 towards 0 and then starts again, which moves the lights to
    // smaller z. The remainder is taken as a double, so that long times don't make them jitter.
    const float first = gold + 1.5f, offset = spacing - float(std::fmod(speed * time, double(spacing)));
    for (float z = std::floor(first / spacing) * spacing + offset; z < end; z += spacing)
        if (z > first)
            Glows::Disc(list, {block.place.x, block.place.y + 0.1f, z}, {0.5f, 0, 0}, {0, 0, 0.9f},
                        Colours::white * 0.7f);
}

/// Draws the ribbon of light between two blocks of a spiral. It turns gold behind the ball.
void RoadView::DrawRibbon(const Laid& from, const Laid& to, DrawList& list) const {
    constexpr int steps = 6;
    constexpr float radius = Road::spiralRadius - 0.2f, halfWidth = 0.7f;
    const float begin = glm::radians(from.turn.z), arc = glm::radians(to.turn.z) - begin,
                length = to.place.z - from.place.z;
    // The axis lies one radius above the block, in the block's own upward direction. For a turn of
    // 0, that is straight up.
    const vec3 axis = from.place + Road::spiralRadius * vec3(-std::sin(begin), std::cos(begin), 0);
    Glows::Strip(list, steps, [&](int step, float side) {
        const float share = float(step) / steps, angle = begin + arc * share, z = length * share;
        const vec3 out(std::sin(angle), -std::cos(angle), 0), ahead(std::cos(angle), std::sin(angle), 0);
        // At right angles to the ribbon's path, which advances by `length` along z while it covers
        // `radius * arc` around the axis. This keeps the ribbon equally wide however steep it is.
        const vec3 across = normalize(ahead * length - vec3(0, 0, radius * arc)) * (halfWidth * side);
        const bool isBehindBall = from.place.z + z < ballZ;
        const vec3 light = isBehindBall ? Colours::gold * 0.7f : colours->scheme[Role::RoadEdge] * 0.45f;
        // Uses the visibility of the later block, so that the ribbon doesn't appear before the
        // block it leads to.
        return std::pair(axis + out * radius + vec3(0, 0, z) + across, light * to.At(Time::game).alpha);
    });
}

void RoadView::DrawItems(const Laid& block, DrawList& list) const {
    const auto pose = block.At(Time::game);
    const vec3 top = block.place + vec3(0, pose.height, 0);
    // Items grow and vanish together with their block.
    const float size = pose.alpha;
    // Keeps the number small enough for a precise float. Spinning items don't jump when it
    // restarts: 40 degrees per second make exactly 40 turns in 360 seconds.
    const auto now = float(std::fmod(time, 360.0));
    // some items shrink as the ball arrives
    const float room = glm::clamp((block.place.z - ballZ - 1) / 4, 0.0f, 1.0f);
    const auto draw = [&](Item item, vec3 place, float turn = 0, float scale = 1) {
        items->Draw(list, item, top + place, scale * size, turn);
    };
    if (block.marks.hasStar) {
        const float pulse = std::sin(3 * now), turn = 14 + 24 * std::sin(2 * now), scale = 1 + 0.08f * pulse;
        const vec3 place(0, 1.7f + 0.1f * pulse, 0);
        draw(prize, place, turn, scale);
        if (block.hasSnow) draw(Item::SnowCap, place, turn, scale);
    }
    if (block.marks.hasArrow) {
        // Raises the arrow above a star or ball on the same block.
        const float above = block.marks.hasStar || block.ball ? 4 : 1.5f;
        items->Draw(list, Item::GuideArrow, top + vec3(0, above + 0.2f * std::sin(6 * now), 0), size * room);
    }
    if (block.marks.isFurthest) draw(Item::HighPoint, {0, 0, 0.6f});
    if (block.marks.startsRound) {
        draw(Item::RoundPoint, {0, 1.5f, 0});
        // Numbers with two or more digits are written smaller.
        items->Write(list, block.number, top + vec3(0, 1.5f, 0), block.number[1] ? 0.7f * size : size);
    }
    for (size_t i = 0; i < std::size(Road::diamondX); ++i)
        if (block.diamonds >> i & 1) draw(Item::Diamond, {Road::diamondX[i], 1, 0}, 60 * now + 30 * float(i));
    if (block.isCarrier)
        for (const float side : {-1.0f, 1.0f}) draw(Item::SideArrow, {side * 2.75f, -0.3f, 0}, side < 0 ? 180 : 0);
    if (block.startsShower)
        for (const float wide : {1.5f, 2.1f + 0.3f * std::sin(4 * now)})
            Glows::Ring(list, top + vec3(0, 0.3f, 0), {wide, 0, 0}, {0, 0, wide},
                        Colours::white * (0.8f * size * room));
    // Everything below belongs to the ball, so other items have to be drawn before this line.
    if (!block.ball) return;
    const vec3 middle = top + vec3(0, 1.35f, 0);
    // Only the ball itself shrinks as the player's ball arrives; its ring and halo keep their
    // size.
    block.ball->Draw(list, At(middle, {0, 40 * now, 0}, vec3(1.05f * size * room)), {.time = now});
    Glows::Ring(list, top + vec3(0, 0.12f, 0), {1.5f, 0, 0}, {0, 0, 1.5f}, Colours::white * (0.8f * size));
    Glows::Disc(list, middle + vec3(0, 0, 0.5f), {2.6f, 0, 0}, {0, 2.6f, 0}, block.ball->halo * (0.5f * size));
}
