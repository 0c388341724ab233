/*
 * Compares the game's tables, charts, texts and asset files with each other and with the ids and
 * names that the code relies on. The tests go through the rows of each table and look up what they
 * refer to: a text, a file, a row elsewhere or the name of a shape. SetUp gathers the text keys
 * and starts recording the log, and TearDown fails the test if anything was logged. A test that
 * causes a log line on purpose must therefore clear the record before it ends. TearDown also
 * resets the globals, so that no test inherits the tables of another.
 */
#include "data/BuffTable.h"
#include "data/PercentTable.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/base/Letters.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/store/Files.h"
#include "level/Landing.h"
#include "support/Charts.h"
#include "world/shapes/Balls.h"
#include "world/shapes/Blocks.h"
#include "world/shapes/Ornaments.h"

#include <gmock/gmock.h>

#include <regex>
#include <set>

namespace {

/// Checks the tables and texts that ship with the game.
struct GameTables : testing::Test {
    std::vector<std::string> logged;

    void SetUp() override {
        // Listening starts before the first table is parsed, so that complaints about the texts
        // count as well.
        Log::Listen([this](Log::Level, std::string_view line) { logged.emplace_back(line); });
        // If the table can't be read, an empty grid takes its place and the lookups fail one by
        // one without a crash.
        texts = TableParser::ParseTable("texts").value_or(TableParser::Grid());
        for (auto& row : texts.rows) keys.insert(row.front());
    }
    void TearDown() override {
        // The listener uses this object and must be gone before it is destroyed. Whatever the
        // reset logs is no longer recorded.
        Log::Listen({});
        Globals::Reset();
        EXPECT_THAT(logged, testing::IsEmpty());
    }

    void HasText(const std::string& key) { EXPECT_TRUE(keys.contains(key)) << "no text " << key; }
    void HasAsset(const std::string& name) { EXPECT_TRUE(Files::Exists(Files::Assets(name))) << name << " is missing"; }

    TableParser::Grid texts;
    std::set<std::string> keys;
};

} // namespace

TEST_F(GameTables, EachRowHasItsOwnId) {
    for (auto& file : Files::List(Files::Assets("tables"), "*.txt")) {
        const std::string table = file.stem().string();
        if (table == "positions") continue; // has several rows for each window
        const auto grid = TableParser::ParseTable(table);
        std::set<std::string> ids;
        // The first cell of a row is its id, and insert reports false in "second" if it was
        // already there.
        for (auto& row : grid->rows)
            EXPECT_TRUE(ids.insert(row.front()).second) << table << ": " << row.front() << " appears twice";
    }
}

TEST_F(GameTables, SongsHaveValidRowsAndFiles) {
    std::set<int> places;
    std::set<std::string> names;
    for (auto* each : SongTable::Instance().ListedAndEventSongs()) {
        auto& song = *each;
        SCOPED_TRACE(song.Name);
        EXPECT_TRUE(places.insert(song.SortId).second) << "another song has the SortId " << song.SortId;
        EXPECT_TRUE(names.insert(song.Name).second) << "another song has this name";
        HasAsset("covers/" + song.Cover + ".png");
        HasAsset("songs/" + song.File + ".flac");
        HasAsset("charts/" + song.Note + "-hard.txt");
        const auto notes = ChartNamed(song.Note).notes;
        // The first note is used below, so an empty chart has to end the test here.
        ASSERT_FALSE(notes.empty());
        // Despite its name, FirstBPM holds the time of the first note in seconds.
        EXPECT_NEAR(notes.front().StartTime, song.FirstBPM, 0.01);
        // The reward is a fixed 300 plus the diamonds from each such block. One real landing tells
        // how many a block brings, so the tables are checked against the game's own rule: with 5
        // per landing, 4 blocks would need a Reward of 300 + 5 * 4 = 320.
        const auto withDiamonds = std::ranges::count(notes, BlockType::LongDiamonds, &ChartNote::Type);
        RunScore score;
        LandOn({.block = BlockType::LongDiamonds}, 0, {}, score);
        EXPECT_EQ(300 + score.diamonds * withDiamonds, song.Reward) << "the most that a complete run can bring";
        EXPECT_TRUE(GroupThemeTable::Instance().Find(song.Level));
        // The part from TryStart to TryEnd must be longer than 10.
        EXPECT_LT(song.TryStart + 10, song.TryEnd);
        EXPECT_LE(song.RandomSnowflakes(), 7);
        // A song unlocked by crowns needs two numbers in UnlockNum, any other exactly one.
        size_t numbers = song.UnlockType == SongUnlockType::Crowns ? 2 : 1;
        EXPECT_EQ(numbers, ListCell::Ints(song.UnlockNum).size());
        EXPECT_GT(song.UnlockNumber(0), 0);
    }
    for (int id : {1001, 1007}) EXPECT_TRUE(SongTable::Instance().Find(id)) << "named in the code: " << id;
    EXPECT_EQ(1001, SongTable::Instance().FindBySortId(1)->SongId) << "the tutorial plays it";
    HasAsset("covers/own.png");

    for (auto& lists : SongConfigTable::Instance().Rows()) {
        // Region names another table file, and each song in HotList must have a row of its own.
        HasAsset("tables/" + lists.Region + ".txt");
        for (int id : ListCell::Ints(lists.HotList)) EXPECT_TRUE(SongTable::Instance().Find(id)) << id;
    }
}

