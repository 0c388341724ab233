/*
 * Tests how players earn, unlock, borrow and lose things, and how that state is saved. The fixture
 * serves short table texts from memory, fixes the clock at noon on 1 May 2030 and collects log
 * lines, so levels, prices and days have known values. Tests then change the shared tables, the
 * account or the clock and check what the data classes answer. Tables, switches and account are
 * global, so every test ends by resetting them and emptying the store. A test may replace a text
 * in the map at any time, but a table that is already loaded needs a reload to see it.
 */
#include "core/Daily.h"
#include "core/Messages.h"
#include "core/Switches.h"
#include "data/BuffTable.h"
#include "data/PercentTable.h"
#include "data/PlayerAccount.h"
#include "data/RecordData.h"
#include "data/RemoteDataTable.h"
#include "data/ShopTable.h"
#include "data/SongRecord.h"
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// Uses small tables instead of the game's own.
struct Progress : testing::Test {
    // Each text starts with a line break because SetUp puts the word "about" in front of it. That
    // makes "about" the first line and the column names the second. The transparent comparison
    // lets find() take a string_view without building a string.
    std::map<std::string, std::string, std::less<>> tables{
        {"levels", "\nLevel\tExp\tStarToExp\tCrownToExp\n1\t100\t10\t20\n2\t150\t10\t20\n3\t150\t10\t20"},
        {"songs", "\nSongId\tSortId\tLevel\tUnlockType\tUnlockNum\tNew\tTabType\tNote\n"
                  "11\t2\t1\t0\t4\t1\t\ta\n"
                  "12\t1\t1\t2\t1\t\t2\tb\n"
                  "13\t4\t2\t8\t1\t1\t\tc\n"
                  "14\t3\t2\t1\t500\t1\t1\td"},
        {"weapons", "\nId\tSkinRank\tUnlockType\tUnlockNum\tTryDuration\tQuestionMark\n"
                    "4001\tB\t0\n4002\tS\t1\t500\t\t1\n4012\tA\t7\t300|5\t30\n4013\tS\t8\t9\t\t1"},
    };
    // Tests compare this list as a whole, so an extra log line fails them as well as a missing
    // one.
    std::vector<std::string> logged;

    void SetUp() override {
        // The map is searched on each request, so texts that a test adds or replaces later are
        // served too. A name that isn't in the map gives nullopt, which means that this source has
        // no text for it.
        TableParser::PreferTextsFrom([this](std::string_view name) -> std::optional<std::string> {
            auto found = tables.find(name);
            return found == tables.end() ? std::nullopt : std::optional("about" + found->second);
        });
        Switches::Now().SongDataTable = false;
        // Noon leaves twelve hours until the date changes, so tests can stay within the day or
        // step into the next one.
        Calendar::Set(Calendar::At(2030, 5, 1, 12));
        Log::Listen([this](Log::Level, std::string_view line) { logged.emplace_back(line); });
    }
    // The listener holds a pointer to this fixture, so it is removed first. Nothing that the
    // following steps log can then reach a fixture that is about to be destroyed.
    void TearDown() override {
        Log::Listen({});
        Globals::Reset();
        Store::Clear();
    }
};

} // namespace

TEST_F(Progress, LockedSongsAndBallsCanComeFirst) {
    auto songs = SongTable::Instance().Listed();
    // Sorts the same vector in place on each call, so the second order starts from the result of
    // the first. The comparison must therefore decide the order by itself and not rely on the
    // order in the table.
    const auto sorted = [&](auto before) {
        std::ranges::sort(songs, before);
        std::vector<int> ids;
        for (auto* song : songs) ids.push_back(song->SongId);
        return ids;
    };
    // Songs 11 and 13 are locked and have SortId 2 and 4, so 11 comes before 13. Song 12 is open
    // and goes last, although its SortId of 1 is the lowest.
    EXPECT_THAT(sorted(&SongTable::LockedFirst), ElementsAre(11, 13, 12));
    EXPECT_THAT(sorted(&SongTable::UnlockedFirst), ElementsAre(12, 13, 11));

    std::vector<ShopProductData> balls;
    // The product "none" has no row in the weapon table, so the comparison must also cope with an
    // ID that finds no ball. It ends up last.
    for (const char* id : {"none", "4013", "4001", "4002"}) balls.push_back({.id = int(balls.size()), .productID = id});
    // Changes the row in the shared table, which the comparison looks at through the product ID.
    // The festival ball then comes before 4002, which has the same rank.
    WeaponTable::Instance().Find(4013)->UnlockType = EquipUnlockKind::Christmas;
    std::ranges::sort(balls, &ShopProductData::IsBefore);
    std::string order;
    for (auto& ball : balls) order += ball.productID + " ";
    EXPECT_EQ("4013 4002 4001 none ", order);
}

