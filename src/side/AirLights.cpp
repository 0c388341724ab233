#include "side/AirLights.h"

#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "play/GameScene.h"
#include "world/shapes/Look.h"

REGISTER(AirLights)

namespace {

constexpr float ballMiddle = 0.6f;  ///< units between the bottom of the ball and its middle
constexpr float visibleSeconds = 6; ///< a light appears this long before the ball reaches it
constexpr float fadeSeconds = 0.3f; ///< how long a light takes to fade once the ball has reached it

/// Returns the place of a light: on the path of a ball that hops from the block before it to the next one.
vec3 PlaceOf(const ChartNote& light, const LevelRun& run) {
    const auto next =
        std::min(std::ranges::upper_bound(run.points, light.StartTime, {}, &NotePoint::landTime), run.points.end() - 1);
    const float from = next == run.points.begin() ? 0 : std::prev(next)->leaveTime;
    auto hop = BallHop::Make(BallHop::Kind::Vertical, from, next->landTime, next->landTime - from);
    hop.z = Road::unitsPerSecond * from;
    return hop.At(light.StartTime, Road::LineX(light.Line)).position + vec3(0, ballMiddle, 0);
}

} // namespace

void AirLights::Append(DrawList& list, const View&) {
    const auto game = GameScene::Instance();
    if (!game) return;
    const float clock = Performance::Instance()->now();
    for (const ChartNote& note : notes) {
        const float since = clock - note.StartTime;
        if (!note.Rules().isGap || since < -visibleSeconds || since > fadeSeconds) continue;
        const float fade = std::max(0.0f, since / fadeSeconds);
        const vec3 place = PlaceOf(note, game->run) + vec3(0, 1.5f * fade, 0);
        const auto draw = [&](auto shape, float radius, vec3 light) {
            shape(list, place, {radius, 0, 0}, {0, radius, 0}, light * (1 - fade), Glows::usualFog);
        };
        draw(Glows::Disc, 1.5f + 2 * fade, Colours::roundPoint * 0.8f);
        draw(Glows::Plate, 0.28f, Colours::white);
    }
}
