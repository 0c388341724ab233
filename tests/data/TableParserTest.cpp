/*
 * Tests the way from table text to typed rows, and from there to tables that are searched by key.
 * Most tests supply their own text, let the parser or a small table class read it, and compare
 * both the values and the log. Together they fix what happens to bad cells, bad rows, missing
 * tables and newer tables that don't fit. The last ones cover the helpers for lists,
 * comma-separated grids and ordered dictionaries.
 */
#include "data/CsvReader.h"
#include "data/DataTableBase.h"
#include "data/IndexedDictionary.h"
#include "data/ReadTable.h"
#include "data/TableFault.h"
#include "engine/base/Log.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// The gap before 9 shows that a cell may hold the number of a value and not just its name or
// position.
enum class Kind { Calm, Rush, Late = 9 };

// The defaults differ from zero, so a cell that was left empty can be told from one that was read
// as 0.
struct Row {
    int Id = 7;
    float Speed = 1.5f;
    std::string Name = "nobody";
    Kind Type = Kind::Calm;
    FIELDS(Id, Speed, Name, Type)

    int Key() const { return Id; }
};

struct LooseTable final : DataTableBase<Row, LooseTable> {
    std::string TableName() const override { return "loose"; }
};

struct TableTest : testing::Test {
    std::vector<std::string> logged;

    void SetUp() override {
        Log::Listen([this](Log::Level, std::string_view line) { logged.emplace_back(line); });
    }
    void TearDown() override {
        Log::Listen({});
        Globals::Reset();
    }
};

/// Returns the row as text, or "nothing" if it is empty or a cell is invalid.
std::string Parsed(const std::string& line) {
    auto rows = TableParser::ParseRows<Row>("about\nId\tSpeed\tOther\tName\tType\n" + line, "test");
    if (!rows) return "nothing";
    auto& row = rows->front();
    return fmt::format("{} {} {} {}", row.Id, row.Speed, row.Name, int(row.Type));
}

} // namespace

// Empty or absent cells keep the field's default, while one invalid cell drops the whole row.
// "3.0" is accepted as an int because nothing is lost, but "2.5" isn't. 99999999999 doesn't fit
// into an int and is refused, not cut off.
TEST_F(TableTest, CellsAreConvertedOrTheirRowIsSkipped) {
    const std::pair<const char*, const char*> cases[] = {
        {"1\t2.5\tx\tAda\tRush", "1 2.5 Ada 1"},
        {"3.0\t1,000\t\t\"Ada\"\t9", "3 1000 Ada 9"},
        {" -4 \t\t\ta\\nb", "-4 1.5 a\nb 0"},
        {"\t\t\t\"\"\t", "7 1.5 \"\" 0"},
        {"5", "5 1.5 nobody 0"},
        {"2.5", "nothing"},
        {"  ", "nothing"},
        {"1\tfast", "nothing"},
        {"1\t2\t\t\tSlow", "nothing"},
        {"99999999999", "nothing"},
    };
    for (auto [line, expected] : cases) EXPECT_EQ(expected, Parsed(line)) << line;
    EXPECT_EQ("Table test, line 3: Type can't be \"Slow\"", logged[3]);
    // The invalid first row is skipped and the second one is still returned.
    EXPECT_EQ("8 1.5 nobody 0", Parsed("one\n8"));
}

TEST_F(TableTest, EmptyLinesAreIgnored) {
    // The text uses Windows line ends, so a line holding just a carriage return must count as
    // empty.
    EXPECT_EQ(1u, TableParser::ParseRows<Row>("about\r\n\r\nId\r\n\r\n1\r\n", "test")->size());
    EXPECT_FALSE(TableParser::ParseRows<Row>("about\n\nId\n\n", "test"));
    EXPECT_FALSE(TableParser::ParseRows<Row>("about\r\n\r\nId\r\n\r\none\r\n", "test"));
    EXPECT_EQ("Table test, line 5: Id can't be \"one\"", logged.back()) << "the log counts them";
}

// All three rows are counted, but the key 0 means "no key", so that row can't be found.
TEST_F(TableTest, ADuplicateKeyFindsTheLastRow) {
    TableParser::PreferTextsFrom([](std::string_view) { return "about\nId\tName\n1\ta\n0\tnone\n1\tb"; });
    auto& table = LooseTable::Instance();
    EXPECT_EQ(3, table.Count());
    EXPECT_EQ("b", table.Find(1)->Name);
    EXPECT_FALSE(table.Find(0));
}

TEST_F(TableTest, OldRowsStayValidAfterAReload) {
    TableParser::PreferTextsFrom(
        [](std::string_view name) { return name == "loose" ? "about\nId\tName\n1\tb" : "about\nId\tName\n2\tc"; });
    // The table loads at its first use, so the text source must be set before this line.
    auto& table = LooseTable::Instance();
    // This pointer must outlive the reload. The table therefore has to keep its old rows, even
    // though searches no longer find them.
    Row* shown = table.Find(1);
    table.Reload("others");
    EXPECT_FALSE(table.Contains(1));
    EXPECT_EQ("c", table.Find(2)->Name);
    EXPECT_EQ("b", shown->Name) << "screens may still show it";
}