TEST_F(Progress, ItemsStayLockedUntilPlayersOrASwitchUnlockThem) {
    auto& song = *SongTable::Instance().Find(11);
    auto& always = *SongTable::Instance().Find(12);
    auto& ball = *WeaponTable::Instance().Find(4002);
    auto& first = *WeaponTable::Instance().Find(WeaponData::Default);
    BlockData block;
    block.Id = 4002; // same id as the ball, but locked separately
    block.UnlockType = EquipUnlockKind::Diamonds;
    ShopSkinData skin, plain;
    skin.id = 2;
    plain.productID = ShopSkinData::Default;
    // A negative ID marks a song of the player's own. Such a song is open without any saved
    // unlock.
    SongData own;
    own.SongId = -5;

    // Reads the four states afresh on each call, in the order song, ball, block, ornament. The
    // expectations below use the same order.
    auto open = [&] {
        return std::vector{song.IsUnlocked(), ball.IsUnlocked(), block.IsUnlocked(), skin.IsUnlocked()};
    };
    EXPECT_THAT(open(), ElementsAre(false, false, false, false));
    EXPECT_TRUE(always.IsUnlocked() && own.IsUnlocked() && first.IsUnlocked() && plain.IsUnlocked());
    EXPECT_TRUE(ball.IsHidden());

    // The song switch must leave the other three locked, and the item switch then opens those. A
    // ball that is opened this way also loses its question mark, and the search for a locked one
    // finds nothing.
    Switches::Now().hasUnlockAllSongs = true;
    EXPECT_THAT(open(), ElementsAre(true, false, false, false));
    Switches::Now().hasUnlockAllItems = true;
    EXPECT_THAT(open(), ElementsAre(true, true, true, true));
    EXPECT_FALSE(ball.IsHidden());
    EXPECT_FALSE(WeaponTable::Instance().FirstLocked("S"));

    // With both switches off, the block and the ornament are locked again, so a switch opens
    // things without saving an unlock. SetUnlocked is what lasts. Unlocking ball 4002 leaves block
    // 4002 locked, which shows that the kinds keep separate saves for equal IDs.
    Switches::Now().hasUnlockAllSongs = false;
    Switches::Now().hasUnlockAllItems = false;
    song.SetUnlocked();
    ball.SetUnlocked();
    EXPECT_THAT(open(), ElementsAre(true, true, false, false));
    block.SetUnlocked();
    skin.SetUnlocked();
    EXPECT_THAT(open(), ElementsAre(true, true, true, true));
}

TEST_F(Progress, ALoanEndsAfterThirtyMinutes) {
    auto& ball = *WeaponTable::Instance().Find(4012);
    EXPECT_FALSE(ball.IsOnLoan());
    // The row's TryDuration is 30 minutes, counted from this moment. The loan still runs after
    // 29:58 and is over at 29:59, so the last second no longer counts.
    ball.lentAt() = Daily::UniversalNow();
    Calendar::Set(Calendar::Now() + std::chrono::minutes(30) - std::chrono::seconds(2));
    EXPECT_TRUE(ball.IsOnLoan());
    Calendar::Set(Calendar::Now() + std::chrono::seconds(1));
    EXPECT_FALSE(ball.IsOnLoan());
    Calendar::Set(Calendar::At(2029, 5, 1));
    EXPECT_FALSE(ball.IsOnLoan()) << "setting the clock back doesn't extend a loan";
}

