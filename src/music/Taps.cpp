#include "music/Taps.h"

#include "music/Curve.h"
#include "music/SongAnalyzer.h"
#include "music/SongForm.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <tuple>

namespace {

constexpr float minHopSeconds = 0.15f; ///< landings closer together would blur into one
constexpr float maxHopSeconds = 1.5f;  ///< after this long without a block, the next beat gets one in any case
constexpr float gentleSeconds = 10;    ///< how long the road stays gentle after the first landing
constexpr float minGentleHopSeconds = 0.25f;
constexpr float quickHopSeconds = 0.22f; ///< a finger needs a rest after a few hops shorter than this
constexpr int maxQuickHops = 3;
constexpr float toleranceSeconds = 0.045f; ///< a sound this early or late still counts for a place

/// A place where the road may have a block.
struct Place {
    float time = 0;
    float heard = 0;  ///< how strongly new sounds start there, compared with the music around it
    size_t group = 0; ///< places at the same point of a repeated phrase are in the same group
    bool hasBlock = false;
};

/// The places at the same point of a repeated phrase. They are chosen together.
struct Group {
    std::vector<size_t> places{};
    float heard = 0; ///< average of its places
    float blocksPerSecond = 0;
    float worth = 0; ///< how well blocks fit there; groups with 0 are never chosen
    bool isOnBeat = false, isChosen = false;
};

/// Divides each beat into `parts` places, and measures how strongly new sounds start at each.
std::vector<Place> FindPlaces(const std::vector<float>& heard, std::span<const float> beats, size_t parts) {
    const auto reach = long(std::lrint(toleranceSeconds / SongPulse::step));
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

/// Returns a factor for the number of blocks at each step: from 2/3 in soft passages to 4/3 in loud ones.
std::vector<float> PassageLoudness(const SongPulse& pulse) {
    constexpr float third = 1 / 3.0f, clearDifference = 0.15f;
    std::vector<float> loudness;
    for (const auto& timbre : pulse.timbres) loudness.push_back(std::accumulate(timbre.begin(), timbre.end(), 0.0f));
    const float mean = std::accumulate(loudness.begin(), loudness.end(), 0.0f) / float(loudness.size() + 1);
    auto passages = Curve::MovingAverage(loudness, int(6 / SongPulse::step));
    for (float& passage : passages)
        passage = 1 + third * std::clamp((passage / (mean + 1e-6f) - 1) / clearDifference, -1.0f, 1.0f);
    return passages;
}

std::vector<Group> MakeGroups(std::vector<Place>& places, std::span<const size_t> phrases, size_t parts,
                              const SongPulse& pulse) {
    // Beats count most, then the places halfway between them.
    constexpr float thirds[] = {1, 0.45f, 0.45f}, quarters[] = {1, 0.3f, 0.55f, 0.3f};
    const float* weights = parts == 3 ? thirds : quarters;
    constexpr float minHeardOnBeat = 0.4f, minHeardBetween = 0.7f, baseWorth = 0.45f;
    constexpr float minBlocksPerSecond = 1, maxBlocksPerSecond = 3.2f;

    const auto loudness = PassageLoudness(pulse);
    std::vector<Group> groups((std::ranges::max(phrases) + 1) * parts);
    for (size_t i = 0; i < places.size(); ++i) {
        places[i].group = phrases[i / parts] * parts + i % parts;
        auto& group = groups[places[i].group];
        group.places.push_back(i);
        group.heard += places[i].heard;
        const size_t step = std::min(SongPulse::StepAt(places[i].time), pulse.soundsPerSecond.size() - 1);
        group.blocksPerSecond +=
            std::max(0.7f * pulse.soundsPerSecond[step] - 0.9f, minBlocksPerSecond) * loudness[step];
    }
    for (size_t i = 0; i < groups.size(); ++i) {
        auto& group = groups[i];
        group.isOnBeat = i % parts == 0;
        group.heard /= float(group.places.size());
        // If new sounds start almost as strongly halfway between beats, some players will hear the beat there. So allow
        // 50% more blocks.
        const bool mayBeBeat = 2 * (i % parts) == parts && group.heard > 0.8f * groups[i - parts / 2].heard;
        group.blocksPerSecond =
            std::min(group.blocksPerSecond * (mayBeBeat ? 1.5f : 1) / float(group.places.size()), maxBlocksPerSecond);
        if (group.heard > (group.isOnBeat ? minHeardOnBeat : minHeardBetween))
            group.worth = (group.heard + baseWorth) * weights[i % parts];
    }
    return groups;
}

/// Takes beats first, then the best of the other places while there is room for more blocks.
void ChooseGroups(const std::vector<Place>& places, std::vector<Group>& groups) {
    constexpr float spanSeconds = 1.5f;
    std::vector<Group*> order;
    for (auto& group : groups)
        if (group.worth > 0) order.push_back(&group);
    std::ranges::sort(order, [](auto* one, auto* other) {
        return std::tuple(other->isOnBeat, other->worth, one) < std::tuple(one->isOnBeat, one->worth, other);
    });

    for (auto* group : order) {
        size_t blocks = 0, tooClose = 0;
        for (const size_t i : group->places) {
            bool isTooClose = false;
            const auto look = [&](size_t other) {
                const float away = std::abs(places[other].time - places[i].time);
                if (away >= spanSeconds) return false;
                if (groups[places[other].group].isChosen) {
                    ++blocks;
                    isTooClose |= away < minHopSeconds;
                }
                return true;
            };
            for (size_t other = i; other > 0 && look(other - 1);) --other;
            for (size_t other = i + 1; other < places.size() && look(other);) ++other;
            tooClose += isTooClose;
        }
        const auto count = float(group->places.size());
        const float density = (float(blocks) / count + 1) / (2 * spanSeconds);
        group->isChosen = float(tooClose) < count / 2 && (group->isOnBeat || density < group->blocksPerSecond);
    }
}

/// Marks the parts of the road where the ball hops like a metronome for more than `seconds`.
std::vector<bool> FindMetronomes(const std::vector<Place>& places, float seconds) {
    constexpr float alike = 0.2f;
    std::vector<size_t> blocks;
    for (size_t i = 0; i < places.size(); ++i)
        if (places[i].hasBlock) blocks.push_back(i);
    const auto hop = [&](size_t block) { return places[blocks[block]].time - places[blocks[block - 1]].time; };

    std::vector<bool> metronomes(places.size());
    for (size_t first = 0, last = 1; last < blocks.size(); first = last++) {
        while (last + 1 < blocks.size() && std::abs(hop(last + 1) / hop(last) - 1) < alike) ++last;
        if (places[blocks[last]].time - places[blocks[first]].time > seconds)
            std::fill(metronomes.begin() + long(blocks[first]), metronomes.begin() + long(blocks[last]), true);
    }
    return metronomes;
}

/// Adds or removes one block in each phrase, at the same place in every phrase of a passage. Chooses the place with the
/// highest total worth, but prefers the one from the previous passage. Places with a worth of 0 don't change. `phrase`
/// and `passage` are lengths, in places.
template <class Worth>
void ChangeRhythm(std::vector<Place>& places, size_t phrase, size_t passage, const Worth& worth) {
    constexpr float samePlaceFactor = 2; // so the place only changes if another one is far better
    size_t best = phrase;
    for (size_t from = 0; from < places.size(); from += passage) {
        const size_t end = std::min(from + passage, places.size()), before = best;
        float most = 0;
        for (size_t place = 0; place < phrase; ++place) {
            float sum = 0;
            for (size_t i = from + place; i < end; i += phrase) sum += worth(i);
            if (place == before) sum *= samePlaceFactor;
            if (sum > most) {
                most = sum;
                best = place;
            }
        }
        for (size_t i = from + best; i < end; i += phrase)
            if (worth(i) > 0) places[i].hasBlock = !places[i].hasBlock;
    }
}

/// Returns the seconds to the next block, or to the previous one if `step` is -1.
float SecondsToBlock(const std::vector<Place>& places, size_t from, int step = 1) {
    for (size_t i = from + size_t(step); i < places.size(); i += size_t(step))
        if (places[i].hasBlock) return std::abs(places[i].time - places[from].time);
    return maxHopSeconds;
}

/// Adds blocks for the clearest sounds where the ball would hop like a metronome.
void AddFigures(std::vector<Place>& places, size_t parts) {
    constexpr float steadySeconds = 5, minGapSeconds = 0.17f, clear = 0.4f;
    const auto metronomes = FindMetronomes(places, steadySeconds);
    ChangeRhythm(places, 8 * parts, 128 * parts, [&](size_t i) {
        const bool isFree = metronomes[i] && !places[i].hasBlock;
        const bool fits =
            isFree && SecondsToBlock(places, i, -1) > minGapSeconds && SecondsToBlock(places, i) > minGapSeconds;
        return fits && places[i].heard > clear ? places[i].heard : 0;
    });
}

/// Removes the blocks with the faintest sounds where the road is steady and quick, preferably between the beats.
void AddRests(std::vector<Place>& places, size_t parts) {
    constexpr float steadySeconds = 8, quickSeconds = 0.47f, loudest = 3, slowBeatSeconds = 0.5f;
    const float beat = (places.back().time - places.front().time) * float(parts) / float(places.size());
    const auto metronomes = FindMetronomes(places, steadySeconds);
    ChangeRhythm(places, (beat > slowBeatSeconds ? 16 : 32) * parts, 128 * parts, [&](size_t i) {
        const bool isQuick = metronomes[i] && places[i].hasBlock && SecondsToBlock(places, i) < quickSeconds;
        return isQuick ? std::max(loudest - places[i].heard, 0.1f) * (i % parts > 0 ? 2 : 1) : 0;
    });
}

} // namespace

std::vector<Onset> ChooseTaps(const SongPulse& pulse, std::span<const Beat> beats, const AttackCurve& attacks,
                              SoundRange range) {
    std::vector<float> times;
    for (const auto& beat : beats) times.push_back(beat.time);
    if (times.size() < 2) return {};
    times.push_back(2 * times.back() - times[times.size() - 2]); // the last beat needs an end, too

    const auto heard = Curve::Normalise(pulse.newSounds, int(6 / SongPulse::step), 0.5f);
    size_t parts = 4;
    auto places = FindPlaces(heard, times, 4);
    auto thirds = FindPlaces(heard, times, 3);
    const bool swings = MeanHeard(thirds, 3, 1) + MeanHeard(thirds, 3, 2) > 2.5f * MeanHeard(places, 4, 2);
    if (swings) { // or it is a jig
        places = std::move(thirds);
        parts = 3;
    }
    auto groups = MakeGroups(places, SongForm::Phrases(pulse, times), parts, pulse);
    ChooseGroups(places, groups);

    constexpr float silent = 0.2f, clear = 2;
    for (auto& place : places) place.hasBlock = groups[place.group].isChosen && place.heard > silent;
    AddFigures(places, parts);
    AddRests(places, parts);

    std::vector<Onset> taps;
    float last = range.from;
    int quickHops = 0;
    const auto* before = groups.data(); // the group of the last tap
    for (const auto& place : places) {
        const auto& group = groups[place.group];
        if (!place.hasBlock && !(group.isOnBeat && place.time > last + maxHopSeconds)) continue;
        if (place.time < range.from || place.time > range.to) continue;

        const auto attack = attacks.SteepestRise(place.time - toleranceSeconds, place.time + toleranceSeconds);
        const float time = attack.clarity > clear ? attack.time : place.time;
        const float hop = taps.empty() ? maxHopSeconds : time - last;
        quickHops = hop < quickHopSeconds ? quickHops + 1 : 0;
        if (quickHops > maxQuickHops && !group.isOnBeat) continue;
        const bool isStart = taps.empty() || time < taps.front().time + gentleSeconds;
        if (hop < (isStart ? minGentleHopSeconds : minHopSeconds)) {
            if (std::pair(before->isOnBeat, before->worth) >= std::pair(group.isOnBeat, group.worth)) continue;
            taps.pop_back();
        }
        taps.push_back({.index = int(time / SongAnalyzer::frameSeconds) + 1,
                        .strength = 10 * group.worth,
                        .time = time,
                        .place = int(place.group)});
        last = time;
        before = &group;
    }
    return taps;
}