TEST_F(GameTables, BallsBuffsAndBlocksHaveValidRows) {
    for (auto& ball : WeaponTable::Instance().Rows()) {
        SCOPED_TRACE(ball.Id);
        HasText(ball.Name);
        HasText("info_" + ball.Info);
        EXPECT_THAT(Balls::Names(), testing::Contains(ball.Model()));
        // SkinRank must be one of these three letters; another one fails here.
        EXPECT_THAT(ball.SkinRank, testing::AnyOf("S", "A", "B"));
        if (ball.HasBuff()) {
            EXPECT_TRUE(BuffTable::Instance().Find(Numbers::Read<int>(ball.BuffList).value_or(0)));
            EXPECT_GT(ball.SpecialNum, 0);
        }
        // A ball can be lent exactly if its way of unlocking includes a trial. The duration must
        // agree in both directions: above 0 for these balls and not for others.
        bool isLent =
            ball.UnlockType == EquipUnlockKind::AdTrial || ball.UnlockType == EquipUnlockKind::DiamondsOrAdTrial;
        EXPECT_EQ(isLent, ball.TryDuration > 0);
        // This kind can be had in two ways and needs a number for each, the others need one.
        size_t numbers = ball.UnlockType == EquipUnlockKind::DiamondsOrAdTrial ? 2 : 1;
        EXPECT_EQ(numbers, ListCell::Ints(ball.UnlockNum).size());
        // The hint to try a ball only makes sense for one that can be lent; such a ball may still
        // go without the hint.
        EXPECT_TRUE(!ball.IsNeedShowTryTips || isLent);
    }
    for (int id : {4001, 4004, 4012, 4013}) EXPECT_TRUE(WeaponTable::Instance().Find(id)) << id;

    for (auto& buff : BuffTable::Instance().Rows()) {
        // Each level needs its own value and text, so a buff with MaxLevel 3 must have three of
        // both.
        EXPECT_EQ(size_t(buff.MaxLevel), buff.Values().size()) << buff.Id;
        EXPECT_EQ(size_t(buff.MaxLevel), buff.Texts().size()) << buff.Id;
        for (auto& key : buff.Texts()) HasText(key);
    }
    for (auto& block : BlockTable::Instance().Rows()) {
        HasText(block.Name);
        HasText(block.Name + "_info");
        // Unlike the Info of a ball, this isn't part of a text key but the name of a BlockSet.
        EXPECT_TRUE(Names::Find<BlockSet>(block.Info)) << block.Id << ": no block set is called " << block.Info;
    }
    for (int id : {5001, 5005}) EXPECT_TRUE(BlockTable::Instance().Find(id)) << id;
}