// UnlockNum is "300|5", so part 1 is 5 and part 2 doesn't exist. The largest int stands in for it,
// because a 0 would make an item with an incomplete row free.
TEST_F(Progress, AMissingPriceCountsAsTheHighestPossible) {
    const auto& ball = *WeaponTable::Instance().Find(4012);
    EXPECT_EQ(5, ball.UnlockNumber(1));
    EXPECT_EQ(2147483647, ball.UnlockNumber(2));
}

TEST_F(Progress, LockedBallsAreFoundByRankAndStarTask) {
    auto& balls = WeaponTable::Instance();
    EXPECT_EQ(4002, balls.FirstLocked("S")->Id);
    // The IDs in braces are left out of the search, so the next locked ball of the same rank is
    // found.
    EXPECT_EQ(4013, balls.FirstLocked("S", {4002})->Id);
    EXPECT_EQ(1u, balls.AllLocked("S", 1).size());
    // The player owns no other ball, so the search for the next one comes round to the ball it
    // started from.
    EXPECT_EQ(4001, balls.NextOwned(4001));

    // Takes the question mark off 4002, which leaves 4013 as the hidden ball. It isn't offered
    // until enough star tasks are done: none is found at first, but with two tasks done it is.
    balls.Find(4002)->SetHidden(false);
    EXPECT_FALSE(balls.NextHidden());
    PlayerAccount::starTasksDone = 2;
    EXPECT_EQ(4013, balls.NextHidden()->Id);
}

TEST_F(Progress, TheFirstBlockSetThatCostsDiamondsIsFound) {
    // In the first text, 5001 and 5002 have other unlock types, and 5003 comes before 5004, so
    // 5003 wins by row order. The second text has no row of type 1, so the result is null and is
    // compared as 0.
    for (const auto& [rows, id] : {std::pair("5001\t0\n5002\t8\n5003\t1\n5004\t1", 5003), {"5001\t0\n5002\t7", 0}}) {
        tables["blocks"] = std::string("\nId\tUnlockType\n") + rows;
        // The table is shared and keeps its rows from the first round, so it must read the new
        // text explicitly.
        BlockTable::Instance().Reload();
        const auto* found = BlockTable::Instance().FirstForDiamonds();
        EXPECT_EQ(id, found ? found->Id : 0) << rows;
    }
}

TEST_F(Progress, EnoughStarsRaiseThePlayerLevelByOne) {
    PlayerAccount::Init();
    int refreshed = 0;
    struct Bar final : Living {
    } bar;
    // The listener belongs to bar, which lives until the end of the test, as does the counter it
    // changes.
    Messages::UpdateResource.Add(bar, [&] { ++refreshed; });

    PlayerAccount::crownsSinceLevelUp = 1;
    // One crown is worth 20 and seven stars are worth 70, which makes 90 of the 100 that level 1
    // needs. Assigning the counter is enough. No further call is needed to bring the experience up
    // to date.
    PlayerAccount::starsSinceLevelUp = 7;
    EXPECT_EQ(90, PlayerAccount::experience);
    EXPECT_EQ(1, PlayerAccount::level);
    // Now 47 stars and one crown make 490. Level 1 takes 100 and leaves 390. That is more than the
    // 150 for level 2, yet the level rises by just one step per change. Both counters restart at
    // 0, so the rest has to be kept apart from them.
    PlayerAccount::starsSinceLevelUp += 40;
    EXPECT_EQ(2, PlayerAccount::level);
    EXPECT_EQ(0, PlayerAccount::starsSinceLevelUp);
    EXPECT_EQ(0, PlayerAccount::crownsSinceLevelUp);
    EXPECT_EQ(390, PlayerAccount::experience) << "the rest counts towards the next level";
    EXPECT_EQ(150, PlayerAccount::experienceNeeded);
    EXPECT_TRUE(PlayerAccount::hasNewLevel);
    // The three assignments above send a single message, so the resource display is refreshed for
    // the new level and not for every star.
    EXPECT_EQ(1, refreshed);
}

// Level 3 is the last row. Its 150 are exceeded by 40 stars worth 400, but without a next row the
// level stays and the counters are not cleared.
TEST_F(Progress, StarsKeepCountingAtTheHighestPlayerLevel) {
    PlayerAccount::level = 3;
    PlayerAccount::Init();
    PlayerAccount::starsSinceLevelUp = 40;
    EXPECT_EQ(3, PlayerAccount::level);
    EXPECT_EQ(40, PlayerAccount::starsSinceLevelUp);
    EXPECT_EQ(400, PlayerAccount::experience);
}

