/*
 * Turns the song's speed and the game clock into 36 streaks of light on both sides of the road. No
 * streak is stored: in each frame, Append derives its place from its index and the time, so there
 * is nothing to reset between runs.
 */
#include "world/SpeedLines.h"

#include "core/Settings.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "music/Performance.h"
#include "world/shapes/Scenery.h"

#include <cmath>

REGISTER(SpeedLines)

void SpeedLines::Append(DrawList& list, const View& view) {
    constexpr int count = 36;
    constexpr float fullSpeedup = 0.5f; ///< the streaks are longest at 1.5 times the usual speed
    constexpr float length = 90, unitsPerSecond = 70, nearest = 10;
    const auto song = Performance::Instance();
    const float strength = song && song->IsPlaying() ? std::min(1.0f, float(song->clock.speed - 1) / fullSpeedup) : 0;
    if (strength <= 0 || Settings::hasFewEffects) return;
    // The wrap at 1000 is a whole number of laps, so glm::fract below gives the same places before
    // and after it.
    const auto passed = float(std::fmod(Time::game * unitsPerSecond / length, 1000.0));
    for (int i = 0; i < count; ++i) {
        const vec3 own = Random::Scattered(i);
        // Light rises over the first fifth of the way and sinks over the last, so 0.1 gives 0.5.
        // This hides the jump from the near end to the far end.
        const float ahead = glm::fract(own.z - passed), ends = std::min(1.0f, 5 * std::min(ahead, 1 - ahead));
        const vec3 place((i % 2 ? 1.0f : -1.0f) * (10 + 14 * own.x), roadHeight + 1 + 15 * own.y,
                         view.eye.z + nearest + length * ahead);
        const vec2 away = normalize(vec2(place - view.eye)); // turns the flat side of the streak towards the camera
        Glows::Bar(list, place, vec3(-away.y, away.x, 0) * 0.12f, {0, 0, 3 + 5 * strength},
                   Colours::white * (0.5f * strength * ends));
    }
}
