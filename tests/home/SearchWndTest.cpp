#include "home/SearchWnd.h"

#include "core/Tutorial.h"
#include "support/StartedGame.h"

namespace {

TEST_F(StartedGame, ASearchSaysWhenItFindsNothing) {
    Start([] { Tutorial::Skip(); });
    auto window = SearchWnd::Open();
    for (const auto& [typed, findsNothing] : {std::pair("no such song", true), {"lant", false}, {" ", false}}) {
        window->Search(typed);
        Wait(0.1f);
        const auto row = window->scroll->object().Below<SearchNothing>();
        EXPECT_EQ(findsNothing, row && row->isShown()) << typed;
    }
}

} // namespace
