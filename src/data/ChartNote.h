#pragma once
#include "data/BlockRules.h"
#include "engine/base/Fields.h"

#include <string>
#include <string_view>
#include <vector>

/// What a note carries besides its block. Charts hold these names in the column `Item`.
enum class NoteType { Normal, Diamond, Star, CheckPoint, Bomb, Boss };

/// One note of a chart. Times are in seconds. Columns without a member here are skipped.
struct ChartNote {
    /// Position across the road: 0 left, 256 middle, 512 right. Hard charts are mirrored: 500 left, 0 right.
    int Line = 0;
    float StartTime = 0;
    float EndTime = 0; ///< equal to StartTime unless the note is held
    std::string Item{};
    int SoundEffects = 0;  ///< 1: even a good landing sounds like a perfect one
    float Volume = 1;      ///< how loud the landing sounds, 0 to 1
    int IsHit = 0;         ///< number of a `BlockType`
    std::string Gunbolt{}; ///< traps next to the block, as "side-count"; side 0: left, 1: right, 2: both
    NoteType NodeType = NoteType::Normal;
    float discolor = 0; ///< how fast a long block changes the colours; 0 or 1: normal speed
    int Event = 0;      ///< 1: the landing makes it rain, in most worlds
    int IsAccent = 0;   ///< 1: the scenery pulses with the landing
    FIELDS(Line, StartTime, EndTime, Item, SoundEffects, Volume, IsHit, Gunbolt, discolor, Event, IsAccent)

    BlockType Type() const { return BlockType(IsHit); }
    const BlockRules& Rules() const { return RulesOf(Type()); }
};

/// A playable chart, and the faults that were found in its text.
struct Chart {
    std::vector<ChartNote> notes;
    std::vector<std::string> faults;
};

/// Reads a chart with times in milliseconds. Leaves out notes with an unreadable cell and notes after the end of the
/// song. Notes that could stop a run become plain blocks. Fewer stars than `minStars` are a fault.
Chart ReadChart(std::string_view text, std::string_view name = "chart", float songSeconds = 3600, int minStars = 3);
