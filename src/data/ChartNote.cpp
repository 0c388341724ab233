#include "data/ChartNote.h"

#include "data/ReadTable.h"
#include "data/TableParser.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

NoteType TypeOf(std::string_view item) {
    if (item == "Diamond") return NoteType::Diamond;
    if (item == "CheckPoint") return NoteType::CheckPoint;
    if (item == "Star") return NoteType::Star;
    return NoteType::Normal;
}

void Prepare(ChartNote& note) {
    note.Line = std::clamp(note.Line, 0, 512);
    note.StartTime /= 1000;
    note.EndTime = std::max(note.EndTime / 1000, note.StartTime);
    note.NodeType = TypeOf(note.Item);
}

/// A note with the name that its author may have given it. The log uses that name.
struct WrittenNote : ChartNote {
    std::string Condition;
    FIELDS_OF(ChartNote, Condition)

    std::string NameForLog() const { return Condition.empty() ? "the note" : fmt::format("\"{}\"", Condition); }
};

/// Removes notes that start after the end of the song, and shortens those that end after it. The ball would play them
/// in silence.
void RemoveNotesAfter(Chart& chart, float end) {
    if (std::erase_if(chart.notes, [end](const ChartNote& note) { return note.StartTime > end; }) > 0)
        chart.faults.push_back(fmt::format("notes after the end of the song at {} s", end));
    for (auto& note : chart.notes) note.EndTime = std::min(note.EndTime, end);
}

/// Replaces parts of incomplete rails with plain blocks, because they would hold the ball forever. A rail is a head,
/// then any number of bodies, then a tail.
void RepairRails(Chart& chart) {
    auto& notes = chart.notes;
    for (size_t i = 0; i < notes.size(); ++i) {
        if (!notes[i].Rules().isRail) continue;
        size_t end = i + 1;
        while (end < notes.size() && notes[end].Type() == BlockType::LongBody) ++end;
        if (notes[i].Type() == BlockType::LongHead && end < notes.size() && notes[end].Type() == BlockType::LongTail) {
            i = end;
            continue;
        }
        chart.faults.push_back(fmt::format("note {} is part of a rail without a head or tail", i + 1));
        notes[i].IsHit = int(BlockType::Default);
    }
}

void RepairSpirals(Chart& chart) {
    for (auto& note : chart.notes) {
        if (note.Type() != BlockType::Spiral || note.EndTime > note.StartTime) continue;
        chart.faults.push_back(fmt::format("the spiral at {} s has no length", note.StartTime));
        note.IsHit = int(BlockType::Default);
    }
}

/// Reports dark and great lanterns ("Bomb" and "Boss") as faults of the chart. Only the lantern range has them, and it
/// places them itself.
void ReportLanterns(Chart& chart) {
    for (const auto& note : chart.notes)
        if (note.Item == "Bomb" || note.Item == "Boss")
            chart.faults.push_back(
                fmt::format("the note at {} s carries a {}, which roads can't have", note.StartTime, note.Item));
}

} // namespace

Chart ReadChart(std::string_view text, std::string_view name, float songSeconds, int minStars) {
    Chart chart;
    const auto rows = TableParser::ParseRows<WrittenNote>(text, name);
    if (!rows) {
        chart.faults.push_back("no notes");
        return chart;
    }
    if (const size_t all = TableParser::Lines(text, name).size() - 2; rows->size() < all)
        chart.faults.push_back(fmt::format("{} of {} notes can't be read", all - rows->size(), all));
    chart.notes.assign(rows->begin(), rows->end());
    for (size_t i = 0; i < chart.notes.size(); ++i) {
        auto& note = chart.notes[i];
        Prepare(note);
        if (i > 0 && note.StartTime < chart.notes[i - 1].StartTime)
            chart.faults.push_back(fmt::format("{} at {} s is listed after the one at {} s", (*rows)[i].NameForLog(),
                                               note.StartTime, chart.notes[i - 1].StartTime));
    }
    RemoveNotesAfter(chart, songSeconds);
    RepairRails(chart);
    RepairSpirals(chart);
    ReportLanterns(chart);
    if (const auto stars = std::ranges::count(chart.notes, NoteType::Star, &ChartNote::NodeType); stars < minStars)
        chart.faults.push_back(fmt::format("{} of {} stars", stars, minStars));
    return chart;
}
