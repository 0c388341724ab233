/*
 * Checks how ReadChart turns tab-separated text into notes and what it does with faulty charts. A
 * fault doesn't stop the reading: the chart keeps the notes that can be used and lists its faults,
 * while details may go to the log. The tests therefore compare both the messages and the notes
 * that remain.
 */
#include "data/ChartNote.h"

#include "engine/base/Log.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Reduces a chart to one number per note, which shows at once how many notes were kept and which
// blocks they got.
std::vector<int> Blocks(const Chart& chart) {
    std::vector<int> blocks;
    for (const auto& note : chart.notes) blocks.push_back(note.IsHit);
    return blocks;
}

} // namespace

TEST(Chart, ReadsNotesAndSkipsUnknownColumns) {
    // The first line is a title, empty lines are skipped, and the header tells which column is
    // which. Rows may end early or have extra empty cells.
    const auto chart = ReadChart("a song\r\n\r\n"
                                 "Line\tStartTime\tEndTime\tColour\tItem\tIsHit\tGunbolt\n"
                                 "100\t1500\t0\tred\tStar\t7.0\t\"1-2\"\n"
                                 "200\t2000\t2500\t\tStar\n"
                                 "300\t3000\t-1\t\tStar\t16\t\t\t\n"
                                 "300\t4000\t3500\n");
    EXPECT_THAT(chart.faults, IsEmpty());
    // The cell "7.0" is read as the whole number 7, and a missing one gives 0.
    ASSERT_THAT(Blocks(chart), ElementsAre(7, 0, 16, 0));
    EXPECT_EQ("1-2", chart.notes[0].Gunbolt);
    // Times are given in milliseconds and kept in seconds. An end of 0 becomes the start, here
    // 1500 / 1000 = 1.5.
    EXPECT_EQ(1.5f, chart.notes[0].EndTime);
    EXPECT_EQ(2.5f, chart.notes[1].EndTime);
    EXPECT_EQ(NoteType::Star, chart.notes[2].NodeType);
    EXPECT_EQ(4, chart.notes[3].EndTime) << "a note can't end before it starts";
}

TEST(Chart, ReportsFaultsAndStaysPlayable) {
    const std::string start = "a song\nStartTime\tIsHit\tItem\n";
    // A chart with a single star is faulty too, so these three are added where another fault is to
    // be tested.
    const std::string stars = "8000\t0\tStar\n8500\t0\tStar\n9000\t0\tStar\n";
    // A row with an unreadable number is dropped, so only the three stars remain. A note whose
    // block or item doesn't fit stays, but its block becomes 0: a 9 without its end at 11 turns
    // into 0 like the notes around it. A note at 90000000 ms, far behind the others, is dropped.
    const struct {
        std::string text, fault;
        std::vector<int> blocks;
    } cases[]{
        {"", "no notes", {}},
        {start, "no notes", {}},
        {start + "1000\t7.5\n" + stars, "IsHit", {0, 0, 0}},
        {start + "1e999\t0\n" + stars, "StartTime", {0, 0, 0}},
        {start + "nan\t0\n" + stars, "StartTime", {0, 0, 0}},
        {start + "9000\t0\n" + stars, "listed after", {0, 0, 0, 0}},
        {"a song\nStartTime\tCondition\n9000\n8000\tlast chorus\n", "\"last chorus\" at 8 s is listed after", {0, 0}},
        {start + "1000\t10\n" + stars, "rail", {0, 0, 0, 0}},
        {start + "1000\t9\n1500\t10\n" + stars, "rail", {0, 0, 0, 0, 0}},
        {start + "1000\t9\n1500\t0\n2000\t11\n" + stars, "rail", {0, 0, 0, 0, 0, 0}},
        {start + "1000\t2\n" + stars, "spiral", {0, 0, 0, 0}},
        {start + "1000\t0\tBomb\n" + stars, "Bomb", {0, 0, 0, 0}},
        {start + "1000\t0\tStar\n", "stars", {0}},
        {start + stars + "90000000\t0\n", "end of the song", {0, 0, 0}},
    };
    for (const auto& c : cases) {
        std::string logged;
        Log::Listen([&](Log::Level, std::string_view line) { logged += line; });
        const auto chart = ReadChart(c.text);
        // Removed before the check, because the listener refers to a text that ends with this
        // round.
        Log::Listen({});
        ASSERT_THAT(chart.faults, testing::Not(IsEmpty())) << c.text;
        // The expected words may be in the log or in the first fault, so both are searched
        // together.
        EXPECT_THAT(logged + chart.faults[0], HasSubstr(c.fault)) << c.text;
        EXPECT_EQ(c.blocks, Blocks(chart)) << c.text;
    }
}
