/*
 * Plays the game at random and checks the player's belongings frame by frame, to find windows that
 * can't be left and diamonds that come from nowhere. `DoSomething` draws a habit by its weight,
 * the habit acts, and `WaitAndCheck` runs the frames that follow, each compared with the last by
 * `CheckBelongings`. Messages from the level count runs and revives, which later explain a change.
 * `Begin` has to come first, since it starts the game, adds these listeners and takes the first
 * snapshot.
 */
#include "content/ShopOffers.h"
#include "core/Counters.h"
#include "core/Messages.h"
#include "core/Tutorial.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "data/SongTable.h"
#include "data/Terms.h"
#include "data/WeaponTable.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/object/Hooks.h"
#include "engine/object/Scenes.h"
#include "flow/GameFlowManager.h"
#include "home/MainUIWnd.h"
#include "level_ui/ReviveWnd.h"
#include "level_ui/RewardBreakWnd.h"
#include "services/Video.h"
#include "side/DiamondRainWnd.h"
#include "side/LanternRange.h"
#include "support/Play.h"
#include "support/RealWindows.h"
#include "support/Variable.h"

#include <SDL_keycode.h>

namespace {

using Request = std::shared_ptr<Video::Request>;

/// Everything the player owns, and what they have earned and paid so far.
struct Belongings {
    // The initialisers read the live game, so making a `Belongings` takes a snapshot, and `{}`
    // means "as things are now", not "nothing".
    int diamonds = PlayerAccount::diamonds, earned = PlayerAccount::diamondsEver, coins = PlayerAccount::reviveCoins;
    int stars = PlayerAccount::stars, results = Counters::runsThisSession; ///< `results`: runs that ended this session
    int songs = 0, spentOnSongs = 0, balls = 0;
    int shopPrices = 0; ///< what the player's balls, blocks and ornaments cost in the shop
    // Only compared for a change: a new value explains diamonds that were earned in the same
    // frame.
    int gifts = PrefsStore::GetInt("WelldoneOrNewbiesReward", 0);

    Belongings() {
        for (auto* song : SongTable::Instance().Listed()) {
            songs += song->IsUnlocked();
            // Only songs that were bought count towards the price, as others can be unlocked
            // without diamonds, for example by a video.
            if (RecordOf(*song).wasBought) spentOnSongs += song->UnlockNumber(0);
        }
        for (auto& ball : WeaponTable::Instance().Rows()) balls += ball.IsUnlocked();
        // The three tables have different row types, hence the generic lambda. Balls count twice,
        // by number and by price, because a surprise ball isn't paid at its own price.
        const auto add = [this](auto& table) {
            for (auto& one : table.Rows())
                if (one.IsUnlocked()) shopPrices += TermsOf(one).price;
        };
        add(WeaponTable::Instance());
        add(BlockTable::Instance());
        add(ShopSkinTable::Instance());
    }
    // Compares all fields, so a field added later takes part in the checks without more code.
    bool operator==(const Belongings&) const = default;
    // Lets googletest print the amounts when the comparison in `StartAgain` fails.
    friend std::ostream& operator<<(std::ostream& out, const Belongings& o) {
        return out << fmt::format(
                   "{} diamonds of {}, {} coins, {} stars, {} results, {} songs, {} paid, {} balls, {} in the shop",
                   o.diamonds, o.earned, o.coins, o.stars, o.results, o.songs, o.spentOnSongs, o.balls, o.shopPrices);
    }
};

/// Presses anything that can be pressed.
struct Monkey : Play {
    /// Without these, it would open the folders of the person who runs the tests.
    const Variable homeFolder{"HOME", folder.path}, programs{"PATH", folder.path};

    /// Opens half of the videos immediately, and leaves the others to `AnswerVideo`.
    struct SlowVideos final : RealWindows {
        explicit SlowVideos(Monkey& monkey) : monkey(monkey) {}
        // Other windows, and about half of the video breaks, open as usual. For the rest this
        // reports success but shows nothing, so the game waits as it would for a slow video.
        bool Open(std::string_view name, Function<void()> show) override {
            if (name != "RewardBreakWnd" || monkey.chance.Index(2) == 0)
                return RealWindows::Open(name, std::move(show));
            // The shared pointer keeps the request undecided. Once nothing holds it any more, the
            // request fails.
            monkey.openVideos.push_back(Video::Running());
            return true;
        }
        Monkey& monkey;
    };