TEST_F(TableTest, AMissingOrBrokenTableIsEmptyAndLogged) {
    EXPECT_EQ(0, LooseTable::Instance().Count());
    EXPECT_THAT(logged, ElementsAre("Table loose: missing"));

    logged.clear();
    TableParser::PreferTextsFrom([](std::string_view) { return "about\nId\none"; });
    LooseTable::Instance().Reload();
    EXPECT_EQ(0, LooseTable::Instance().Count());
    // The one row is invalid, so no row is left and the table counts as missing. Both causes are
    // logged, in this order.
    EXPECT_THAT(logged, ElementsAre("Table loose, line 3: Id can't be \"one\"", "Table loose: missing"));

    // The text source still returns the broken text for this name, so the rows can come only from
    // the game's own table.
    LooseTable::Instance().Reload("levels");
    EXPECT_GT(LooseTable::Instance().Count(), 0) << "after a broken update, the game's own table is used";
}

// The second argument is the game's own table, whose first column names the key. The newer table
// may order its columns differently, but the key's name must match in case too. One usable key is
// enough, and neither an empty cell nor 0 is one.
TEST_F(TableTest, ANewerTableNeedsRowsWithKeys) {
    const std::pair<const char*, const char*> cases[] = {
        {"about\nName\tId\na\t1", ""},
        {"about\nId\nx\n1", ""},
        {"", "it has no rows"},
        {"about\nId", "it has no rows"},
        {"about\nID\tName\n1\ta", "it has no column \"Id\""},
        {"about\nId,Name\n1,a", "it has no column \"Id\""},
        {"about\nName\tId\na\nb\t0\nc\t", "no row has a \"Id\""},
    };
    for (const auto& [newer, fault] : cases) EXPECT_EQ(fault, TableFault(newer, "about\nId\tName\n1\ta")) << newer;
    EXPECT_EQ("", TableFault("about\nId\tName\n", "about\nId\tName\n")) << "neither has a row yet";

    // "level" differs from "Level" in case, so the newer text is refused. Its single row would
    // give a count of 1, hence the check for more than 1.
    TableParser::PreferTextsFrom([](std::string_view) { return "about\nlevel\tExp\n1\t2"; });
    LooseTable::Instance().Reload("levels");
    EXPECT_GT(LooseTable::Instance().Count(), 1);
    EXPECT_THAT(logged, testing::Contains("Table levels: ignoring the newer one: it has no column \"Level\""));
    EXPECT_EQ("Table levels: unknown column \"CrownToExp\"", logged.back()) << "no field has this name";
}

TEST_F(TableTest, NewerTextsReplaceTheSameKeysAndAddNewOnes) {
    // Must be read before the newer text is supplied, to have something to compare with.
    const auto own = *TableParser::ParseTable("texts");
    // The columns are in another order and some are left out, so cells must be matched by column
    // name and key. Column 1 has to stay as it was.
    TableParser::PreferTextsFrom([](std::string_view) { return "about\nSpanish\tKey\nYa\tplay\nNuevo\tnever_seen"; });
    const auto texts = *TableParser::ParseTable("texts");
    EXPECT_EQ(own.Height() + 1, texts.Height());
    for (int row = 0; row < own.Height(); ++row) {
        EXPECT_EQ(own.At(1, row), texts.At(1, row));
        EXPECT_EQ(own.At(0, row) == "play" ? "Ya" : own.At(2, row), texts.At(2, row));
    }
    EXPECT_EQ("Nuevo", texts.At(2, own.Height()));
}

TEST_F(TableTest, ListsKeepTheirEmptyParts) {
    // An empty or unreadable part becomes 0, so the later parts keep their positions.
    EXPECT_THAT(ListCell::Ints("1||x|4"), ElementsAre(1, 0, 0, 4));
    EXPECT_THAT(ListCell::Texts("a||b"), ElementsAre("a", "", "b"));
}

TEST_F(TableTest, GridsCanHaveTabsCommasAndQuotes) {
    // With false, empty parts are dropped. With true they are kept, and a quoted part may hold
    // commas and doubled quotes.
    EXPECT_THAT(CsvReader::SplitLine("a,,b\tc", false), ElementsAre("a", "b", "c"));
    EXPECT_THAT(CsvReader::SplitLine(R"(a,,"b,""c""")", true), ElementsAre("a", "", "b,\"c\""));
    // The empty line stays as a row without cells. Asking for a cell beyond the end of a row gives
    // an empty text.
    auto grid = CsvReader::ReadGrid("a,b\r\n\nc", false);
    EXPECT_EQ(3, grid.Height());
    EXPECT_EQ("b", grid.At(1, 0));
    EXPECT_EQ("", grid.At(1, 2));
    CsvReader::LogGrid(grid);
    EXPECT_EQ("Grid:\na | b | \n\nc | \n", logged.back());
    EXPECT_THAT(*CsvReader::NoteColumn("Note,x\n4,1\n\n5"), ElementsAre(4, 0, 5));
    EXPECT_FALSE(CsvReader::NoteColumn("a,b,c\n1,2,x"));
}

TEST_F(TableTest, AnIndexedDictionaryKeepsItsOrder) {
    IndexedDictionary<int, std::string> songs;
    for (int id : {30, 10, 20}) songs.Add(id, std::to_string(id));
    // The failed Add must leave the first value in place, so the list below still shows "10" and
    // not "again".
    EXPECT_THROW(songs.Add(10, "again"), std::invalid_argument);
    EXPECT_THAT(songs.Values(), ElementsAre("30", "10", "20"));
    EXPECT_TRUE(songs.ContainsKey(10));
}
