/*
 * Show copies the notes around the ball into a short list of knots, and Append draws the same
 * curve through them on both sides of the road. The ribbons stay hidden until a note that begins a
 * section has an index below the target. startedAt keeps that moment until Clear is called.
 */
#include "world/TuneView.h"

#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "world/shapes/RoadLamps.h"

REGISTER(TuneView)

namespace {

/// The height of a ribbon's middle next to blocks on the far left, and on the far right.
constexpr float lowestHeight = 0.5f, highestHeight = 7;
constexpr float halfHeight = 1.1f;
constexpr float fadeInSeconds = 2;
constexpr int notesBehind = 4; ///< the ribbons start this many notes behind the ball

} // namespace

void TuneView::Show(const LevelRun& run, float currentBallZ) {
    ballZ = currentBallZ;
    knotCount = 0;
    for (int i = std::max(0, run.target - notesBehind); i < run.laid && knotCount < knots.size(); ++i) {
        const NotePoint& point = run.points[size_t(i)];
        if (i < run.target && startedAt == never && point.Rules().beginsSection) startedAt = Time::game;
        const float z = point.position.z, share = float(point.line) / 512;
        // Knots more than 1 unit apart keep the curve running forwards. Of notes that are closer
        // together, the first one counts.
        if (knotCount == 0 || z > knots[knotCount - 1].z + 1)
            knots[knotCount++] = {z, glm::mix(lowestHeight, highestHeight, share)};
    }
}

void TuneView::Append(DrawList& list, const View& view) {
    // While startedAt is never, this is a huge negative number and clamps to 0.
    const float strength = glm::clamp(float(Time::game - startedAt) / fadeInSeconds, 0.0f, 1.0f);
    if (strength <= 0 || knotCount < 2) return;
    constexpr int steps = 6; // pieces of ribbon between two notes
    const vec3 low = colours->scheme[Role::Accent], high = colours->scheme[Role::AccentHigh];
    for (const float x : {-RoadLamp::fromMiddle, RoadLamp::fromMiddle})
        Glows::Strip(list, int(knotCount - 1) * steps, [&](int step, float side) {
            // The end of the curve belongs to the last piece: with 3 knots, step 12 uses knot 1
            // with a share of 1, and knot + 1 stays within the list.
            const size_t knot = std::min(size_t(step / steps), knotCount - 2);
            const float share = float(step - int(knot) * steps) / steps;
            const Knot &from = knots[knot], &to = knots[knot + 1];
            const float z = glm::mix(from.z, to.z, share),
                        height = glm::mix(from.height, to.height, glm::smoothstep(0.0f, 1.0f, share));
            const float visibility =
                glm::smoothstep(view.eye.z + 4, view.eye.z + 20, z) * (1 - glm::smoothstep(ballZ + 40, ballZ + 90, z));
            return std::pair(vec3(x, height + halfHeight * side, z),
                             glm::mix(low, high, (height - lowestHeight) / (highestHeight - lowestHeight)) *
                                 (0.8f * strength * visibility));
        });
}