    void Begin(const std::function<void()>& before = {}) {
        // Cleared before the new game starts, so that no request from the game before is answered
        // in it.
        openVideos.clear();
        Start(before);
        Windows::Use(std::make_unique<SlowVideos>(*this));
        // The listeners belong to the UI root of the new game, so they can only be added after
        // `Start`, and each `Begin` has to add them again.
        Messages::LevelStart.Add(UIRoot::Instance(), [this] { ++runs; });
        Messages::LevelRevive.Add(UIRoot::Instance(), [this] { ++revives; });
        Scenes::OnSceneReplaced().Add(UIRoot::Instance(), [this] { actionsInVain = 0; });
        // Taken last, so that what the start itself changes is not mistaken for a gain.
        belongings = {};
    }
    void WaitAndCheck(float seconds) {
        // At 60 frames a second, 0.05 s make 3 frames. The fraction is cut off, so less than one
        // frame runs and checks nothing. The first failure ends the wait, which keeps its cause
        // near the end of the log.
        for (int frame = 0; frame < int(seconds * 60) && !HasFailure(); ++frame) {
            Step();
            secondsPlayed += 1 / 60.0;
            CheckBelongings();
        }
    }

    /// Checks that nothing was gained or lost without a reason.
    void CheckBelongings() {
        // Stores a new snapshot and hands back the last one. From here on, `belongings` is now and
        // `before` is one check ago.
        const Belongings before = std::exchange(belongings, {});
        if (belongings.results != before.results || (game() && performance()->IsPlaying())) actionsInVain = 0;
        EXPECT_GE(belongings.diamonds, 0) << Where();
        EXPECT_GE(belongings.earned, before.earned) << Where();
        // The rules above hold in any case. Those below need a reason for each payment, which
        // windows opened without their buttons can't give.
        if (opensWindowsDirectly) return;
        const int paid = before.diamonds - belongings.diamonds, price = belongings.shopPrices - before.shopPrices;
        const bool hasSurprise = belongings.balls > before.balls && paid == ShopOffers::surprisePrice;
        // Shop purchases are taken off the starting amount. With 100 diamonds at the start and a
        // block for 30, `paid` and `price` are both 30, the start becomes 70, and 70 + 0 earned
        // equals 70 left + 0 spent on songs. A surprise ball has one fixed price whatever the ball
        // costs, so it is recognised by that price and by the new ball. If any other amount
        // disappears, the two sides differ and the check fails.
        if (hasSurprise || (price > 0 && paid == price)) startingDiamonds -= paid;
        EXPECT_EQ(startingDiamonds + belongings.earned, belongings.diamonds + belongings.spentOnSongs) << Where();
        // This and the next line must run before the early return, or a video or revive in a frame
        // without changes would excuse a later one. The value from the last check is used because
        // the video may have closed by the frame in which its reward arrives.
        const bool watchedVideo = std::exchange(hadVideo, bool(RewardBreakWnd::Instance()));
        const int revived = std::exchange(revives, 0);
        if (belongings == before) return;
        const int results = belongings.results - before.results;
        EXPECT_LE(results, 1) << Where();
        // Each result needs a run that was started, or the game would pay for nothing.
        EXPECT_LE(belongings.results, runs) << Where();
        const bool gotGift = belongings.gifts != before.gifts;
        const auto range = LanternRange::Instance(); // the lantern range also pays diamonds
        const bool gotLanternPay = range && Performance::Instance()->state == Performance::State::Over;
        const bool isInRain = bool(DiamondRainWnd::Instance());
        // Diamonds may only be earned in a frame that has one of these reasons.
        EXPECT_TRUE(belongings.earned == before.earned || results == 1 || watchedVideo || gotGift || gotLanternPay ||
                    isInRain)
            << Where();
        // A coin may only go in a frame with a revive: from 3 to 2 passes with one revive and
        // fails with none. Coins gained give a negative number and pass.
        EXPECT_LE(before.coins - belongings.coins, revived) << Where();
        // A run gives at most 3 stars. Without a result the limit is the old number, and with the
        // next check the stars then can't change at all.
        EXPECT_LE(belongings.stars, before.stars + 3 * results) << Where();
        EXPECT_GE(belongings.stars, before.stars) << Where();
    }
    void ExpectNoWarnings() { EXPECT_FALSE(WasLogged("warning:") || WasLogged("error:")) << Where(); }
    // Googletest only evaluates what follows `<<` when a check fails, so this text costs nothing
    // in the many frames that pass.
    std::string Where() const {
        std::string where = fmt::format(" after {:.1f} s in", secondsPlayed);
        for (auto& window : WindowRegistry::AllWindows()) where += " " + window->object().name;
        return where + "\n" + actions + log;
    }

