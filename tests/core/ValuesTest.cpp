/*
 * Checks variables that remember their value, from the macros that declare them down to the
 * encrypted entries in the store. A plain Value lives in memory, while the STORED kinds belong to
 * a key and take a default, a function that computes it, or a hook that runs on writing. Start
 * drops the state in memory and opens the same folder again, which is how a test restarts the
 * game. PrefsStore and Store give access to the same entries below the variables.
 */
#include "core/Values.h"

#include "core/StoredList.h"
#include "engine/base/Log.h"
#include "support/OwnFolder.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

enum class Place { Home, Shop };

// The hooks of lap and coins add pairs of the new and the former value here, so it is declared
// before them.
std::vector<std::pair<int, int>> writes;
// Start doesn't reset this, so a test that reads level sets it first.
int defaultLevel = 3;

inline Value<std::vector<int>> openSongs{{1, 7}};
inline Value<int> lap{1, [](int now, int before) { writes.emplace_back(now, before); }};
STORED(int, coins, "Coins", 5, [](int now, int before) { writes.emplace_back(now, before); });
// The hook corrects the value by writing it again: 9 becomes 5, and the nested call ends there
// because 5 isn't above the limit.
STORED(int, lives, "Lives", 3, [](int now, int) {
    if (now > 5) lives = 5;
});
STORED(float, speed, "Speed", 0);
STORED(bool, hasShop, "HasShop");
STORED(std::string, speech, "Speech", "English");
STORED(Place, lastPlace, "LastPlace", Place::Shop);
STORED(Calendar::Moment, lastVisit, "LastVisit", Calendar::At(2000, 1, 1));
// A function instead of a number, so that the default is looked up when it is needed and not when
// the variable is declared.
STORED(int, level, "LevelOfTable", [] { return defaultLevel; });
STORED_BY_ID(int, skinProgress, "SkinProgress", -1);
STORED_BY_ID(int, price, "Price", [](int id) { return id * 10; });

struct ValuesTest : testing::Test {
    OwnFolder folder;

    void SetUp() override { Start(); }
    void TearDown() override { Globals::Reset(); }

    void Start() {
        Globals::Reset();
        // Cleared after the reset, so that the list only holds writes of the new session.
        writes.clear();
        Store::Open(folder.path / "songroad.db");
    }
};

} // namespace

TEST_F(ValuesTest, OnlyStoredValuesSurviveARestart) {
    coins += 2;
    coins--;
    speed = 1.5f;
    hasShop = true;
    speech = "Français";
    lastPlace = Place::Home;
    EXPECT_EQ(Calendar::At(2000, 1, 1), lastVisit);
    lastVisit = Calendar::At(2026, 12, 31, 23, 59, 59);
    skinProgress[4001] = 2;
    ++skinProgress[4001];
    // The first write starts from the default for this id: 7 * 10 + 1 = 71.
    price[7] += 1;
    openSongs->push_back(9);
    lap = 4;
    Start();
    // Starts from the default: 5 + 2 - 1 = 6.
    EXPECT_EQ(6, coins);
    EXPECT_EQ(1.5f, speed);
    EXPECT_TRUE(hasShop);
    EXPECT_EQ("Français", speech);
    EXPECT_EQ(Place::Home, lastPlace);
    EXPECT_EQ(Calendar::At(2026, 12, 31, 23, 59, 59), lastVisit);
    EXPECT_EQ(3, skinProgress[4001]);
    // An id without a saved value has its default, even if another id begins with the same digits.
    EXPECT_EQ(-1, skinProgress[400]);
    EXPECT_EQ(71, price[7]);
    EXPECT_EQ((std::vector{1, 7}), *openSongs);
    EXPECT_EQ(1, lap);
    // Reading saved values back isn't a write and must not call the hooks.
    EXPECT_TRUE(writes.empty());
}