// The table ends at level 3. A save with level 50 is logged once and keeps its level. Stars then
// give no experience, since there is no row that says what they are worth.
TEST_F(Progress, ASaveWithAnUnknownLevelStillWorks) {
    PlayerAccount::level = 50;
    PlayerAccount::Init();
    EXPECT_THAT(logged, ElementsAre(HasSubstr("no row for this player's level 50")));
    PlayerAccount::starsSinceLevelUp += 3;
    EXPECT_EQ(50, PlayerAccount::level);
    EXPECT_EQ(0, PlayerAccount::experience);
}

// Without the table the account falls back to built-in values. Slot 0 still gets an ornament,
// while slot 1 stays at 0.
TEST_F(Progress, PlayersCanStartWithoutAnAccountTable) {
    AccountTable::Instance().Reload("no such table");
    PlayerAccount::Init();
    EXPECT_THAT(logged, ElementsAre("Table no such table: missing"));
    EXPECT_EQ(1, PlayerAccount::level);
    EXPECT_EQ("Player", *PlayerAccount::name);
    EXPECT_EQ(8956, PlayerAccount::ornamentIn[0]);
    EXPECT_EQ(0, PlayerAccount::ornamentIn[1]);
}

TEST_F(Progress, ADamagedValueAffectsNoOthers) {
    PlayerAccount::diamonds = 70;
    PlayerAccount::level = 2;
    // Writes text over the stored number, under the hashed key that the account itself uses. Init
    // must replace this one value with its default of 1 and still read the diamonds.
    Store::Set(PrefsStore::HashKey("Level"), std::string_view("not ours"));
    PlayerAccount::Init();
    EXPECT_THAT(logged, ElementsAre(HasSubstr("can't be read")));
    EXPECT_EQ(1, PlayerAccount::level);
    EXPECT_EQ(70, PlayerAccount::diamonds);
}

TEST_F(Progress, TheBonusCountRestartsEveryDay) {
    PlayerAccount::Init();
    PlayerAccount::bonusesToday = 4;
    // A second Init on the same day acts like a restart and must keep the count. The later date is
    // midnight, twelve hours on, so the change of date matters and not a full day passing.
    PlayerAccount::Init();
    EXPECT_EQ(4, PlayerAccount::bonusesToday);
    Calendar::Set(Calendar::At(2030, 5, 2));
    PlayerAccount::Init();
    EXPECT_EQ(0, PlayerAccount::bonusesToday);
}

TEST_F(Progress, SongsAreFoundByGroupTabNameOrState) {
    auto& songs = SongTable::Instance();
    auto ids = [](const SongList& list) {
        std::vector<int> found;
        for (auto* song : list) found.push_back(song->SongId);
        return found;
    };
    EXPECT_THAT(ids(songs.Listed()), ElementsAre(11, 12, 13));
    // Songs 11 and 12 share level 1 and are ordered by SortId within the group, while Listed()
    // keeps the order of the rows.
    EXPECT_THAT(ids(songs.Groups().at(1)), ElementsAre(12, 11));
    EXPECT_THAT(ids(songs.OfTab(SongTab::Festival)), ElementsAre(12));
    EXPECT_THAT(ids(songs.UnlockedUnplayed(5)), ElementsAre(12));
    EXPECT_EQ(13, songs.NextForVideo()->SongId);
    // Song 11 is also locked, but a higher player level would open it, so the search passes over
    // it to 13.
    EXPECT_EQ(13, songs.FirstNeedingMoreThanLevel()->SongId);
    songs.Find(11)->Name = "Lamps";
    EXPECT_EQ(11, songs.FindByName("Lamps")->SongId);
    EXPECT_EQ(1, songs.CountUnlocked());
    PlayerAccount::level = 4;
    EXPECT_EQ(2, songs.CountUnlocked()) << "the player's level opens another song";

    // Returns the listed songs marked as new and moves the first one to the end for the next call.
    // Song 14 is marked too but isn't listed. Once 13 is unlocked, it leaves the rotation.
    EXPECT_THAT(ids(songs.RotateNewSongs()), ElementsAre(11, 13));
    EXPECT_THAT(ids(songs.RotateNewSongs()), ElementsAre(13, 11));
    songs.Find(13)->SetUnlocked();
    EXPECT_THAT(ids(songs.RotateNewSongs()), ElementsAre(11));

    RecordOf(*songs.Find(11)).isFavourite = true;
    EXPECT_THAT(ids(songs.OfTab(SongTab::Favourites)), ElementsAre(11));
    EXPECT_TRUE(songs.Find(12)->hasDot) << "the song is open and was never played";
    EXPECT_FALSE(songs.FindListed(14)) << "the song is in no list";
    EXPECT_TRUE(songs.FindAny(13));
}

