#include "music/ChartMaker.h"

#include "engine/base/Random.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>
#include <map>
#include <utility>

namespace {

constexpr float leadInSeconds = 1, leadOutSeconds = 2; // no notes at the start and end of a song
constexpr float minGapSeconds = 0.05f;

constexpr float maxAccentStrength = 40;
constexpr int minSpecialGapMs = 2000, closeNoteMs = 250, maxFollowersInLane = 5;
constexpr size_t notesBeforeSliding = 10;
constexpr int maxCheckpointShiftMs = 4000;
constexpr float minSectionSeconds = 8, maxSectionSeconds = 20;
constexpr int middle = 256;
constexpr int warmUpMs = 20000; // no sliding blocks this early

constexpr float easyStep = 1000;        // how far the road can move sideways in a hop of one second
constexpr float familiarStep = 1500;    // easyStep for a part of the road that repeats
constexpr int missDistance = 224;       // a finger near a lane misses all blocks this far from the lane
constexpr int maxRestMs = 1500;         // a finger that rests for longer should miss a block
constexpr int maxFamiliarRestMs = 7000; // maxRestMs for a part of the road that repeats

bool IsPlain(const DraftNote& note) { return note.IsHit == BlockType::Default && note.Action.empty(); }

/// Returns how strong an onset must be to count as an accent. This depends on the song: soft songs have accents too.
float AccentStrength(const std::vector<DraftNote>& notes) {
    std::vector<float> strengths;
    for (const auto& note : notes) strengths.push_back(note.onset.strength);
    std::ranges::sort(strengths);
    return strengths.empty() ? maxAccentStrength : std::min(maxAccentStrength, strengths[strengths.size() * 3 / 4]);
}

void BeginSection(DraftNote& note) {
    note.IsHit = BlockType::Long;
    note.Line = middle;
}

/// Divides long sections at accents, because many recordings have the same loudness throughout.
void DivideSections(std::vector<DraftNote>& notes) {
    float lastSection = 0;
    for (auto note = notes.begin(); note != notes.end(); ++note) {
        if (note->IsHit == BlockType::SmallLong && note->onset.time > lastSection + maxSectionSeconds) {
            const auto next =
                std::find_if(note, notes.end() - 1, [](auto& one) { return one.IsHit == BlockType::Long; });
            if (next->onset.time > note->onset.time + minSectionSeconds) BeginSection(*note);
        }
        if (note->IsHit == BlockType::Long) lastSection = note->onset.time;
    }
}

/// Returns the index of the note for a checkpoint: the last one up to `index` with a plain block or one as wide as the
/// road. If that is too far back or already has a checkpoint, the note at `index` becomes plain.
size_t PlaceForCheckpoint(std::vector<DraftNote>& notes, size_t index, size_t lastCheckpoint) {
    for (size_t i = index; i > lastCheckpoint && notes[index].StartTime - notes[i].StartTime < maxCheckpointShiftMs;
         --i)
        if (notes[i].IsHit == BlockType::Default || notes[i].IsHit == BlockType::Long) return i;
    notes[index].IsHit = BlockType::Default;
    return index;
}

/// Returns the index of the note nearest to a time, but never the last note.
size_t NearestNote(const std::vector<DraftNote>& notes, int time) {
    const auto after = std::ranges::upper_bound(notes.begin() + 1, notes.end() - 2, time, {}, &DraftNote::StartTime);
    const auto before = after - 1;
    return size_t((time - before->StartTime <= after->StartTime - time ? before : after) - notes.begin());
}

} // namespace

std::vector<DraftNote> ChartMaker::MakeChart(const std::vector<Onset>& onsets, float seconds, RandomSource& random,
                                             const std::vector<float>& changes) {
    auto notes = PickNotes(onsets, seconds, random);
    DecorateNotes(notes, random);
    BeginSections(notes, changes);
    KeepInReach(notes);
    MarkCheckpoints(notes, seconds);
    return notes;
}

std::vector<DraftNote> ChartMaker::PickNotes(const std::vector<Onset>& onsets, float seconds, RandomSource& random) {
    std::vector<DraftNote> notes;
    for (const auto& onset : onsets) {
        if (onset.time <= leadInSeconds || onset.time >= seconds - leadOutSeconds) continue;
        if (!notes.empty() && onset.time - notes.back().onset.time < minGapSeconds) {
            if (onset <= notes.back().onset) continue;
            notes.pop_back();
        }
        notes.push_back(
            {.Line = lanes[size_t(random.Index(lanes.size()))], .StartTime = int(onset.time * 1000), .onset = onset});
    }
    return notes;
}

