/*
 * Wave only notes a place and a time, and Append computes the ring from them in each frame until
 * it has grown too large. The material is made at the first wave. Until then startedAt is far in
 * the past, so Append returns before it uses the empty pointer.
 */
#include "world/WaveImageEffect.h"

#include "core/Settings.h"
#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"
#include "engine/render/DrawnSoFar.h"
#include "engine/time/Time.h"

#include <cmath>

REGISTER(WaveImageEffect)

void WaveImageEffect::Wave(vec3 place) {
    if (Settings::hasFewEffects) return;
    if (!surface) {
        constexpr int drawnLast = 250;
        surface = std::make_shared<Material>("wave");
        surface->Set("texture", std::make_shared<DrawnSoFar>());
        surface->blend = Material::Over;
        surface->order = drawnLast;
    }
    centre = place;
    startedAt = Time::game;
}

void WaveImageEffect::Append(DrawList& list, const View& view) {
    constexpr float maxRadius = 2.4f;
    constexpr int steps = 40;
    // Starts with the inner edge at 0 and reaches maxRadius after (2.4 - 0.3) / 2.6, about 0.8
    // seconds.
    const float radius = waveWidth + waveSpeed * float(Time::game - startedAt);
    if (radius > maxRadius) return;
    // the ring is drawn on a plane right in front of the camera
    const vec4 onScreen = view.toPicture * vec4(centre, 1);
    // Undoes the projection: middle is the centre's offset on the plane at distance 1 from the
    // camera, where corner places the ring.
    const vec2 lens(view.frame.lens[0][0], view.frame.lens[1][1]), middle = vec2(onScreen) / onScreen.w / lens;
    // The shift sinks to 0 towards maxRadius, so the ring ends without a jump.
    const float shift = totalFactor * (1 - radius / maxRadius), aspect = lens.y / lens.x;
    const auto corner = [&](int step, float side) {
        const float turn = 2 * glm::pi<float>() * float(step) / steps;
        const vec2 out(std::cos(turn), std::sin(turn)), at = middle + out * (radius + waveWidth * side) / lens.y;
        return Corner{view.eye + view.forward + view.right * at.x + view.up * at.y,
                      {side, shift * out.x / aspect, shift * out.y, 0}};
    };
    for (int i = 0; i < steps; ++i)
        list.AddQuads(*surface, nullptr, std::array{corner(i, -1), corner(i, 1), corner(i + 1, 1), corner(i + 1, -1)});
}
