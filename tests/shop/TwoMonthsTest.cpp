/*
 * Simulates weeks of play without playing a single run, to check the pace of rewards, prices and
 * greetings. Scores are made up and passed to SettleRun, and OnResultShown then does what the
 * result page would do. PlayForTenMinutes earns, Wishes takes what is free and lists what remains,
 * and BuyTheCheapest spends, in that order on each simulated evening. The tests then measure how
 * long players wait for something new, whether skipping results or moving the clock changes their
 * income, and how often windows open by themselves. What happens is gathered in a diary, which is
 * printed when a check fails.
 */
#include "content/Collection.h"
#include "content/Rewards.h"
#include "content/SongOffer.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "core/Tutorial.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/ShopTable.h"
#include "data/SongRecord.h"
#include "events/OriginalRewardWnd.h"
#include "flow/Arrivals.h"
#include "home/MainUIWnd.h"
#include "play/RunResult.h"
#include "support/StartedGame.h"

#include <fmt/ranges.h>

#include <SDL_keycode.h>

namespace {

/// Simulates a player who plays ten minutes every evening, watches no videos and buys what they can.
/// `DIARY=1 ./check TwoMonths` also prints what happens on each day.
struct TwoMonths : StartedGame {
    struct Wish {
        Reward what;
        int price = 0; ///< in diamonds
        int level = 0; ///< player level that unlocks it, if it has no price
    };

    void PlayForTenMinutes(int day) {
        // Six runs on even days and seven on odd ones.
        for (int run = 0; run < 6 + day % 2; ++run) {
            SongData* song = nullptr;
            for (auto* one : SongTable::Instance().Listed())
                if (Songs::IsOpen(*one) && (!song || RecordOf(*one).timesPlayed < RecordOf(*song).timesPlayed))
                    song = one;
            ++RecordOf(*song).timesPlayed;
            RunScore score;
            score.stars = 3;
            score.perfectCount = 150;
            score.diamonds = 20;
            auto* hidden = WeaponTable::Instance().NextHidden();
            // The counter moves only while a hidden ball is left. Counting from 0, the second,
            // fifth and eighth run find one, so that is every third run.
            if (hidden && ++Counters::levelsStarted % 3 == 2) score.foundBall = hidden->Id;
            auto result = SettleRun({song}, score, 1, true);
            OnResultShown(result);
        }
    }

    /// Takes everything that is free now. Returns what the player can still buy, or unlock with a new level.
    std::vector<Wish> Wishes() {
        std::vector<Wish> all;
        const auto add = [&](const Reward& what) {
            const auto piece = Collection::PieceOf(what);
            const auto way = Collection::WayTo(piece);
            // Taking an item changes what the player owns, so calling Wishes is part of the
            // simulation and not just a query.
            if (way == Way::Take) Collection::Take(what), received.push_back(piece.model);
            if (way == Way::Buy || way == Way::BuyOrBorrow) all.push_back({what, piece.terms.price});
            if (way == Way::Wait) all.push_back({what, 0, piece.terms.level});
        };
        for (auto& ball : WeaponTable::Instance().Rows()) add({.kind = Reward::Ball, .id = ball.Id});
        for (auto& blocks : BlockTable::Instance().Rows()) add({.kind = Reward::Blocks, .id = blocks.Id});
        for (auto& ornament : ShopSkinTable::Instance().Rows())
            if (ornament.position > 0) add({.kind = Reward::Ornament, .id = ornament.productID});
        for (auto* song : SongTable::Instance().ListedAndEventSongs()) {
            const auto offer = OfferOf(*song);
            const Reward what{.kind = Reward::Song, .id = song->SongId};
            // Songs are never taken here, only listed: with a price if they cost diamonds, or with
            // a level that the player has yet to reach.
            if (offer.costsDiamonds()) all.push_back({what, offer.terms.price});
            if (offer.way == Way::Wait && offer.terms.level > PlayerAccount::level)
                all.push_back({what, 0, offer.terms.level}); // once this level is reached, only crowns are missing
        }
        return all;
    }
    // Asks for the wishes again after each purchase, since every purchase changes the list. It
    // stops when nothing has a price or when Buy refuses the cheapest, because then the dearer
    // ones are out of reach too.
    void BuyTheCheapest() {
        for (;;) {
            const auto wishes = Wishes();
            const Wish* cheapest = nullptr;
            for (auto& wish : wishes)
                if (wish.price > 0 && (!cheapest || wish.price < cheapest->price)) cheapest = &wish;
            if (!cheapest || !Rewards::Buy(cheapest->what, cheapest->price)) return;
            received.push_back(fmt::format("{} for {}", cheapest->what.id, cheapest->price));
        }
    }

