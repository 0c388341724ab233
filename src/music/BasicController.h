#pragma once
#include "data/ChartNote.h"
#include "music/Analysis.h"

#include <array>
#include <string>
#include <vector>

class RandomSource;

/// A note on its way into a chart, times in milliseconds. The other columns of a chart are the same for all of them.
struct DraftNote {
    int Line = 256; ///< across the road: 0 left, 256 middle, 512 right
    int StartTime = 0;
    std::string Item = {};
    std::string Action = {};
    BlockType IsHit = BlockType::Default;
    Onset onset = {}; ///< what the player hears there
};

/// Makes the road of a song out of what was heard in it.
namespace BasicController {

inline constexpr std::array lanes{0, 128, 256, 384, 512};
inline constexpr float shortest = 30;     ///< song that can become a level, in seconds
inline constexpr size_t fewestNotes = 21; ///< of a level: with fewer it has no stars

/// The whole chart, for a song of this many seconds that moves on at these changes.
std::vector<DraftNote> CreatePoint(const std::vector<Onset>& onsets, float seconds, RandomSource& random,
                                   const std::vector<float>& changes = {});

/// Its steps: a note for every onset that can be tapped, then other blocks than plain ones, then a block as wide as the
/// road where the song moves on and the world with it, then a way between them that a finger can follow and that
/// returns with its phrase, then the three stars.
std::vector<DraftNote> PickNotes(const std::vector<Onset>& onsets, float seconds, RandomSource& random);
void DecorateNotes(std::vector<DraftNote>& notes, RandomSource& random);
void BeginSections(std::vector<DraftNote>& notes, const std::vector<float>& changes);
void KeepInReach(std::vector<DraftNote>& notes);
void MarkCheckpoints(std::vector<DraftNote>& notes, float seconds);

} // namespace BasicController
