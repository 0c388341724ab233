/*
 * Works out how a block on the road looks at a given moment and adds it to a draw list. `Press`
 * only stores times; `At` derives the whole pose from those times and the clock value it gets, so
 * nothing is stepped from frame to frame. `BlockLooks` builds its meshes and surfaces once, in its
 * constructor, and `Draw` uses the pose to choose among them.
 */
#include "world/BlockBody.h"

#include "engine/base/Ease.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/MeshBuilder.h"

namespace {

constexpr float pressSeconds = 0.125f; ///< how long a block takes to go down, and also to come up
constexpr float pressDepth = 1;
constexpr float riseSeconds = 0.25f, riseHeight = 1.5f;
constexpr float fadeSeconds = 0.3f;
constexpr float flashSeconds = 0.15f;       ///< how long a trap lights up when the ball hits it
constexpr vec3 embers(0.72f, 0.42f, 0.14f); ///< tints gold blocks as they fade
constexpr float nextGlow = 0.5f;            ///< extra brightness of the next block

// Clamps to 0 to 1, so a start of `never` gives 0. With `now` 10.05, `start` 10 and `seconds`
// 0.125 the result is 0.4. The subtraction is done in double, since game times may be too large
// for an exact float.
float Progress(double now, double start, float seconds) { return float(glm::clamp((now - start) / seconds, 0.0, 1.0)); }

} // namespace

void BlockBody::Press(double now, bool wasPerfect) {
    landedAt = now;
    isPerfect = wasPerfect;
    // A perfect block starts to fade only when it is fully down, 0.125 s after the landing, and
    // `fadesAt` stays untouched so that its frame remains.
    if (isPerfect)
        fadesToFrameAt = now + pressSeconds;
    else
        fadesAt = now;
}

BlockBody::Pose BlockBody::At(double now) const {
    const float risen = Progress(now, laidAt, riseSeconds);
    const float down = Progress(now, landedAt, pressSeconds);
    // The way up starts when the way down is over, or at `heldUntil` if that is later.
    const float up = Progress(now, std::max(landedAt + pressSeconds, heldUntil), pressSeconds);
    // A new block starts 1.5 units too low and invisible. The press is deepest while `down` is 1
    // and `up` is 0: 0.0625 s after a landing the block is 0.5 units down, at 0.125 s a full unit,
    // and at 0.1875 s 0.5 again.
    Pose pose{.height = riseHeight * (Ease::At(Ease::OutQuad, risen) - 1) - pressDepth * (down - std::min(up, down)),
              .alpha = risen * (1 - Progress(now, fadesAt, fadeSeconds)),
              .hasLanded = now >= landedAt};
    // the block is white at first, and gold once it is halfway down
    if (isPerfect && pose.hasLanded) pose.state = down < 0.5f ? BlockState::Pressed : BlockState::Perfect;
    pose.faded = Progress(now, fadesToFrameAt, frameFadeSeconds);
    // Comes last, so that the flash of a trap overrides the state chosen above.
    if (kind == BlockKind::TrapBlock && now >= landedAt && now < landedAt + flashSeconds)
        pose.state = BlockState::Pressed;
    return pose;
}

BlockLooks::BlockLooks(ColourSchemes& schemes, BlockSet set) : colours(schemes) {
    constexpr Detail details[] = {Detail::Near, Detail::Middle, Detail::Far};
    constexpr BlockState states[] = {BlockState::Rest, BlockState::Pressed, BlockState::Perfect};
    const auto make = [](const MeshData& shape) { return std::make_unique<const Mesh>(shape); };
    for (size_t i = 0; i < bodies.size(); ++i) {
        const auto kind = BlockKind(i);
        // `Draw` uses `size_t(detail)` as the index, so `details` must keep the order of the
        // enum's values.
        for (const Detail detail : details) {
            for (const BlockState state : states)
                bodies[i][size_t(state)].push_back(make(Blocks::Body(kind, state, detail, set)));
            marks[i].push_back(make(Blocks::Marks(kind, detail, set)));
        }
        hitMarks[i] = make(Blocks::HitMarks(kind, set));
        spentMarks[i] = make(Blocks::SpentMarks(kind, set));
    }
    // Two kinds are enough here, because all kinds except the trap share the surfaces of
    // `DefaultBlock`.
    for (const BlockKind kind : {BlockKind::DefaultBlock, BlockKind::TrapBlock})
        for (const BlockState state : states)
            surfaces[IsDangerous(kind)][size_t(state)] = {
                schemes.Surface(Blocks::BodyLook(kind, state, set), ColourSchemes::Block),
                schemes.Surface(Blocks::MarksLook(kind, state, set), ColourSchemes::Block)};
}

void BlockLooks::Draw(DrawList& list, const BlockBody& block, double now, Detail detail) const {
    const auto pose = block.At(now);
    if (pose.alpha <= 0) return;
    const auto kind = size_t(block.kind);
    const bool isGold = pose.state == BlockState::Perfect;
    const Surfaces& surface = surfaces[IsDangerous(block.kind)][size_t(pose.state)];
    const mat4 place =
        ::At(block.place + vec3(0, pose.height, 0), block.turn, block.size * Blocks::StretchOf(block.kind));
    const auto add = [&](const auto& mesh, const auto& material, vec3 shade, float alpha) {
        list.Add({.mesh = mesh.get(),
                  .material = material.get(),
                  .place = place,
                  .colour = {shade.x, shade.y, shade.z, alpha}});
    };
    // The next block has 1.5 times the usual brightness and loses the extra when the ball lands.
    const vec3 bright(1 + (pose.hasLanded ? 0 : nextGlow * block.nearness));
    if (pose.faded < 1) // at 1, only the frame is left
        add(bodies[kind][size_t(pose.state)][size_t(detail)], surface.body, glm::mix(bright, embers, pose.faded),
            pose.alpha * (1 - pose.faded));
    // The marks ignore `faded` in their alpha, so they outlast the body.
    const auto& mark = pose.faded > 0   ? spentMarks[kind]
                       : pose.hasLanded ? hitMarks[kind]
                                        : marks[kind][size_t(detail)];
    add(mark, surface.marks, glm::mix(bright, Colours::gold * 0.4f, pose.faded), pose.alpha);

    const vec3 size = Blocks::WorldSize(block.kind) * block.size;
    const vec3 light = isGold ? Colours::goldOnRoad : Blocks::RoadLight(block.kind, pose.state).In(colours.scheme);
    // Squaring makes the next block stand out on the road: 0.42 * 1.5 * 1.5 is about 0.95.
    const float strength = isGold ? 0.55f * (1 - 0.8f * pose.faded) : 0.42f * bright.x * bright.x;
    SchemeDrawing::AddOnRoad(list, block.place, {size.x * 0.82f, size.z * 0.95f + 0.6f},
                             light * (pose.alpha * strength / (1 + std::max(0.0f, block.place.y))));
}