    std::vector<std::string> received; ///< what the player got this evening
};

TEST_F(TwoMonths, ThereIsAlwaysSomethingToSaveUpFor) {
    Start([] { Tutorial::Skip(); });
    // A rough income that turns prices into days. The simulated player's real earnings don't
    // depend on it.
    constexpr int diamondsPerDay = 2000;
    int daysWithoutReward = 0;
    std::string diary;
    for (int day = 1; day <= 56; ++day) {
        received.clear();
        PlayForTenMinutes(day);
        BuyTheCheapest();
        const auto wishes = Wishes();
        // The high start value for nearest is replaced by the first wish. With no wishes left it
        // stays, but then it isn't checked.
        int nearest = 1000, farthest = 0, missing = 0;
        for (auto& wish : wishes) {
            // players gain about one player level a day
            const int days = wish.price > 0
                                 ? (wish.price - PlayerAccount::diamonds + diamondsPerDay - 1) / diamondsPerDay
                                 : wish.level - PlayerAccount::level;
            nearest = std::min(nearest, days);
            farthest = std::max(farthest, days);
            missing += wish.price;
        }
        // Buying everything takes the sum of all prices, which can last longer than the wait for
        // any single wish. A sum of 30000 means at least 15 days.
        farthest = std::max(farthest, missing / diamondsPerDay);
        diary += fmt::format("day {}: level {}, {} diamonds, {} left, next in {} days, last in {}: {}\n", day,
                             *PlayerAccount::level, *PlayerAccount::diamonds, wishes.size(), nearest, farthest,
                             fmt::join(received, ", "));
        daysWithoutReward = received.empty() ? daysWithoutReward + 1 : 0;
        if (!wishes.empty()) {
            EXPECT_LE(daysWithoutReward, 5) << "days without anything new\n" << diary;
            EXPECT_LE(nearest, 5) << "days until players can afford the next thing\n" << diary;
        }
        // After day 40 the player may come close to owning everything, so this is no longer
        // required.
        if (day <= 40) EXPECT_GE(farthest, 7) << "days until players have everything\n" << diary;
        // Stops on the first bad day. Later days would fail for the same reason and print the
        // whole diary again.
        if (HasFailure()) return;
    }
    if (std::getenv("DIARY")) fmt::print("{}", diary);
}

/// Simulates beginners, who fall in nearly every run.
TEST_F(TwoMonths, SkippedResultsAndAMovedClockHardlyMatter) {
    struct Player {
        const char* name;
        bool waitsForResults = false, movesClock = false;
        int diamonds = 0, level = 0;
    };
    // The player who waits for results has to come first, because the others are measured against
    // these totals.
    Player players[] = {{"waits for the result", true}, {"restarts at once"}, {"moves the clock", true, true}};
    for (Player& player : players) {
        Start();
        // Each player begins with empty saves: they are deleted in a running game, and the start
        // that follows reads nothing of the previous player.
        PrefsStore::DeleteAll();
        Start([] { Tutorial::Skip(); });
        const auto today = Calendar::Now();
        for (int day = 0; day < 60; ++day) {
            for (int run = 0; run < 7; ++run) {
                // Jumps between 400 days before and 400 days after the same starting day, so the
                // clock goes both forwards and backwards within one evening.
                if (player.movesClock) Calendar::Set(today + std::chrono::days(run % 2 ? 400 : -400));
                RunScore score;
                score.stars = 1;
                score.perfectCount = 60;
                score.diamonds = 8;
                const auto songs = SongTable::Instance().UnlockedUnplayed(1);
                // New songs come first. Once all unlocked ones have been played, the runs go on
                // with 1007.
                SongData* song = songs.empty() ? SongTable::Instance().Find(1007) : songs.front();
                ++RecordOf(*song).timesPlayed;
                auto result = SettleRun({song}, score, 0.4f, false);
                // For the player who restarts at once, everything has to be paid by SettleRun
                // alone.
                if (player.waitsForResults) OnResultShown(result);
            }
        }
        player.diamonds = PlayerAccount::diamondsEver;
        player.level = PlayerAccount::level;
        const Player& first = players[0];
        // Others may lose up to a tenth: if the first player earned 10000, they need at least
        // 9000. The first is compared with itself and passes.
        EXPECT_GE(player.diamonds, 0.9f * float(first.diamonds)) << player.name;
        EXPECT_GE(player.level, 0.9f * float(first.level)) << player.name;
        if (player.movesClock) EXPECT_LE(player.diamonds, first.diamonds) << "moving the clock must not pay";
    }
}

TEST_F(TwoMonths, FewWindowsOpenByThemselves) {
    Start([] {
        Tutorial::Skip();
        Calendar::Set(Calendar::At(2026, 11, 1, 19));
    });
    Wait(2);
    int greetings = 0, offers = 0;
    std::string diary;
    for (int day = 0; day < 60; ++day) {
        // Counted from a fixed evening, so time spent in the waits below doesn't add up. The 60
        // days run from 1 November to 30 December.
        Calendar::Set(Calendar::At(2026, 11, 1, 19) + std::chrono::days(day));
        Wait(0.1f);
        PlayForTenMinutes(day);
        BuyTheCheapest();
        const auto* next = Arrivals::Next(Arrivals::HomeGreetings());
        // An evening without a greeting is skipped. On the others just one is opened, however many
        // might be due.
        if (!next) continue;
        ++(next->isOffer ? offers : greetings);
        diary += fmt::format("day {}: {}\n", day, next->window.text);
        ASSERT_TRUE(next->window.Open()) << diary;
        Wait(2.5f); // gifts can be refused after two seconds
        // A gift has to be taken through its own button, here the first one it offers.
        if (auto gift = OriginalRewardWnd::Instance()) gift->icon[0]->Below<RewardIconItem>()->btnTake->onClick();
        // Windows close in different ways, so three are tried in turn: the close button, Escape,
        // and at last closing all but the home page. Nothing may stay open into the next evening.
        for (auto& button : UIRoot::Instance().object().AllBelow<Button>())
            if (button->object().name == "btnClose" && button->isShown()) button->Click();
        PressKey(SDLK_ESCAPE);
        Wait(1);
        Windows::CloseAll({MainUIWnd::Name()});
        Wait(0.1f);
    }
    EXPECT_LE(greetings, 20) << diary;
    // Sixty days are about 8.6 weeks, and two offers in each make 17.
    EXPECT_LE(offers, 17) << "more than two a week\n" << diary;
    if (std::getenv("DIARY")) fmt::print("{}", diary);
}

} // namespace
