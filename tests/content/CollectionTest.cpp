/*
 * Checks how balls and ornaments are bought, borrowed, worn and won, and how the shop presents
 * them. Most tests set the account, the records or the clock directly, call one function, and read
 * the result from the account or from WayTo, which names the next step for a piece. Loans depend
 * on the clock: CountVideo starts one, and EndLoan takes the piece back if its time is over.
 * EndLoan therefore has to be called after each jump in time.
 */
#include "content/Collection.h"

#include "content/Rewards.h"
#include "content/ShopOffers.h"
#include "content/StarBall.h"
#include "content/StarTask.h"
#include "core/Counters.h"
#include "core/Daily.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "data/SongRecord.h"
#include "data/SongTable.h"
#include "support/StartedGame.h"
#include "support/Variable.h"
#include "ui/HintBoxWnd.h"
#include "world/Worlds.h"

namespace {

using namespace Collection;
using namespace ShopOffers;

class BallOffers : public StartedGame {
protected:
    // Starts the game before the first line of each test, so that the tables and the account are
    // ready.
    BallOffers() { Start(); }
    static WeaponData& Ball(int id) { return *WeaponTable::Instance().Find(id); }
};

TEST_F(BallOffers, PlayersCannotPayMoreThanTheyHave) {
    PlayerAccount::diamonds = 49;
    EXPECT_FALSE(Rewards::Pay(Reward::Diamonds, 50));
    EXPECT_EQ(49, PlayerAccount::diamonds);
    EXPECT_TRUE(Rewards::Pay(Reward::Diamonds, 49));
    EXPECT_EQ(0, PlayerAccount::diamonds);
}

TEST_F(BallOffers, ASurpriseIsABallThatThePlayerDoesNotOwn) {
    // Unlocking each drawn ball shrinks the choice until -1 says that none is left, which ends the
    // loop.
    for (;;) {
        int id = DrawSurprise(1);
        if (id == -1) break;
        EXPECT_FALSE(Ball(id).IsUnlocked());
        EXPECT_LE(id, 4012) << "later balls wait for the second star task";
        Ball(id).SetUnlocked();
    }
    EXPECT_TRUE(HintBoxWnd::Instance()) << "a hint says that no ball is left";
    PlayerAccount::starTasksDone = 2;
    EXPECT_GT(DrawSurprise(1), 4012);
}

TEST_F(BallOffers, HomeOffersALoanOnceADay) {
    EXPECT_TRUE(OffersLoan());
    loanOfferedAt = Calendar::Now();
    EXPECT_FALSE(OffersLoan());
}

TEST_F(BallOffers, ALoanEndsOnTime) {
    auto* lent = WeaponTable::Instance().Find(LoanOffer());
    ASSERT_TRUE(lent);
    PlayerAccount::ballInUse = lent->Id;
    lent->lentAt() = Daily::UniversalNow();
    EndLoan();
    EXPECT_EQ(lent->Id, PlayerAccount::ballInUse);
    // The start of a loan is kept in universal time, so it has to be moved back in universal time
    // too.
    lent->lentAt() = Daily::UniversalNow() - std::chrono::hours(24);
    EndLoan();
    EXPECT_EQ(4001, PlayerAccount::ballInUse);
}

constexpr Reward buoy{.kind = Reward::Ball, .amount = 1, .id = 4011};

/// One loan ends while the game is running, and one while it is closed.
TEST_F(BallOffers, AfterALoanPlayersGetTheirOwnBallBack) {
    for (int own : {4006, 4027}) Take({.kind = Reward::Ball, .id = own});
    for (const bool isClosed : {false, true}) {
        CountVideo(buoy);
        // Choosing another ball during the loan changes which one the player gets back. EndLoan
        // must return this choice, not the ball in use before the video.
        const int chosen = isClosed ? 4006 : 4027; // during the loan, the player tries another ball of their own
        for (int ball : {chosen, buoy.id}) Use({.kind = Reward::Ball, .id = ball});
        EXPECT_EQ(4011, PlayerAccount::ballInUse);
        EXPECT_EQ(Way::InUse, WayTo(PieceOf(buoy)));
        const auto later = Calendar::Now() + std::chrono::minutes(30);
        // Only the second round starts the game anew at the later time. In the first, the clock
        // moves on while the game is running.
        if (isClosed) Start([&] { Calendar::Set(later); });
        Calendar::Set(later);
        EndLoan();
        EXPECT_EQ(chosen, PlayerAccount::ballInUse);
        EXPECT_EQ(Way::Borrow, WayTo(PieceOf(buoy)));
    }
    // The loop has counted two videos for this ball, so this is the last of three. The ball now
    // belongs to the player, and EndLoan has nothing to take back an hour later.
    CountVideo(buoy);
    Calendar::Set(Calendar::Now() + std::chrono::hours(1));
    EndLoan();
    EXPECT_EQ(4011, PlayerAccount::ballInUse) << "the third video unlocks the ball";
    Calendar::Set({});
}

TEST_F(BallOffers, ALoanSurvivesAChangeOfTimeZone) {
    Calendar::Set({});
    CountVideo(buoy);
    // In these time zones the sign counts the hours west of universal time, so "EARLY-1" is an
    // hour ahead and "LATE+1" an hour behind. On a computer set to universal time, a loan stored
    // in local time would suddenly seem an hour old in the first zone and end too soon.
    for (const char* zone : {"EARLY-1", "LATE+1"}) {
        const Variable clock("TZ", zone);
        EndLoan();
        EXPECT_EQ(4011, PlayerAccount::ballInUse) << zone;
    }
}

TEST_F(BallOffers, AStarBallIsOnlyOfferedIfPlayersCanWinIt) {
    ASSERT_TRUE(StarBall::Goal());
    const auto songs = SongTable::Instance().ListedAndEventSongs();
    for (auto* song : songs) RecordOf(*song).stars = 3;
    // The account's total is set apart from the records: it says how many stars count towards the
    // goal, while the records say how many can still be won.
    PlayerAccount::stars = 3;
    RecordOf(*songs.front()).stars = 0;
    EXPECT_FALSE(StarBall::Goal()) << "3 of 8 stars, and only 3 left to win";
    // Now 2 more stars can be won: 3 + 3 + 2 = 8 reaches the goal exactly.
    RecordOf(*songs.back()).stars = 1;
    EXPECT_TRUE(StarBall::Goal());
}

TEST_F(BallOffers, OrnamentsCanBeBorrowedTakenOffAndBought) {
    constexpr Reward headphones{.kind = Reward::Ornament, .amount = 1, .id = 8962};
    EXPECT_EQ("", OrnamentModels());
    CountVideo(headphones);
    EXPECT_EQ("headphones", OrnamentModels());
    // Ten minutes are enough to end the loan of an ornament.
    Calendar::Set(Calendar::Now() + std::chrono::minutes(10));
    EndLoan();
    EXPECT_EQ("", OrnamentModels());
    Calendar::Set({});
    PlayerAccount::diamonds = 3000;
    EXPECT_TRUE(Buy(headphones));
    EXPECT_EQ("headphones", OrnamentModels());
    TakeOff(headphones);
    EXPECT_EQ("", OrnamentModels());
    EXPECT_EQ(Way::Use, WayTo(PieceOf(headphones)));
    EXPECT_EQ(8956, PlayerAccount::ornamentIn[0]) << "the ball itself stays";
}

TEST_F(BallOffers, TheBallWearsOneOrnamentPerSlot) {
    const auto ornament = [](int id) { return Reward{.kind = Reward::Ornament, .id = id}; };
    constexpr int cap = 8959, scarf = 8960, headphones = 8962;
    for (int id : {cap, scarf}) Take(ornament(id));
    EXPECT_EQ("cap scarf", OrnamentModels());
    // The cap and the headphones share a slot, so the borrowed piece replaces the cap, while the
    // scarf stays in its own slot. After the loan, the cap must return.
    CountVideo(ornament(headphones));
    EXPECT_EQ("headphones scarf", OrnamentModels());
    Calendar::Set(Calendar::Now() + std::chrono::minutes(10));
    EndLoan();
    EXPECT_EQ("cap scarf", OrnamentModels());
    Calendar::Set({});
    TakeOff(ornament(scarf));
    EXPECT_EQ("cap", OrnamentModels());

    // This overwrites the cap, so nothing is left once the scarf is taken off. WayTo and TakeOff
    // must find the scarf here although it isn't in its usual slot.
    PlayerAccount::ornamentIn[1] = scarf; // older versions saved every ornament in this slot
    EXPECT_EQ(Way::InUse, WayTo(PieceOf(ornament(scarf))));
    TakeOff(ornament(scarf));
    EXPECT_EQ("", OrnamentModels());
}

TEST_F(BallOffers, TheNextStepDependsOnOwnershipAndUse) {
    // The same piece collects one flag after another, so each step shows which flag outweighs the
    // earlier ones. Being unknown hides the price, and owning the piece outweighs being unknown. A
    // piece in use can be improved only if it is also owned.
    Collection::Piece piece;
    piece.terms.price = 90;
    EXPECT_EQ(Way::Buy, WayTo(piece));
    piece.isUnknown = true;
    EXPECT_EQ(Way::Unknown, WayTo(piece));
    piece.isOwned = piece.canImprove = true;
    EXPECT_EQ(Way::Use, WayTo(piece));
    piece.isUsed = true;
    EXPECT_EQ(Way::Improve, WayTo(piece));
    piece.isOwned = false;
    EXPECT_EQ(Way::InUse, WayTo(piece)) << "the piece is lent";
}

TEST_F(BallOffers, UnownedPiecesComeBeforeOwnedOnes) {
    // Makes one piece per letter of `names`, marks those in `owned` and the one in `used`, and
    // returns the letters in their sorted order. Without a third argument, no piece is in use.
    const auto sorted = [](std::string_view names, std::string_view owned, char used = 0) {
        std::vector<Collection::Piece> pieces;
        for (const char name : names) {
            auto& piece = pieces.emplace_back();
            piece.name = name;
            piece.isOwned = owned.find(name) != owned.npos;
            piece.isUsed = name == used;
        }
        Sort(pieces);
        std::string order;
        for (auto& piece : pieces) order += piece.name;
        return order;
    };
    // With no piece in use, A keeps the first place although it is owned. The unowned B and D
    // follow, then the owned C.
    EXPECT_EQ("ABDC", sorted("ABCD", "AC"));
    EXPECT_EQ("CBDA", sorted("ABCD", "AC", 'C')) << "the piece in use comes first";
    EXPECT_EQ("ABC", sorted("ABC", ""));
    EXPECT_EQ("", sorted("", ""));
}

TEST_F(BallOffers, CharactersAppearOnceTheFirstOneIsFound) {
    // Enough diamonds that the price doesn't decide which ball is the newest for sale.
    PlayerAccount::diamonds = 10'000;
    for (int newer : {4002, 4003, 4008}) Ball(newer).SetUnlocked();
    EXPECT_FALSE(ShowsCharacters());
    EXPECT_EQ(4005, NewestForSale());
    // Revealing one character makes the others appear too, so 4027 is now for sale although only
    // 4028 was changed.
    Ball(4028).SetHidden(false);
    EXPECT_TRUE(ShowsCharacters());
    EXPECT_EQ(4027, NewestForSale()) << "this character is newer";
}

TEST_F(BallOffers, ASurpriseCostsFiveHundredDiamonds) {
    PlayerAccount::diamonds = 499;
    // The result 0 means that nothing was bought. One diamond too few must leave the account
    // untouched.
    EXPECT_EQ(0, BuySurprise());
    EXPECT_EQ(499, PlayerAccount::diamonds);
    PlayerAccount::diamonds = 500;
    const int id = BuySurprise();
    EXPECT_TRUE(Ball(id).IsUnlocked());
    EXPECT_EQ(id, PlayerAccount::ballInUse);
    EXPECT_EQ(0, PlayerAccount::diamonds);
}

TEST_F(BallOffers, ACrashAfterAPurchaseLosesNothing) {
    constexpr Reward tide{.kind = Reward::Ball, .amount = 1, .id = 4002};
    PlayerAccount::diamonds = 600;
    EXPECT_TRUE(Buy(tide));
    // The first purchase used up all 600 diamonds, so this can only succeed if ownership is
    // checked before payment.
    EXPECT_TRUE(Buy(tide)) << "players never pay for what they own";
    Kill();
    // Checks both halves of the purchase after the crash: the diamonds are gone and the ball is
    // there. Saving just one half would cost the player the ball or give it away.
    EXPECT_EQ(0, PlayerAccount::diamonds);
    EXPECT_TRUE(PieceOf(tide).isOwned && PieceOf(tide).isUsed);
}

TEST_F(BallOffers, TheShopHasADotUntilTodaysFirstVisit) {
    PlayerAccount::diamonds = 599;
    EXPECT_FALSE(HasShopDot()) << "the cheapest ball costs 600";
    PlayerAccount::diamonds = 600;
    EXPECT_TRUE(HasShopDot());
    shopSeenAt = Calendar::Now();
    EXPECT_FALSE(HasShopDot());
    Calendar::Set(Calendar::Now() + std::chrono::hours(24));
    EXPECT_TRUE(HasShopDot());
    Switches::Now().hasUnlockAllItems = true;
    EXPECT_FALSE(HasShopDot()) << "nothing left to buy";
}

TEST_F(BallOffers, EachVideoLendsABallUntilTheLastOneUnlocksIt) {
    for (auto [id, videos] : {std::pair(4011, 3), std::pair(4028, 6), std::pair(4006, 1)}) {
        // Starts at 1 because the last video makes CountVideo return true and skips the loop body.
        int watched = 1;
        while (!Ball(id).CountVideo()) {
            EXPECT_TRUE(Ball(id).IsOnLoan());
            ++watched;
        }
        EXPECT_EQ(videos, watched) << id;
    }
}

TEST_F(BallOffers, TheLastVideoUnlocksABallThatIsNeverLent) {
    constexpr Reward regatta{.kind = Reward::Ball, .id = 4006};
    // This ball normally needs a single video. With three, the test can see that the first two
    // neither lend nor unlock it.
    Ball(regatta.id).UnlockNum = "3";
    for (const bool isLast : {false, false, true}) {
        CountVideo(regatta);
        EXPECT_EQ(isLast, PieceOf(regatta).isOwned);
        EXPECT_EQ(isLast, PieceOf(regatta).isUsed) << "this ball is never lent";
    }
}

TEST_F(BallOffers, TheLastMissingStarUnlocksTheStarBall) {
    auto* goal = StarBall::Goal();
    ASSERT_TRUE(goal);
    PlayerAccount::stars = goal->SpecialNum - 1;
    EXPECT_FALSE(StarBall::Receive());
    ++PlayerAccount::stars;
    EXPECT_EQ(goal, StarBall::Receive());
    EXPECT_TRUE(goal->IsUnlocked());
    EXPECT_FALSE(StarBall::Receive()) << "the next ball needs more stars";
    // Adds what is missing for the next ball and 2 more, so exactly 2 must remain after it is
    // received.
    PlayerAccount::stars += StarBall::StarsToGo() + 2;
    EXPECT_TRUE(StarBall::Receive());
    EXPECT_EQ(2, StarBall::Stars()) << "stars beyond the goal count towards the next ball";
}

TEST_F(BallOffers, StarsDoNotBringABallThatALevelBringsSoon) {
    PlayerAccount::stars = 8;
    PlayerAccount::level = 3;
    ASSERT_EQ(&Ball(4003), StarBall::Receive());
    // The player is at level 3, so the ball due at level 5 is close enough to be left out, and the
    // goal moves on to the one after it.
    EXPECT_EQ(&Ball(4005), StarBall::Goal()) << "level 5 brings the ball in between";
    // The first ball took 8 stars, so 2 of the 10 remain. They must still count when the goal
    // changes because its ball was unlocked in another way.
    PlayerAccount::stars = 10;
    Ball(4005).SetUnlocked();
    EXPECT_EQ(&Ball(4008), StarBall::Goal());
    EXPECT_EQ(2, StarBall::Stars()) << "the stars won so far count towards the next ball";
}

TEST_F(BallOffers, EnoughStarsCompleteAllStarTasksAtOnce) {
    PlayerAccount::stars = 5;
    StarTask::GiveEarned();
    EXPECT_EQ(0, PlayerAccount::starTasksDone);
    const int prize = Worlds::Named("Aurora Fjord").id;
    // Each call of Worlds::Next moves on to another world, so the number of calls matters. This
    // loop goes through one whole round, in which the prize must not appear before its task is
    // done.
    for (size_t level = 0; level < Worlds::all.size(); ++level) EXPECT_NE(prize, Worlds::Next());
    PlayerAccount::stars = RemoteDataTable::Instance().starsPerTask.back();
    StarTask::GiveEarned();
    EXPECT_EQ(3, PlayerAccount::starTasksDone);
    EXPECT_TRUE(Ball(4013).IsUnlocked());
    // The new world comes up at once. Only the call after it returns to the front of the list.
    EXPECT_EQ(prize, Worlds::Next());
    EXPECT_EQ(Worlds::all.front().id, Worlds::Next()) << "then the worlds start again";
}

} // namespace
