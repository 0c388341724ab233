#include "music/Taps.h"

#include "music/Curve.h"
#include "music/SongAnalyzer.h"
#include "music/SongForm.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <tuple>

namespace {

constexpr float closest = 0.15f; ///< two landings, in seconds: faster than that they are one blur
constexpr float longest = 1.5f;  ///< without one; after that any beat will do
constexpr float near = 0.045f;   ///< how far from its place a note may be played

/// Where the road may have a block.
struct Place {
    float time = 0;
    float heard = 0;  ///< how much begins there; 1 is usual
    size_t group = 0; ///< of the same part of the same beat of a phrase: all of them get a block, or none does
};

struct Group {
    std::vector<size_t> places{};
    float heard = 0;  ///< in the mean
    float wanted = 0; ///< blocks in a second
    float worth = 0;
    bool onBeat = false, taken = false;
};

/// The places in all beats, each of so many parts.
std::vector<Place> PlacesOf(const std::vector<float>& heard, std::span<const float> beats, size_t parts) {
    const auto reach = long(std::lrint(near / SongPulse::step));
    std::vector<Place> places;
    for (size_t beat = 0; beat + 1 < beats.size(); ++beat)
        for (size_t part = 0; part < parts; ++part) {
            Place place{.time = std::lerp(beats[beat], beats[beat + 1], float(part) / float(parts))};
            const long middle = long(SongPulse::StepAt(place.time)), end = long(heard.size());
            for (long i = std::max(middle - reach, 0l); i < std::min(middle + reach + 1, end); ++i)
                place.heard = std::max(place.heard, heard[size_t(i)]);
            places.push_back(place);
        }
    return places;
}

float MeanHeard(std::span<const Place> places, size_t parts, size_t part) {
    float sum = 0;
    for (size_t i = part; i < places.size(); i += parts) sum += places[i].heard;
    return sum * float(parts) / float(places.size());
}

/// How loud each passage is against the song: from a third less to a third more.
std::vector<float> RiseAndRest(const SongPulse& pulse) {
    constexpr float third = 1 / 3.0f, plainly = 0.15f;
    std::vector<float> loudness;
    for (const auto& colour : pulse.colours) loudness.push_back(std::accumulate(colour.begin(), colour.end(), 0.0f));
    const float mean = std::accumulate(loudness.begin(), loudness.end(), 0.0f) / float(loudness.size() + 1);
    auto passages = Curve::Around(loudness, int(6 / SongPulse::step));
    for (float& passage : passages)
        passage = 1 + third * std::clamp((passage / (mean + 1e-6f) - 1) / plainly, -1.0f, 1.0f);
    return passages;
}

std::vector<Group> GroupsOf(std::vector<Place>& places, std::span<const size_t> phrases, size_t parts,
                            const SongPulse& pulse) {
    // Beats come first, then what lies halfway.
    constexpr float thirds[] = {1, 0.45f, 0.45f}, quarters[] = {1, 0.3f, 0.55f, 0.3f};
    const float* weights = parts == 3 ? thirds : quarters;
    constexpr float heardOnBeat = 0.4f, heardBetween = 0.7f, anyway = 0.45f;
    constexpr float slowest = 1, fastest = 3.2f;

    const auto rises = RiseAndRest(pulse);
    std::vector<Group> groups((std::ranges::max(phrases) + 1) * parts);
    for (size_t i = 0; i < places.size(); ++i) {
        places[i].group = phrases[i / parts] * parts + i % parts;
        auto& group = groups[places[i].group];
        group.places.push_back(i);
        group.heard += places[i].heard;
        const size_t step = std::min(SongPulse::StepAt(places[i].time), pulse.busy.size() - 1);
        group.wanted += std::max(0.7f * pulse.busy[step] - 0.9f, slowest) * rises[step];
    }
    for (size_t i = 0; i < groups.size(); ++i) {
        auto& group = groups[i];
        group.onBeat = i % parts == 0;
        group.heard /= float(group.places.size());
        // Where nearly as much begins halfway, some hear the beat there: half as much room again.
        const bool mayBeBeat = 2 * (i % parts) == parts && group.heard > 0.8f * groups[i - parts / 2].heard;
        group.wanted = std::min(group.wanted * (mayBeBeat ? 1.5f : 1) / float(group.places.size()), fastest);
        if (group.heard > (group.onBeat ? heardOnBeat : heardBetween))
            group.worth = (group.heard + anyway) * weights[i % parts];
    }
    return groups;
}

/// Takes beats first, then the best of the others as long as there is room for more blocks.
void Choose(const std::vector<Place>& places, std::vector<Group>& groups) {
    constexpr float span = 1.5f;
    std::vector<Group*> order;
    for (auto& group : groups)
        if (group.worth > 0) order.push_back(&group);
    std::ranges::sort(order, [](auto* one, auto* other) {
        return std::tuple(other->onBeat, other->worth, one) < std::tuple(one->onBeat, one->worth, other);
    });

    for (auto* group : order) {
        size_t blocks = 0, blurred = 0;
        for (const size_t i : group->places) {
            bool blurs = false;
            const auto look = [&](size_t other) {
                const float away = std::abs(places[other].time - places[i].time);
                if (away >= span) return false;
                if (groups[places[other].group].taken) ++blocks, blurs |= away < closest;
                return true;
            };
            for (size_t other = i; other > 0 && look(other - 1);) --other;
            for (size_t other = i + 1; other < places.size() && look(other);) ++other;
            blurred += blurs;
        }
        const auto count = float(group->places.size());
        const float density = (float(blocks) / count + 1) / (2 * span);
        group->taken = float(blurred) < count / 2 && (group->onBeat || density < group->wanted);
    }
}

} // namespace

std::vector<Onset> ChooseTaps(const SongPulse& pulse, std::span<const Beat> beats, const AttackCurve& attacks,
                              Sounding sounding) {
    std::vector<float> times;
    for (const auto& beat : beats) times.push_back(beat.time);
    if (times.size() < 2) return {};
    times.push_back(2 * times.back() - times[times.size() - 2]); // the last beat has parts, too

    const auto heard =
        Curve::Even(pulse.all, int(6 / SongPulse::step), 0.5f); // a loud passage must not silence a soft one
    size_t parts = 4;
    auto places = PlacesOf(heard, times, 4);
    if (auto thirds = PlacesOf(heard, times, 3);
        MeanHeard(thirds, 3, 1) + MeanHeard(thirds, 3, 2) > 2.5f * MeanHeard(places, 4, 2))
        places = std::move(thirds), parts = 3; // it swings, or it is a jig
    auto groups = GroupsOf(places, SongForm::Phrases(pulse, times), parts, pulse);
    Choose(places, groups);

    constexpr float silent = 0.2f, clear = 2;
    std::vector<Onset> taps;
    float last = sounding.from;
    for (const auto& place : places) {
        const auto& group = groups[place.group];
        const bool isTaken = group.taken && place.heard > silent;
        if (!isTaken && !(group.onBeat && place.time > last + longest)) continue;
        if (place.time < sounding.from || place.time > sounding.to) continue;

        const auto attack = attacks.Steepest(place.time - near, place.time + near);
        const float time = attack.clear > clear ? attack.time : place.time;
        if (!taps.empty() && time - last < closest) {
            if (taps.back().strength >= 10 * group.worth) continue;
            taps.pop_back();
        }
        taps.push_back({.index = int(time / SongAnalyzer::frameLength) + 1,
                        .strength = 10 * group.worth,
                        .time = time,
                        .place = int(place.group)});
        last = time;
    }
    return taps;
}