void ChartMaker::DecorateNotes(std::vector<DraftNote>& notes, RandomSource& random) {
    int lastSpecialTime = 0, followersInLane = 0;
    const float accent = AccentStrength(notes);
    for (size_t i = 1; i < notes.size(); ++i) {
        auto& note = notes[i];
        const auto& before = notes[i - 1];
        const int gap = note.StartTime - before.StartTime;
        if (note.onset.rank == 5 && note.onset.strength > accent &&
            note.StartTime - lastSpecialTime >= minSpecialGapMs) {
            note.IsHit = BlockType::SmallLong;
            lastSpecialTime = note.StartTime;
        } else if (gap > 0 && gap <= closeNoteMs) {
            note.IsHit = BlockType::Half;
            if (followersInLane < maxFollowersInLane) note.Line = before.Line;
            followersInLane = (followersInLane + 1) % (maxFollowersInLane + 1);
        }
    }

    // Sliding blocks need time, so they follow the longest hops.
    const auto hop = [](const DraftNote* note) { return note->StartTime - (note - 1)->StartTime; };
    std::vector<DraftNote*> free;
    for (size_t i = notesBeforeSliding; i + 1 < notes.size(); ++i)
        if (IsPlain(notes[i]) && notes[i].StartTime > notes.front().StartTime + warmUpMs) free.push_back(&notes[i]);
    std::ranges::sort(free, std::greater(), hop);
    if (!free.empty())
        std::erase_if(free, [&, least = hop(free[free.size() / 4]) * 9 / 10](auto* note) { return hop(note) < least; });
    for (const auto& kind : blockRules) {
        for (int left = kind.maxInOwnSongs > 0 ? random.Between(1, kind.maxInOwnSongs) : 0; left > 0 && !free.empty();
             --left) {
            const auto chosen = free.begin() + random.Index(free.size());
            (*chosen)->IsHit = kind.type;
            free.erase(chosen);
        }
    }
}

void ChartMaker::BeginSections(std::vector<DraftNote>& notes, const std::vector<float>& changes) {
    float lastSection = 0;
    for (const float change : changes) {
        if (change < lastSection + minSectionSeconds) continue;
        const auto at = [&](float seconds) {
            return std::ranges::lower_bound(notes, int(seconds * 1000), {}, &DraftNote::StartTime);
        };
        const auto strongest = std::max_element(at(change - 1), at(change + 1),
                                                [](auto& one, auto& other) { return one.onset < other.onset; });
        if (strongest == at(change + 1)) continue;
        BeginSection(*strongest);
        lastSection = change;
    }
    DivideSections(notes);
}

void ChartMaker::KeepInReach(std::vector<DraftNote>& notes) {
    if (notes.empty()) return;
    std::map<int, int> linesOfPlaces; // line of each place in a phrase, so that the road repeats when the music does
    int before = notes.front().StartTime, placeBefore = -1;
    int line = middle, aim = middle;      // the ball starts in the middle; `aim` is where the road leads
    std::array<int, lanes.size()> missed; // time of the last block that a finger resting in each lane would miss
    missed.fill(before);
    for (auto& note : notes) {
        const float hop = std::min(1.0f, float(note.StartTime - std::exchange(before, note.StartTime)) / 1000);
        if (note.IsHit == BlockType::Long) { // as wide as the road, so the finger can stay where it is
            line = note.Line;
            continue;
        }

        // Phrases of a single block don't count, because their road would be straight.
        const auto known = linesOfPlaces.find(note.onset.place);
        const bool isFamiliar = known != linesOfPlaces.end() && note.onset.place != placeBefore;
        placeBefore = note.onset.place;
        if (isFamiliar)
            aim = known->second;
        else if (line == aim)
            aim = note.Line;

        const auto longestIdle = std::ranges::min_element(missed);
        const int restingLane = lanes[size_t(longestIdle - missed.begin())];
        const bool isIdle = note.StartTime - *longestIdle > (isFamiliar ? maxFamiliarRestMs : maxRestMs);
        if (isIdle && std::abs(aim - restingLane) < missDistance)
            aim = restingLane < middle || (restingLane == middle && line > middle) ? restingLane + missDistance
                                                                                   : restingLane - missDistance;

        // Players have to see the block, start to move and stop again, so quick hops leave time for small steps only.
        const int reach = int((isFamiliar ? familiarStep : easyStep) * hop * hop * hop);
        line = note.Line = std::clamp(aim, line - reach, line + reach);
        if (note.IsHit != BlockType::Sliding) // sliding blocks come to the middle, where a resting finger can hit them
            for (size_t lane = 0; lane < lanes.size(); ++lane)
                if (std::abs(line - lanes[lane]) >= missDistance) missed[lane] = note.StartTime;
        if (note.onset.place >= 0) linesOfPlaces[note.onset.place] = line;
    }
}

void ChartMaker::MarkCheckpoints(std::vector<DraftNote>& notes, float seconds) {
    if (notes.size() < minNotesForStars) return;
    // Some recordings end with a long silence: spread the stars over the music only.
    int length = int(seconds * 1000);
    if (notes.back().StartTime < length * 6 / 10) length = notes.back().StartTime;
    size_t checkpoint = 0;
    for (const int mark : {1, 2}) {
        const size_t starsAfter = 3 - size_t(mark); // each later star needs a note of its own
        const size_t nearest =
            std::clamp(NearestNote(notes, length * 3 / 10 * mark), checkpoint + 1, notes.size() - 1 - starsAfter);
        checkpoint = PlaceForCheckpoint(notes, nearest, checkpoint);
        notes[checkpoint].Item = "Star";
        notes[checkpoint].Action = fmt::format("Color{}", mark + 1);
    }
    notes.back().Item = "Star";
    notes.back().IsHit = BlockType::Default;
    notes.back().Action = "End";
}
