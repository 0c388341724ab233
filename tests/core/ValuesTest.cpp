#include "core/Values.h"

#include "core/StoredList.h"
#include "engine/base/Log.h"
#include "support/OwnFolder.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

enum class Place { Home, Shop };

std::vector<std::pair<int, int>> writes;
int levelOfTable = 3;

inline Value<std::vector<int>> openSongs{{1, 7}};
inline Value<int> lap{1, [](int now, int before) { writes.emplace_back(now, before); }};
STORED(int, Coins, "Coins", 5, [](int now, int before) { writes.emplace_back(now, before); });
STORED(float, Speed, "Speed", 0);
STORED(bool, HasShop, "HasShop");
STORED(std::string, Speech, "Speech", "English");
STORED(Place, LastPlace, "LastPlace", Place::Shop);
STORED(Calendar::Moment, LastVisit, "LastVisit", Calendar::At(2000, 1, 1));
STORED(int, LevelOfTable, "LevelOfTable", [] { return levelOfTable; });
STORED_BY_ID(int, SkinProgress, "SkinProgress", -1);
STORED_BY_ID(int, Price, "Price", [](int id) { return id * 10; });

struct ValuesTest : testing::Test {
    OwnFolder folder;

    void SetUp() override { Start(); }
    void TearDown() override { Globals::Reset(); }

    void Start() {
        Globals::Reset();
        writes.clear();
        Store::Open(folder.path / "songroad.db");
    }
};

} // namespace

TEST_F(ValuesTest, OnlyStoredValuesSurviveARestart) {
    Coins += 2;
    Coins--;
    Speed = 1.5f;
    HasShop = true;
    Speech = "Français";
    LastPlace = Place::Home;
    EXPECT_EQ(Calendar::At(2000, 1, 1), LastVisit);
    LastVisit = Calendar::At(2026, 12, 31, 23, 59, 59);
    SkinProgress[4001] = 2;
    ++SkinProgress[4001];
    Price[7] += 1;
    openSongs->push_back(9);
    lap = 4;
    Start();
    EXPECT_EQ(6, Coins);
    EXPECT_EQ(1.5f, Speed);
    EXPECT_TRUE(HasShop);
    EXPECT_EQ("Français", Speech);
    EXPECT_EQ(Place::Home, LastPlace);
    EXPECT_EQ(Calendar::At(2026, 12, 31, 23, 59, 59), LastVisit);
    EXPECT_EQ(3, SkinProgress[4001]);
    EXPECT_EQ(-1, SkinProgress[400]);
    EXPECT_EQ(71, Price[7]);
    EXPECT_EQ((std::vector{1, 7}), *openSongs);
    EXPECT_EQ(1, lap);
    EXPECT_TRUE(writes.empty());
}

TEST_F(ValuesTest, AHookSeesEveryWrite) {
    lap = 2;
    Coins = 5;
    EXPECT_EQ((std::vector<std::pair<int, int>>{{2, 1}, {5, 5}}), writes);
}

TEST_F(ValuesTest, ADefaultFromATableAppliesUntilAValueIsSaved) {
    levelOfTable = 4;
    EXPECT_EQ(4, LevelOfTable);
    LevelOfTable = 9;
    levelOfTable = 5;
    EXPECT_EQ(9, LevelOfTable);
}

TEST_F(ValuesTest, DeletingEverythingRestoresDefaults) {
    Coins = 9;
    PrefsStore::DeleteAll();
    EXPECT_EQ(5, Coins);
}

TEST_F(ValuesTest, TwoValuesCannotShareAKey) { EXPECT_THROW(Stored<int>(UniqueKey("Coins")), std::logic_error); }

TEST_F(ValuesTest, KeysAreHashedAndValuesEncrypted) {
    EXPECT_EQ(7, PrefsStore::GetInt("a", 7));
    PrefsStore::SetInt("a", -12);
    EXPECT_EQ(-12, PrefsStore::GetInt("a", 7));
    const std::string* stored = Store::Find("0cc175b9c0f1b6a831c399e269772661");
    ASSERT_TRUE(stored);
    EXPECT_EQ(24u, stored->size());
    EXPECT_EQ(std::string::npos, stored->find("-12"));

    PrefsStore::SetString("a", "");
    EXPECT_EQ("", PrefsStore::GetString("a", "x"));
    PrefsStore::SetFloat("a", 0.123456789f);
    EXPECT_EQ(0.1234568f, PrefsStore::GetFloat("a", 1));
    EXPECT_EQ(0, PrefsStore::GetInt("a", 7));
    PrefsStore::DeleteKey("a");
    EXPECT_FALSE(PrefsStore::HasKey("a"));
}

TEST_F(ValuesTest, AListSurvivesARestart) {
    static StoredList list("AList");
    EXPECT_TRUE((*list).empty());
    list = {4001, -1, 0};
    Start();
    EXPECT_EQ((std::vector{4001, -1, 0}), *list);
}

TEST_F(ValuesTest, AnUnreadableValueIsMissingAndLoggedOnce) {
    int told = 0;
    Log::Listen([&](Log::Level, std::string_view) { told++; });
    for (const char* damaged : {"no Base64!", "YWJj", "AAAAAAAAAAAAAAAAAAAAAA=="}) {
        Coins = 9;
        Store::Set(PrefsStore::HashKey("Coins"), damaged);
        EXPECT_EQ(5, Coins) << damaged;
    }
    Log::Listen({});
    EXPECT_EQ(1, told);
}

TEST_F(ValuesTest, TheKeyFileIsPrivateAndStaysTheSame) {
    Coins = 9;
    Files::Path key = folder.path / "key";
    auto made = Files::Read(key);
    ASSERT_TRUE(made);
    EXPECT_EQ(std::filesystem::perms::owner_read | std::filesystem::perms::owner_write,
              std::filesystem::status(key).permissions());
    Start();
    EXPECT_EQ(9, Coins);
    EXPECT_EQ(made, Files::Read(key));
}
