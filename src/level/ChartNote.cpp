/*
 * Turns the tab-separated text of a chart into notes. The second non-empty line names the columns
 * and each later one is a note, whose cells are read into the members that the names are bound to.
 * Times are then converted, and once all notes are there, broken rails and spirals become ordinary
 * blocks. A cell that can't be read empties the whole chart; other problems only add a complaint
 * and leave the notes playable.
 */
#include "level/ChartNote.h"

#include "engine/base/Numbers.h"

#include <fmt/format.h>

#include <array>
#include <cmath>
#include <limits>
#include <variant>

namespace {

using Field = std::variant<int ChartNote::*, float ChartNote::*, std::string ChartNote::*>;

struct Column {
    std::string_view name;
    Field field;
};

const std::array columns{
    Column{"NoteId", &ChartNote::NoteId},       Column{"Line", &ChartNote::Line},
    Column{"StartTime", &ChartNote::StartTime}, Column{"EndTime", &ChartNote::EndTime},
    Column{"Item", &ChartNote::Item},           Column{"Condition", &ChartNote::Condition},
    Column{"Action", &ChartNote::Action},       Column{"SoundEffects", &ChartNote::SoundEffects},
    Column{"Volume", &ChartNote::Volume},       Column{"IsHit", &ChartNote::IsHit},
    Column{"Gunbolt", &ChartNote::Gunbolt},     Column{"bossTargetNum", &ChartNote::bossTargetNum},
    Column{"discolor", &ChartNote::discolor},   Column{"Event", &ChartNote::Event},
    Column{"Skin", &ChartNote::Skin},           Column{"IsAccent", &ChartNote::IsAccent},
};

// The parts are views into text, which must outlive them. With keepEmpty, two tabs in a row give
// an empty part, so later cells stay under their columns.
std::vector<std::string_view> Split(std::string_view text, std::string_view separators, bool keepEmpty) {
    std::vector<std::string_view> parts;
    // Running up to and including text.size() yields the empty part behind a trailing separator.
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find_first_of(separators, start), text.size());
        if (keepEmpty || end > start) parts.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

/// Whole numbers may be written with a point.
bool Read(std::string_view cell, int& value) {
    const auto number = Numbers::Read<double>(cell);
    // Checked before the conversion, because converting a double that doesn't fit into an int is
    // undefined.
    if (!number || std::abs(*number) > std::numeric_limits<int>::max()) return false;
    value = int(std::round(*number));
    // Accepts 3.0 as 3 but refuses 2.5, which rounds to 3 and is off by 0.5. The tolerance grows
    // with the number.
    return std::abs(*number - value) <= 1e-6 * std::abs(*number);
}

bool Read(std::string_view cell, float& value) {
    const auto number = Numbers::Read<float>(cell);
    value = number.value_or(0);
    return number.has_value();
}

bool Read(std::string_view cell, std::string& value) {
    if (cell.size() > 2 && cell.front() == '"' && cell.back() == '"') cell = cell.substr(1, cell.size() - 2);
    value = cell;
    return true;
}

NoteType TypeOf(std::string_view item) {
    if (item == "Diamond") return NoteType::Diamond;
    if (item == "CheckPoint") return NoteType::CheckPoint;
    if (item == "Star") return NoteType::Star;
    return NoteType::Normal;
}

// Must run exactly once for each note, since it divides in place. A start of 1500 without an end
// becomes 1.5 for both times.
void TakeTimes(ChartNote& note) {
    note.StartTime /= 1000;
    note.EndTime = note.EndTime > 0 ? note.EndTime / 1000 : note.StartTime;
    note.NodeType = TypeOf(note.Item);
}

// Relies on the order of BlockType: whatever lies from LongHead to LongTail counts as part of a
// rail.
bool IsRail(const ChartNote& note) { return note.Type() >= BlockType::LongHead && note.Type() <= BlockType::LongTail; }

/// A rail is a head, its bodies and a tail, one after the other. What is left of a broken one would hold the ball for
/// ever.
void MendRails(Chart& chart) {
    auto& notes = chart.notes;
    for (size_t i = 0; i < notes.size(); ++i) {
        if (!IsRail(notes[i])) continue;
        size_t end = i + 1;
        while (end < notes.size() && notes[end].Type() == BlockType::LongBody) ++end;
        if (notes[i].Type() == BlockType::LongHead && end < notes.size() && notes[end].Type() == BlockType::LongTail) {
            // Continues behind the tail, so the parts of a whole rail aren't looked at again one
            // by one.
            i = end;
            continue;
        }
        chart.complaints.push_back(fmt::format("note {} is part of a rail without head or tail", i + 1));
        // Only this note is changed; the loop reaches the other leftovers by itself. Of head,
        // head, body, tail just the first head becomes an ordinary block.
        notes[i].IsHit = int(BlockType::Default);
    }
}

void MendSpirals(Chart& chart) {
    for (auto& note : chart.notes) {
        // Needs the times from TakeTimes: a spiral without an end has got its start as the end,
        // and so fails this test.
        if (note.Type() != BlockType::Spiral || note.EndTime > note.StartTime) continue;
        chart.complaints.push_back(fmt::format("the spiral at {} s has no length", note.StartTime));
        note.IsHit = int(BlockType::Default);
    }
}

} // namespace

Chart ReadChart(std::string_view text) {
    Chart chart;
    const auto lines = Split(text, "\r\n", false);
    if (lines.size() < 3) {
        chart.complaints.push_back("no notes");
        return chart;
    }

    std::vector<const Column*> bound;
    for (const auto name : Split(lines[1], "\t", false)) {
        const auto column = std::ranges::find(columns, name, &Column::name);
        // Columns with unknown names stay in the list as null, so that the index of a cell still
        // matches its column.
        bound.push_back(column == columns.end() ? nullptr : &*column);
    }

    chart.notes.reserve(lines.size() - 2);
    for (size_t line = 2; line < lines.size(); ++line) {
        const auto cells = Split(lines[line], "\t", true);
        ChartNote note;
        for (size_t i = 0; i < std::min(cells.size(), bound.size()); ++i) {
            // An empty cell leaves the member at its default.
            if (!bound[i] || cells[i].empty()) continue;
            if (std::visit([&](auto field) { return Read(cells[i], note.*field); }, bound[i]->field)) continue;
            chart.notes.clear();
            chart.complaints.push_back(fmt::format("line {}: {} cannot be \"{}\"", line + 1, bound[i]->name, cells[i]));
            return chart;
        }
        TakeTimes(note);
        // Notes out of order are reported but neither moved nor dropped; equal times are fine.
        // Both times are in seconds by now.
        if (!chart.notes.empty() && note.StartTime < chart.notes.back().StartTime)
            chart.complaints.push_back(fmt::format("the note at {} s stands behind the one at {} s", note.StartTime,
                                                   chart.notes.back().StartTime));
        chart.notes.push_back(std::move(note));
    }

    MendRails(chart);
    MendSpirals(chart);
    if (const auto stars = std::ranges::count(chart.notes, NoteType::Star, &ChartNote::NodeType); stars < 3)
        chart.complaints.push_back(fmt::format("{} of 3 stars", stars));
    return chart;
}
