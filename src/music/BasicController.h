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
namespace BasicController {

inline constexpr std::array lanes{0, 128, 256, 384, 512};
inline constexpr float minSeconds = 30; ///< shorter songs are refused
inline constexpr size_t minNotesForStars = 21;

/// Returns the whole chart. `seconds` is the length of the song. `changes` lists when new sections begin, in seconds.
std::vector<DraftNote> MakeChart(const std::vector<Onset>& onsets, float seconds, RandomSource& random,
                                 const std::vector<float>& changes = {});

/// The steps of `MakeChart`. `PickNotes` turns onsets into notes. If two are too close together, it keeps the stronger
/// one. `DecorateNotes` chooses special blocks. `BeginSections` puts a block as wide as the road where a section begins
/// and the world changes. `KeepInReach` moves notes so that a finger can follow, and uses the same lanes each time a
/// phrase repeats. `MarkCheckpoints` places three stars if there are at least `minNotesForStars` notes.
std::vector<DraftNote> PickNotes(const std::vector<Onset>& onsets, float seconds, RandomSource& random);
void DecorateNotes(std::vector<DraftNote>& notes, RandomSource& random);
void BeginSections(std::vector<DraftNote>& notes, const std::vector<float>& changes);
void KeepInReach(std::vector<DraftNote>& notes);
void MarkCheckpoints(std::vector<DraftNote>& notes, float seconds);

} // namespace BasicController
