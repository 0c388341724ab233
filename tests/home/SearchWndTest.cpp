#include "home/SearchWnd.h"

#include "core/Tutorial.h"
#include "engine/ui/Touch.h"
#include "support/StartedGame.h"

namespace {

TEST_F(StartedGame, ASearchWithoutSuccessSaysSoWhateverStoodInThatRowBefore) {
    Start([] { Tutorial::Skip(); });
    auto window = SearchWnd::Open();
    int pressed = 0;
    window->scroll->Clear();
    window->scroll->Add<SearchNothing>(
        [&](SearchNothing& row) { row.Show("folder", "@own_song_none", "", [&] { ++pressed; }); });
    Wait(0.1f);
    window->Search("no song is called so");
    Wait(0.1f);
    const auto row = window->scroll->object().Below<SearchNothing>();
    ASSERT_TRUE(row);
    EXPECT_EQ("@search_nothing", row->mTitle->text);
    row->object().Get<Touch>()->onClick({});
    EXPECT_EQ(0, pressed);
}

} // namespace