    // the monkey's actions

    vec2 Somewhere() {
        const auto all = Reachable();
        // One point in five is anywhere on the screen, and so is each one while nothing can be
        // reached. This also tries the places between the controls.
        if (all.empty() || chance.Index(5) == 0) return {chance.Between(0.0f, 720.0f), chance.Between(0.0f, 1280.0f)};
        const Control& one = *all[size_t(chance.Index(all.size()))];
        actions += one.object().name + " ";
        return Canvas::ToPixels(one.rect().inCanvas().middle());
    }
    void Touch(int fingers) {
        // Both places are chosen before the first press, because that press may change what can be
        // reached.
        const vec2 places[] = {Somewhere(), fingers > 1 ? Somewhere() : vec2(0)};
        for (int finger = 0; finger < fingers; ++finger)
            Input::Feed({.kind = InputEvent::Press, .finger = finger + 1, .position = places[finger]});
        WaitAndCheck(0.05f);
        // Each finger is lifted where it was pressed, even if the control there has gone in the
        // meantime.
        for (int finger = 0; finger < fingers; ++finger)
            Input::Feed({.kind = InputEvent::Release, .finger = finger + 1, .position = places[finger]});
    }
    void Drag() {
        vec2 place = Somewhere();
        Input::Feed({.kind = InputEvent::Press, .finger = 1, .position = place});
        for (int move = 0; move < 12; ++move) {
            // The steps add up without a limit, so a drag may leave the screen, as a real finger
            // can.
            place += vec2(chance.Between(-60.0f, 60.0f), chance.Between(-120.0f, 120.0f));
            Input::Feed({.kind = InputEvent::Move, .finger = 1, .position = place});
            WaitAndCheck(1 / 60.0f);
        }
        Input::Feed({.kind = InputEvent::Release, .finger = 1, .position = place});
    }
    void GoBack() { PressKey(SDLK_ESCAPE); }
    /// Opens a random window that players can reach from home.
    void LookAround() {
        constexpr std::array windows{"ActivityWnd",     "ShopWnd",          "SettingWnd",       "ProfileWnd",
                                     "SearchWnd",       "DIYSearchWnd",     "LanguageWnd",      "AboutUsWnd",
                                     "AdjustDelayWnd",  "GemNotEnoughWnd",  "HardSongDescWnd",  "XmasGiftWnd",
                                     "DailyTaskWnd",    "ChristmasDescWnd", "ChristmasRankWnd", "LevelUpWnd",
                                     "TryWeaponTipsWnd"};
        const auto home = MainUIWnd::Instance();
        // Acts only in the test that opens windows directly, and only while home is showing and
        // the game isn't on its way to another scene.
        if (!opensWindowsDirectly || !home || !home->isShown() || GameFlowManager::IsLeaving()) return;
        const auto* window = windows[size_t(chance.Index(windows.size()))];
        actions += fmt::format("{} ", window);
        WindowRegistry::Open(window);
        actionsInVain = 0;
    }
    void LookAway() {
        Hooks::Focus(false);
        WaitAndCheck(chance.Between(0.0f, 3.0f));
        Hooks::Focus(true);
    }
    void PlayOn() {
        if (!game()) return;
        auto hand = SceneObject::New("hand");
        // One time in four the hand steers 0.6 off the centre, so that runs don't all go the same
        // way.
        hand->Add<Autopilot>().offCentre = chance.Index(4) == 0 ? 0.6f : 0;
        WaitAndCheck(chance.Between(1.0f, 40.0f));
        // The scene may have been replaced during the wait, and the hand with it.
        if (hand) hand->Destroy();
        Input::Feed({.kind = InputEvent::Release});
    }
    /// Lets one of the open videos pay its reward or fail.
    void AnswerVideo() {
        if (openVideos.empty()) return;
        const size_t which = size_t(chance.Index(openVideos.size()));
        // Copied before the entry is erased. From then on this local pointer holds the request, so
        // returning without an answer lets go of it.
        const Request video = openVideos[which];
        openVideos.erase(openVideos.begin() + std::ptrdiff_t(which));
        const int answer = chance.Index(3);
        if (answer == 0) return video->Fail("video_closed");
        if (answer == 1) return; // the video fails, because nothing else holds it
        // The two snapshots are taken right around `Reward`, so they measure this payment and
        // nothing else from the frame.
        const Belongings before;
        // Tells the next `CheckBelongings` about the video. These requests never showed a
        // `RewardBreakWnd`, so the diamonds would otherwise have no reason.
        hadVideo = true;
        video->Reward();
        const Belongings now;
        if (video->type == RewardAdType::DoubleReward) EXPECT_GT(now.earned, before.earned) << Where();
        if (video->type == RewardAdType::UnlockSong) EXPECT_GT(now.songs, before.songs) << Where();
        if (video->type == RewardAdType::Continue) EXPECT_FALSE(ReviveWnd::Instance()) << Where();
    }
    void StartAgain() {
        if (game() && Performance::IsOn()) game()->EndRun(); // otherwise quitting would still pay for the run
        // Taken after the run was ended and before the new start, so it holds what the game should
        // have saved.
        Belongings before;
        before.results = 0; // the count begins again with each start of the game
        // Has to come before `Begin`, because a new start also begins a new log.
        ExpectNoWarnings();
        Begin();
        EXPECT_EQ(before, belongings) << Where();
    }