TEST_F(Progress, CountryAndLanguageChooseTheSongs) {
    // A country in the first field wins over the second, as "br" does over "FR". The second counts
    // when the first is empty. With "DE" in the first field, "FR" is ignored and the language
    // decides. A city after the country can matter: "CA" with French gives the French songs, but
    // "CA Halifax" doesn't.
    const std::pair<SongRegion, const char*> cases[] = {
        {{"", "", "German"}, "songs-default"},        {{"", "", "Japanese"}, "songs-east-asian"},
        {{"br", "FR", "German"}, "songs-portuguese"}, {{"", "FR", "German"}, "songs-french"},
        {{"DE", "FR", "Thai"}, "songs-thai"},         {{"", "gb ", "English"}, "songs"},
        {{"", "CA", "French"}, "songs-french"},       {{"", "CA Halifax", "French"}, "songs"},
    };
    for (auto& [region, table] : cases) EXPECT_EQ(table, SongTable::TableNameFor(region));
    // A chosen table replaces the one that country and language would give.
    SongTable::hasChosenTable = true;
    SongTable::chosenTable = "songs-test";
    EXPECT_EQ("songs-test", SongTable::Instance().TableName());
}

TEST_F(Progress, APlayersOwnSongIsFoundByItsChart) {
    DIYSongRecord record;
    record.songName = "Für Elise";
    record.songId = DIYSongRecord::IdOf(record.songName);
    record.audioPath = "/music/Für Elise.mp3";
    record.noteName = record.songName;
    record.Save();
    // The folder and the extension are dropped, and the rest is matched with the record's
    // noteName. The second call passes a bare file name and must return the same object, not a new
    // copy.
    auto* song = SongTable::Instance().LoadOwnSong("/saves/own/Für Elise.txt");
    EXPECT_LT(song->SongId, 0);
    EXPECT_EQ("/music/Für Elise.mp3", song->File);
    EXPECT_EQ(song, SongTable::Instance().LoadOwnSong("Für Elise.txt")) << "screens may still refer to it";
}

TEST_F(Progress, SeveralVideosCanPayForAProduct) {
    auto& videos = ShopAdCounter::Instance();
    EXPECT_FALSE(videos.CountVideo("diamonds-medium"));
    EXPECT_EQ("1/2", videos.Progress("diamonds-medium"));
    // A second counter stands for the game after a restart. It must load the one video already
    // counted, so that its first video is the second of two. Paying out sets the count back to 0.
    ShopAdCounter next;
    next.Load();
    EXPECT_TRUE(next.CountVideo("diamonds-medium"));
    EXPECT_EQ("0/2", next.Progress("diamonds-medium"));
    EXPECT_TRUE(next.CountVideo("coins-small"));
    EXPECT_EQ("1", next.Progress("coins-small")) << "this product takes only one video";
    EXPECT_FALSE(next.CountVideo("unknown"));

    // saved by a version with other products
    for (const char* saved : {"[]", R"([{"productId":"diamonds-medium","playerAdTimes":7,"NeedAdTimes":9}])"}) {
        // With "[]" the count starts at 0, so one video isn't enough. The other text has 7 videos
        // saved, and the next one pays although the saved need is 9, so the need comes from the
        // current product. The product that neither text mentions must work as well.
        PrefsStore::SetString("ShopAdCounts", saved);
        next.Load();
        EXPECT_EQ(std::string_view(saved) != "[]", next.CountVideo("diamonds-medium")) << saved;
        EXPECT_TRUE(next.CountVideo("coins-small")) << saved;
    }
}