TEST_F(GameTables, TheShopSellsEveryBallAndOnlyExistingItems) {
    for (auto& ball : WeaponTable::Instance().Rows())
        EXPECT_TRUE(ShopTable::Instance().FindProduct(Numbers::Text(ball.Id))) << ball.Id;
    // Every ball was found above, so equal counts mean that the shop has no product beyond them.
    EXPECT_EQ(WeaponTable::Instance().Count(), ShopTable::Instance().Count());
    EXPECT_EQ(6u, ShopAdCounter::Instance().counts.size());
    for (auto& count : ShopAdCounter::Instance().counts) {
        EXPECT_TRUE(InPurchaseTable::Instance().Find(count.productId)) << count.productId;
    }
    // Gifts of type 3 must name an existing ball, and gifts of other types must not.
    for (auto& gift : XmasGiftTable::Instance().Rows())
        EXPECT_EQ(gift.Type == 3, WeaponTable::Instance().Contains(gift.WeaponId)) << gift.Id;
    for (auto& ornament : ShopSkinTable::Instance().Rows()) {
        HasText(ornament.Title);
        HasText(ornament.desc);
        // An ornament can consist of several shapes, whose names are separated by spaces; each of
        // them has to exist.
        for (const auto shape : TableParser::Split(ornament.prefabName, " ", false))
            EXPECT_THAT(Ornaments::Names(), testing::Contains(shape)) << ornament.id;
    }
    EXPECT_TRUE(ShopSkinTable::Instance().FindProduct(ShopSkinData::Default));
}

TEST_F(GameTables, HaveAllRowsThatTheCodeReads) {
    using Remote = RemoteDataTable;
    for (auto row : {Remote::SecondsBetweenInterstitials, Remote::SecondsBetweenVideos, Remote::StarTasks,
                     Remote::DaysToHideOffers})
        EXPECT_TRUE(Remote::Instance().Find(row)) << row;
    // The list ends at the first invalid number, so a typing error in the table would make it
    // shorter than three.
    EXPECT_EQ(3u, RemoteDataTable::Instance().starsPerTask.size());
    auto& levels = LevelExpTable::Instance();
    // Levels must be numbered from 1 to the number of rows without a gap. The loop stops at the
    // first missing one, since the next check needs its row.
    for (int level = 1; level <= levels.Count(); ++level) {
        ASSERT_TRUE(levels.Find(level)) << level;
        EXPECT_GT(levels.Find(level)->Exp, 0) << level;
    }
    for (auto& tip : TipTable::Instance().Rows()) HasText(tip.Tip);
    for (auto& task : TaskTable::Instance().Rows()) HasText(task.Info);
    EXPECT_FALSE(PercentTable::Instance().GetChannel("1.0").empty());
    PlayerAccount::Init();
    EXPECT_GT(PlayerAccount::diamonds, 0);
    logged.clear(); // drops the line that names the player's channel
}

TEST_F(GameTables, StarTasksEndAtTheFirstInvalidNumber) {
    // Every table now gets this text, whatever its name, so it has to be set before the test first
    // asks for RemoteDataTable.
    TableParser::PreferTextsFrom([](std::string_view) { return "about\nId\tStrValue\n10\t6|x|54"; });
    // In "6|x|54" the x ends the list, so the valid 54 behind it is dropped too.
    EXPECT_EQ(std::vector{6}, RemoteDataTable::Instance().starsPerTask);
    logged.clear(); // drops the line about the error
}

TEST_F(GameTables, TemplatesOnlyUseExistingTexts) {
    // Finds quoted names that begin with @ and consist of letters, digits and underscores.
    const std::regex named("\"@(\\w+)\"");
    for (auto& file : Files::List(Files::Assets("templates"), "*.json")) {
        SCOPED_TRACE(file.stem().string());
        const std::string text = Files::Read(file).value_or("");
        for (std::sregex_iterator each(text.begin(), text.end(), named), end; each != end; ++each)
            HasText(Letters::Lower((*each)[1].str()));
    }
}

TEST_F(GameTables, EveryTextIsTranslatedWithItsPlaceholders) {
    // Collects the character after each opening brace. As a set, it ignores order and repetition,
    // so a translation may move {0} behind {1} or use it twice.
    auto places = [](std::string_view text) {
        std::set<char> found;
        for (size_t at = 0; (at = text.find('{', at)) != std::string_view::npos; ++at) found.insert(text[at + 1]);
        return found;
    };
    // Without rows the loops below would check nothing and the test would pass.
    ASSERT_GT(texts.Height(), 2);
    // Column 0 holds the keys. Column 1 is the language that all are compared with, so for itself
    // only the check for empty texts matters.
    for (int language = 1; language < texts.Width(); ++language)
        for (int row = 0; row < texts.Height(); ++row) {
            auto text = texts.At(language, row);
            SCOPED_TRACE(std::string(texts.At(language, 0)) + ": " + std::string(texts.At(0, row)));
            EXPECT_FALSE(text.empty()) << "the translation is missing";
            EXPECT_EQ(places(texts.At(1, row)), places(text));
        }
}