    void DoSomething() {
        const struct {
            int weight;
            const char* name;
            std::function<void()> act;
        } habits[] = {
            {40, "", [this] { Touch(1); }},           {12, "both ", [this] { Touch(2); }},
            {8, "drag ", [this] { Drag(); }},         {6, "back ", [this] { GoBack(); }},
            {8, "", [this] { LookAround(); }},        {3, "away ", [this] { LookAway(); }},
            {3, "minimise ", [this] { Minimise(); }}, {10, "play ", [this] { PlayOn(); }},
            {6, "video ", [this] { AnswerVideo(); }}, {1, "restart ", [this] { StartAgain(); }},
        };
        // The weights add up to 97, so a single press has 40 chances in 97 and a restart has one.
        int sum = 0;
        for (auto& habit : habits) sum += habit.weight;
        int draw = chance.Index(size_t(sum));
        // Takes off one weight after another until the draw is below 0. A draw of 45 leaves 45 -
        // 40 = 5 and then 5 - 12 = -7, so the second habit acts. The draw is less than the sum, so
        // one habit is always found.
        for (auto& habit : habits)
            if ((draw -= habit.weight) < 0) {
                // Noted before the habit acts, so that a failure during the action already names
                // it.
                actions += habit.name;
                habit.act();
                break;
            }
        // Two waits in three are only 0.1 s, so the next action often meets windows that are still
        // opening or closing.
        WaitAndCheck(chance.Index(3) == 0 ? chance.Between(0.0f, 4.0f) : 0.1f);
        // Drops the oldest 300 characters, so a failure shows the latest actions and stays
        // readable.
        if (actions.size() > 600) actions.erase(0, 300);
        if (++actionsInVain > 300) ADD_FAILURE() << "stuck" << Where();
    }

    // With the same seed the monkey makes the same choices, so a failure can be repeated.
    RandomSource chance{uint64_t(testing::UnitTest::GetInstance()->random_seed())};
    std::vector<Request> openVideos;
    Belongings belongings;
    std::string actions = "\n";
    double secondsPlayed = 0;
    int startingDiamonds = 0; ///< diamonds at the start, minus those spent in the shop
    int runs = 0;
    int revives = 0;       ///< revives in this frame
    int actionsInVain = 0; ///< actions since the last sign of progress, such as a run or a new scene
    // Whether a video was showing at the last check, or has been paid by `AnswerVideo` since then.
    bool hadVideo = false;
    bool opensWindowsDirectly = false; ///< without pressing their buttons; payments aren't checked
};

} // namespace

/// To play for longer, and differently each time: --gtest_shuffle --gtest_repeat=100
TEST_F(Monkey, FindsNoWayToGetStuckOrRich) {
    Begin();
    // Set once and kept through restarts, so the balance covers everything that happens in the
    // test.
    startingDiamonds = belongings.diamonds;
    while (secondsPlayed < 180 && !HasFailure()) DoSomething();
    ExpectNoWarnings();
}

TEST_F(Monkey, CanLeaveEveryWindow) {
    opensWindowsDirectly = true;
    Begin([this] {
        // `Index(24)` gives 0 to 23, so the day is between the 6th and the 29th.
        Calendar::Set(Calendar::At(2026, 12, 6 + chance.Index(24), 12)); // mostly during the festival
        Tutorial::Skip();
        // From none to 19999 diamonds, and below that levels from 1 to 40, so windows are met by
        // poor and rich, new and advanced players.
        PlayerAccount::diamonds = chance.Index(20000);
        PlayerAccount::level = 1 + chance.Index(40);
    });
    while (secondsPlayed < 180 && !HasFailure()) DoSomething();
    ExpectNoWarnings();
}