TEST_F(Progress, ABuffStopsAtItsHighestLevel) {
    BuffData buff;
    buff.MaxLevel = 3;
    buff.LevelValue = "10,15,20";
    // Levels count from 1, so a new buff has the value 10 and the first raise gives 15. The third
    // raise finds level 3 reached and changes nothing.
    for (const int value : {15, 20, 20}) {
        buff.RaiseLevel();
        EXPECT_EQ(value, buff.ValueAt(buff.level()));
    }
    EXPECT_TRUE(buff.IsAtMaxLevel());
    EXPECT_EQ(3, buff.level());
}

TEST_F(Progress, PlayersKeepTheirChannelUntilTheTableChanges) {
    // Shares of 1 and 0 make the random choice predictable: a new player must get "a", and a
    // player who is drawn again by PercentOldUser must get "b".
    tables["channels"] = "\nId\tName\tPercent\tPercentOldUser\n1\ta\t1\t0\n2\tb\t0\t1";
    auto channel = [](const char* version) {
        PercentTable table; // a new table, as after a restart
        table.Reload();
        return table.GetChannel(version);
    };
    EXPECT_EQ("a", channel("1.0"));
    EXPECT_EQ("a", channel("1.0"));
    tables["channels"] = "\nId\tName\tPercent\tPercentOldUser\n1\ta\t0.5\t0\n2\tb\t0.5\t1";
    EXPECT_EQ("b", channel("1.0")) << "all players leave the old channel";
    // PercentOldUser is 0 in both rows, so it offers no channel to draw. The result "a" has to
    // come from the Percent column.
    tables["channels"] = "\nId\tName\tPercent\tPercentOldUser\n1\ta\t1\t0\n2\tb\t0\t0";
    EXPECT_EQ("a", channel("1.1")) << "chosen at random, as for a new player";
    PercentTable table;
    table.Reload();
    // Rows count from 1 here. Row 2 is "b", while 0 and 3 lie just outside the table and must not
    // replace it.
    for (int row : {2, 0, 3}) table.SetChannel(row);
    EXPECT_EQ("b", channel("1.1")) << "invalid rows change nothing";
}

TEST_F(Progress, RecordsAreKeptPerItemAndDay) {
    // The last argument is the item, and the value comes before it. Reading without an item uses a
    // separate record, which is still 0.
    RecordData::SetInt("shown", 3, 5);
    EXPECT_EQ(3, RecordData::GetInt("shown", 5));
    EXPECT_EQ(0, RecordData::GetInt("shown"));
    RecordData::SetFloat("share", 0.5f, 5);
    EXPECT_EQ(0.5f, RecordData::GetFloat("share", 5));
    RecordData::SetTodaysInt("seen", 2);
    EXPECT_EQ(2, RecordData::GetTodaysInt("seen"));
    Calendar::Set(Calendar::At(2030, 5, 2));
    EXPECT_EQ(0, RecordData::GetTodaysInt("seen"));
}

TEST_F(Progress, AdRevenueReachesEachTierOnce) {
    const double thresholds[] = {0.305, 0.193, 0.136, 0.1, 0.073};
    std::vector<int> reached;
    // One call reports one tier, starting from the smallest threshold. 0.05 is below 0.073 and
    // gives 0, and 0.08 gives 50. 0.2 passes several thresholds at once but gives 40, the next
    // tier, and 0.35 gives 30. A tier that was reported isn't reported again.
    for (double sum : {0.05, 0.08, 0.2, 0.35}) reached.push_back(RecordData::SetRevenueToday(sum, thresholds));
    EXPECT_THAT(reached, ElementsAre(0, 50, 40, 30));
}

TEST_F(Progress, SavedRevenueCanHaveADecimalComma) {
    // A device that writes decimals with a comma may have saved this text. Reading it must not
    // stop at the comma, which would lose the 0.25.
    RecordData::SetText("sum", "0,25");
    EXPECT_EQ(0.25, RecordData::GetRevenue("sum"));
}
