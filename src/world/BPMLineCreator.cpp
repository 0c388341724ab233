/*
 * Draws a line across the road at each beat near the ball. Build fixes the beat times, Show picks
 * the range of lines around the clock and takes the flash from the pulse, and Append draws that
 * range. CountAt searches by halving, so times passed in must be ascending.
 */
#include "world/BPMLineCreator.h"

#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "level/Road.h"
#include "world/shapes/MeshBuilder.h"
#include "world/shapes/RoadLines.h"

REGISTER(BPMLineCreator)

namespace {

constexpr int barLength = 8;
constexpr float ahead = 8, behind = 1; // seconds
constexpr float longestSong = 15 * 60;
constexpr float brightest = 0.8f, atRest = 0.4f;

} // namespace

void BPMLineCreator::Build(const Ref<ColourSchemes>& levelColours, float BPM, float FirstBPM,
                           std::vector<float> ownTimes) {
    colours = levelColours;
    times = std::move(ownTimes);
    // Without a usable tempo, 120 beats a minute give a line each 0.5 s, or 1800 lines. Times
    // passed in replace these altogether.
    const float interval = 60 / (BPM > 0 ? BPM : 120);
    if (times.empty())
        for (int i = 0; interval * float(i) < longestSong; ++i) times.push_back(FirstBPM + interval * float(i));
    beat = std::make_unique<const Mesh>(RoadLines::Beat());
    bar = std::make_unique<const Mesh>(RoadLines::Bar());
    surface = colours->Surface(RoadLines::LookOf(brightest), ColourSchemes::Line);
}

void BPMLineCreator::Show(const BeatPulse& pulse, float clock, float startOfClock, float end) {
    // From one second behind the clock to eight ahead, or to the end. Well past the end, `to` is
    // no longer above `from`, and nothing is drawn.
    from = CountAt(clock - behind);
    to = CountAt(std::min(clock + ahead, end));
    startZ = startOfClock;
    flash = pulse.Flash(Time::game);
    ring = 1 + flash * dot(pulse.peak, vec2(0.2f, 0.03f));
}

void BPMLineCreator::Append(DrawList& list, const View&) {
    // The material has the strongest light, so a factor of 0.5 at rest gives 0.4.
    const float light = glm::mix(atRest / brightest, 1.0f, flash);
    for (int i = from; i < to; ++i) {
        const vec3 place(0, roadHeight + 0.03f, startZ + Road::unitsPerSecond * times[size_t(i)]);
        const bool begins = i % barLength == 0;
        list.Add({.mesh = (begins ? bar : beat).get(),
                  .material = surface.get(),
                  .place = At(place),
                  .colour = {1, 1, 1, light}});
        if (!begins || flash <= 0) continue;
        Glows::Ring(list, place, {3 * ring, 0, 0}, {0, 0, 1.1f * ring},
                    colours->scheme[Role::RoadEdge] * (0.3f * flash));
    }
}
