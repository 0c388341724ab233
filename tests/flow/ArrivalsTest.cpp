/*
 * Checks which greeting is picked from a small fixed list whose conditions the tests switch by
 * hand. The order of the list decides between greetings that are due, the calendar decides when a
 * closed offer returns, and songsPlayed decides whether a second greeting may open after the
 * first.
 */
#include "flow/Arrivals.h"

#include "core/Tutorial.h"
#include "play/RunResult.h"
#include "support/StartedGame.h"

namespace {

bool isGiftDue, isOfferDue;
constexpr Arrivals::Greeting greetings[] = {
    {{"Gift"}, [] { return isGiftDue; }}, {{"Offer"}, [] { return isOfferDue; }, true}, {{"Tip"}, [] { return true; }}};

class ArrivalsTest : public StartedGame {
protected:
    ArrivalsTest() {
        Start([] { Tutorial::Skip(); });
    }
    static std::string_view Next() { return Arrivals::Next(greetings)->window; }
};

TEST_F(ArrivalsTest, GreetingsOpenInOrderAndClosedOffersWaitAWeek) {
    isGiftDue = isOfferDue = true;
    EXPECT_EQ("Gift", Next());
    isGiftDue = false;
    EXPECT_EQ("Offer", Next());

    Calendar::Set(Calendar::At(2026, 3, 1, 12));
    Arrivals::HideForAWeek({"Offer"});
    // The week is counted to the hour: closed on 1 March at 12:00, the offer is still hidden on 8
    // March at 11:00 and back at 12:00.
    for (auto [moment, expected] :
         {std::pair(Calendar::At(2026, 3, 1, 13), "Tip"),
          {Calendar::At(2026, 3, 8, 11), "Tip"},
          {Calendar::At(2026, 3, 8, 12), "Offer"},
          {Calendar::At(2026, 2, 1), "Offer"}}) { // the clock was wrong when the offer was closed
        Calendar::Set(moment);
        EXPECT_EQ(expected, Next()) << Calendar::Text(moment);
    }
}

TEST_F(ArrivalsTest, MostGreetingsWaitForAnotherSong) {
    isGiftDue = true;
    constexpr Arrivals::Greeting welcome{
        .window = {"Welcome"}, .isDue = [] { return true; }, .opensWithoutNewSong = true};
    Arrivals::Greet(greetings);
    EXPECT_TRUE(WasLogged("Gift"));
    EXPECT_FALSE(Arrivals::Next(greetings));
    EXPECT_TRUE(Arrivals::Next({&welcome, 1}));
    ++songsPlayed;
    EXPECT_EQ("Gift", Next());
}

} // namespace