TEST_F(ValuesTest, AHookSeesEveryWrite) {
    lap = 2;
    // Coins already has the value 5, but the hook still runs and gets 5 as both the new and the
    // former value.
    coins = 5;
    EXPECT_EQ((std::vector<std::pair<int, int>>{{2, 1}, {5, 5}}), writes);
}

TEST_F(ValuesTest, FollowersGetTheValueThatAHookHasCorrected) {
    struct : Living {
    } owner;
    int shown = 0;
    lives.Follow(owner, [&](int now) { shown = now; });
    lives = 9;
    // The follower must end up with 5; if it were told before the hook ran, it would keep showing
    // 9.
    EXPECT_EQ(5, shown);
}

TEST_F(ValuesTest, ADefaultFromATableAppliesUntilAValueIsSaved) {
    defaultLevel = 4;
    EXPECT_EQ(4, level);
    level = 9;
    defaultLevel = 5;
    // Once a value is saved, a changed default no longer matters.
    EXPECT_EQ(9, level);
}

TEST_F(ValuesTest, DeletingEverythingRestoresDefaults) {
    coins = 9;
    PrefsStore::DeleteAll();
    EXPECT_EQ(5, coins);
}

TEST_F(ValuesTest, TwoValuesCannotShareAKey) { EXPECT_THROW(Stored<int>(UniqueKey("Coins")), std::logic_error); }

TEST_F(ValuesTest, KeysAreHashedAndValuesEncrypted) {
    PrefsStore::SetInt("a", -12);
    // The entry is found under the hash of the key and not under "a" itself.
    const std::string* stored = Store::Find("0cc175b9c0f1b6a831c399e269772661");
    ASSERT_TRUE(stored);
    // Base64 turns 16 bytes into 24 characters, so even a short number fills a whole block.
    EXPECT_EQ(24u, stored->size());
    EXPECT_EQ(std::string::npos, stored->find("-12"));
}

TEST_F(ValuesTest, APreferenceCanBeANumberOrAText) {
    EXPECT_EQ(7, PrefsStore::GetInt("a", 7));
    PrefsStore::SetInt("a", -12);
    EXPECT_EQ(-12, PrefsStore::GetInt("a", 7));

    PrefsStore::SetString("a", "");
    EXPECT_EQ("", PrefsStore::GetString("a", "x"));
    PrefsStore::SetFloat("a", 0.123456789f);
    // Floats are saved with seven significant digits, so the last digits are lost.
    EXPECT_EQ(0.1234568f, PrefsStore::GetFloat("a", 1));
    // The default is only for a missing key. This one exists, and its fraction is read as the
    // whole number 0.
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

TEST_F(ValuesTest, AnUnreadableValueUsesItsDefaultAndIsLoggedOnce) {
    int logged = 0;
    Log::Listen([&](Log::Level, std::string_view) { logged++; });
    for (const char* damaged : {"no Base64!", "YWJj", "AAAAAAAAAAAAAAAAAAAAAA=="}) {
        coins = 9;
        // Writes past the variable, so coins must notice that its entry has changed and not return
        // the 9 it was given.
        Store::Set(PrefsStore::HashKey("Coins"), damaged);
        EXPECT_EQ(5, coins) << damaged;
    }
    // The listener refers to the local counter and has to go before that does.
    Log::Listen({});
    EXPECT_EQ(1, logged);
}

TEST_F(ValuesTest, TheKeyFileIsPrivateAndStaysTheSame) {
    coins = 9;
    Files::Path key = folder.path / "key";
    auto made = Files::Read(key);
    ASSERT_TRUE(made);
    // Only the owner may read or write the key.
    EXPECT_EQ(std::filesystem::perms::owner_read | std::filesystem::perms::owner_write,
              std::filesystem::status(key).permissions());
    Start();
    EXPECT_EQ(9, coins);
    // A new key would make all saved values unreadable, so a restart has to reuse the file as it
    // is.
    EXPECT_EQ(made, Files::Read(key));
}
