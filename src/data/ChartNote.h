#pragma once
#include "data/BlockRules.h"
#include "engine/base/Fields.h"

#include <string>
#include <string_view>
#include <vector>

/// What a note carries besides its block. The names are also the texts of the column `Item`.
enum class NoteType { Normal, Diamond, Star, CheckPoint, Bomb, Boss };

/// One note of a song's chart, times in seconds. A column without a member here is skipped.
struct ChartNote {
    int Line = 0; ///< across the road: 0 left, 256 middle, 512 right
    float StartTime = 0;
    float EndTime = 0; ///< equal to StartTime unless the note is held
    std::string Item{};
    int SoundEffects = 0; ///< 1: even a good landing sounds like a perfect one
    float Volume = 1;     ///< of its landing
    int IsHit = 0;
    std::string Gunbolt{}; ///< "side-count" of the traps beside a block: 0 left, 1 right, 2 both
    NoteType NodeType = NoteType::Normal;
    float discolor = 0; ///< speed of the colour change on a long block
    int Event = 0;
    int IsAccent = 0;
    FIELDS(Line, StartTime, EndTime, Item, SoundEffects, Volume, IsHit, Gunbolt, discolor, Event, IsAccent)

    BlockType Type() const { return BlockType(IsHit); }
    const BlockRules& Rules() const { return RulesOf(Type()); }
};

/// A chart as it can be played, and what was wrong with its text.
struct Chart {
    std::vector<ChartNote> notes;
    std::vector<std::string> complaints;
};

/// Reads a chart's table, times in milliseconds. A note with an unreadable cell is left out, and the log tells which;
/// notes that could stop a run become plain blocks, and none stands behind the end of its song.
Chart ReadChart(std::string_view text, std::string_view name = "chart", float songSeconds = 3600);
