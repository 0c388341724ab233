/*
 * Draws lines across the road where the beats are due. Their times are set once, from the song or
 * from the tempo; each frame then finds a window of them by binary search and draws just that
 * range, brightened by the pulse. Before the first build, the window is empty.
 */
#include "world/BeatLines.h"

#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "level/Road.h"
#include "world/shapes/MeshBuilder.h"
#include "world/shapes/RoadLines.h"

REGISTER(BeatLines)

namespace {

constexpr int beatsPerBar = 8;
constexpr float secondsAhead = 8, secondsBehind = 1;
constexpr float maxSongSeconds = 15 * 60;
constexpr float flashStrength = 0.8f, usualStrength = 0.4f;

} // namespace

void BeatLines::Build(const Ref<ColourSchemes>& levelColours, float BPM, float FirstBPM, std::vector<float> ownTimes) {
    colours = levelColours;
    times = std::move(ownTimes);
    const float interval = 60 / (BPM > 0 ? BPM : 120);
    // Times must ascend, because `CountBefore` searches them. At 120 BPM the fallback makes 1800
    // lines, 0.5 seconds apart.
    if (times.empty())
        for (int i = 0; interval * float(i) < maxSongSeconds; ++i) times.push_back(FirstBPM + interval * float(i));
    beat = std::make_unique<const Mesh>(RoadLines::Beat());
    bar = std::make_unique<const Mesh>(RoadLines::Bar());
    surface = colours->Surface(RoadLines::LookOf(flashStrength), ColourSchemes::Line);
}

void BeatLines::Show(const BeatPulse& pulse, float clock, float levelStartZ, float end) {
    firstShown = CountBefore(clock - secondsBehind);
    endShown = CountBefore(std::min(clock + secondsAhead, end));
    startZ = levelStartZ;
    // Pulses run on game time, not on `clock`.
    flash = pulse.Flash(Time::game);
    ringSize = 1 + flash * dot(pulse.peak, vec2(0.2f, 0.03f));
}

void BeatLines::Append(DrawList& list, const View&) {
    // The material has the strength of a full flash, so without a flash the lines are dimmed by
    // 0.4 / 0.8 = 0.5.
    const float light = glm::mix(usualStrength / flashStrength, 1.0f, flash);
    for (int i = firstShown; i < endShown; ++i) {
        const vec3 place(0, roadHeight + 0.03f, startZ + Road::unitsPerSecond * times[size_t(i)]);
        const bool startsBar = i % beatsPerBar == 0;
        list.Add({.mesh = (startsBar ? bar : beat).get(),
                  .material = surface.get(),
                  .place = At(place),
                  .colour = {1, 1, 1, light}});
        if (!startsBar || flash <= 0) continue;
        Glows::Ring(list, place, {3 * ringSize, 0, 0}, {0, 0, 1.1f * ringSize},
                    colours->scheme[Role::RoadEdge] * (0.3f * flash));
    }
}
