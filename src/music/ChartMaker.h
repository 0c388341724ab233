#pragma once
#include "data/ChartNote.h"
#include "music/Analysis.h"

#include <array>
#include <string>
#include <vector>

class RandomSource;

/// A note of a chart in the making. Charts have more columns, but those are the same for all notes.
struct DraftNote {
    int Line = 256;    ///< position across the road: 0 left, 256 middle, 512 right
    int StartTime = 0; ///< milliseconds into the song
    std::string Item = {};
    std::string Action = {};
    BlockType IsHit = BlockType::Default;
    Onset onset = {}; ///< the sound that the player hears there
};

/// Makes the road for one of the player's own songs from its onsets.
namespace ChartMaker {

inline constexpr std::array lanes{0, 128, 256, 384, 512};
inline constexpr float minSeconds = 30; ///< shorter songs are refused
inline constexpr size_t minNotesForStars = 21;

/// Returns the whole chart. `seconds` is the length of the song. `changes` lists when new sections begin, in seconds.
std::vector<DraftNote> MakeChart(const std::vector<Onset>& onsets, float seconds, RandomSource& random,
                                 const std::vector<float>& changes = {});

// the steps of `MakeChart`, in this order

/// Turns onsets into notes in random lanes. If two onsets are too close together, keeps the stronger one.
std::vector<DraftNote> PickNotes(const std::vector<Onset>& onsets, float seconds, RandomSource& random);
/// Replaces some plain blocks with special ones.
void DecorateNotes(std::vector<DraftNote>& notes, RandomSource& random);
/// Puts a block as wide as the road where a section begins. The world changes its colours there.
void BeginSections(std::vector<DraftNote>& notes, const std::vector<float>& changes);
/// Moves notes so that a finger can follow them. When a phrase repeats, the road does, too.
void KeepInReach(std::vector<DraftNote>& notes);
/// Places three stars if there are at least `minNotesForStars` notes.
void MarkCheckpoints(std::vector<DraftNote>& notes, float seconds);

} // namespace ChartMaker
