/*
 * Checks that the button in the row of tips takes the player's words along from one search window
 * to the next, and that the same kind of row at home starts with an empty field.
 */
#include "home/SearchWnd.h"

#include "core/Tutorial.h"
#include "home/DIYSearchWnd.h"
#include "home/DIYSongRows.h"
#include "home/MainUIWnd.h"
#include "support/StartedGame.h"

namespace {

TEST_F(StartedGame, ASearchContinuesInThePlayersMusicFolder) {
    Start([] { Tutorial::Skip(); });
    auto window = SearchWnd::Open();
    window->Search("paper boats");
    Wait(0.1f);
    window->scroll->object().Below<DIYSongTipsItem>()->btnFind->Click();
    Wait(0.1f);
    ASSERT_TRUE(DIYSearchWnd::Instance());
    EXPECT_EQ("paper boats", DIYSearchWnd::Instance()->input->text);
    // The windows differ in type, so both become Ref<Window> to share one loop.
    for (auto& one : {Ref<Window>(DIYSearchWnd::Instance()), Ref<Window>(window)}) one->Close();
    Wait(0.1f);
    MainUIWnd::Instance()->allSongs->object().Below<DIYSongTipsItem>()->btnFind->Click();
    Wait(0.1f);
    EXPECT_EQ("", DIYSearchWnd::Instance()->input->text) << "the list at home reuses the row";
}

} // namespace
