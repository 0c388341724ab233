/*
 * Tests a list that creates rows only while they are in view. The fixture registers two small
 * templates, and `ShowSongs` adds a function per row that fills it once it is needed. `Seen` reads
 * back the rows that exist, and the tests compare that text after scrolling, dragging, tapping and
 * changing the list. The expected texts follow from the row heights in the templates and the
 * list's gap, so changing either changes them.
 */
#include "ui/InfiniteScroll.h"

#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"
#include "support/Windowed.h"

namespace {

class TestRow final : public UIItemBase {
public:
    Ref<Button> btnGo;
    FIELDS(btnGo)
};
class TestTitle final : public UIItemBase {
public:
    Ref<Text> label;
    FIELDS(label)
};

} // namespace

// The registered names are those that the templates below give as `is`.
REGISTER(TestRow)
REGISTER(TestTitle)

namespace {

/// A list of 1,000 songs with a title above every ten, in a view 1000 units high.
class LongList : public Windowed {
protected:
    LongList() {
        // With the default gap of 24, a title takes up 100 units and a song 240. At the start, the
        // title is at 0 and the songs are at 100, 340, 580 and 820; the fifth would be at 1060,
        // outside the view of 1000.
        Put("TestRow", R"({ is: "TestRow", height: 216, width: 984, children: [{ name: "btnGo", is: "Button" }] })");
        Put("TestTitle", R"({ is: "TestTitle", height: 76, children: [{ name: "label", is: "Text" }] })");
        list = &SceneObject::New("list", UIRoot::Instance().SafeLayer(UILayer::Main))->Add<InfiniteScroll>();
        list->rect().height = 1000;
        for (int i = 0; i < 1000; ++i) songs.push_back(std::to_string(i));
    }

    void ShowSongs() {
        list->Clear();
        for (size_t i = 0; i < songs.size(); ++i) {
            if (i % 10 == 0) list->Add<TestTitle>([i](TestTitle& row) { row.label->text = fmt::format("from {}", i); });
            // The row keeps its own copy of the song, because the function runs later, when taps
            // may already have removed entries from `songs`.
            list->Add<TestRow>([this, song = songs[i]](TestRow& row) {
                row.btnGo->text = song;
                row.btnGo->onClick = [this, song, &row] {
                    ++taps;
                    std::erase(songs, song);
                    list->Remove(row.object());
                };
            });
        }
        Wait(0.1f);
    }

    /// Returns the texts of the visible rows, from top to bottom.
    std::string Seen() const {
        // The map sorts the rows by their distance from the top, whatever order the list holds
        // them in.
        std::map<float, std::string> lines;
        for (auto& row : list->object().AllBelow<TestRow>()) lines[row->rect().top] = row->btnGo->text;
        for (auto& row : list->object().AllBelow<TestTitle>()) lines[row->rect().top] = row->label->text;
        std::string all;
        for (auto& [top, text] : lines) all += text + ", ";
        return all;
    }
    void TapAt(float fromTop) const {
        // Heights grow upwards on the canvas, so the distance is taken off the upper edge. At the
        // start, 200 lands on the first song, which reaches from 100 to 316.
        const vec2 point(0, list->rect().inCanvas().high.y - fromTop);
        Feed(InputEvent::Press, point);
        Feed(InputEvent::Release, point);
    }

    Ref<InfiniteScroll> list;
    std::vector<std::string> songs;
    int taps = 0;
};

TEST_F(LongList, OnlyRowsInViewExist) {
    ShowSongs();
    EXPECT_EQ("from 0, 0, 1, 2, 3, ", Seen());
    // Titles count as rows too. Each group has 11 rows, so row 550 is the title of group 50, "from
    // 500".
    list->MoveTo(550);
    Wait(0.5f);
    EXPECT_EQ("from 500, 500, 501, 502, 503, ", Seen());
    // Position 0 is the far end of the list, not its start.
    list->scroll().SetPosition(0);
    Wait(0.1f);
    EXPECT_EQ("995, 996, 997, 998, 999, ", Seen());
    // The list has 1,100 rows by now, but only a few of them may exist as objects.
    EXPECT_GE(12u, list->scroll().content->childCount());

    // Two songs and their title are 556 units high, less than the view, so the old place in the
    // list no longer exists.
    songs.resize(2);
    ShowSongs();
    Wait(1);
    EXPECT_EQ("from 0, 0, 1, ", Seen()) << "a shorter list scrolls back into view";
    songs.clear();
    ShowSongs();
    EXPECT_EQ("", Seen());
    EXPECT_EQ("", log);
}

TEST_F(LongList, DraggingScrollsAndPressesNoButton) {
    ShowSongs();
    Feed(InputEvent::Press, {0, 0});
    for (float y = 0; y <= 240; y += 40) {
        Feed(InputEvent::Move, {0, y});
        Wait(0.02f);
    }
    // Holding still before the release keeps the list from rolling on, so it stays about 240 units
    // down. The title is then out of view and the fifth song is in it.
    Wait(0.2f);
    Feed(InputEvent::Release, {0, 240});
    Wait(0.2f);
    EXPECT_EQ("0, 1, 2, 3, 4, ", Seen());
    EXPECT_EQ(0, taps);
}

TEST_F(LongList, ATapThatStopsTheListPressesNothing) {
    ShowSongs();
    Feed(InputEvent::Press, {0, 0});
    for (float y = 0; y <= 300; y += 60) {
        Feed(InputEvent::Move, {0, y});
        Wait(0.02f);
    }
    // Released while still moving, unlike in the test above, so the list rolls on.
    Feed(InputEvent::Release, {0, 300});
    Wait(0.2f);
    ASSERT_GT(list->scroll().velocity, 300);
    const auto tapTheMiddle = [&] {
        // Finds the row nearest to the height where the drag began, since the rows there depend on
        // how far the list has rolled.
        const auto fromMiddle = [](auto& row) { return std::abs(row->rect().inCanvas().middle().y); };
        const auto rows = list->object().AllBelow<TestRow>();
        Tap(*(*std::ranges::min_element(rows, {}, fromMiddle))->btnGo);
        Wait(0.4f);
    };
    // The first tap only stops the list. The same tap on the resting list then presses the button.
    tapTheMiddle();
    EXPECT_EQ(0, list->scroll().velocity);
    EXPECT_EQ(0, taps);
    tapTheMiddle();
    EXPECT_EQ(1, taps);
}

TEST_F(LongList, ARowCanRemoveItselfWhenTapped) {
    ShowSongs();
    TapAt(200);
    // No frame passes between the two taps, so the second one arrives before the next song has
    // moved up.
    TapAt(200);
    Wait(0.4f);
    EXPECT_EQ(1, taps) << "the second tap was meant for the row that is gone";
    EXPECT_EQ("from 0, 1, 2, 3, 4, ", Seen());
    TapAt(200);
    Wait(0.2f);
    EXPECT_EQ("from 0, 2, 3, 4, 5, ", Seen());
    EXPECT_EQ("", log);
}

TEST_F(LongList, TheRowsOfAGroupShareAPanel) {
    auto panels = [&] {
        std::string all;
        for (auto& panel : list->object().AllBelow<Panel>())
            all += fmt::format("{} + {}, ", panel->rect().top, panel->rect().height);
        return all;
    };
    auto add = [&](int count) {
        for (int i = 0; i < count; ++i)
            list->Add<TestRow>(
                [this](TestRow& row) { row.btnGo->onClick = [this, &row] { list->Remove(row.object()); }; });
    };
    list->gap = 10;
    add(1);
    // The first row and the gap put the panel at 216 + 10 = 226. Its height is 20 + 216 + 10 + 216
    // + 20 = 482, with the margin at both ends and one gap between the rows.
    list->BeginGroup("card", 20);
    add(2);
    list->EndGroup();
    add(20);
    Wait(0.1f);
    EXPECT_EQ("226 + 482, ", panels()) << "the panel has a margin above and below";
    EXPECT_EQ(226 + 482 + 10, list->object().AllBelow<TestRow>()[3]->rect().top);
    // The first row of the group reaches from 246 to 462, so this tap removes it. One row with its
    // margins is left: 20 + 216 + 20 = 256.
    TapAt(300);
    Wait(0.1f);
    EXPECT_EQ("226 + 256, ", panels());
    list->scroll().SetPosition(0);
    Wait(0.1f);
    EXPECT_EQ("", panels()) << "panels out of view are removed";
    list->Clear();
    EXPECT_EQ("", log);
}

TEST_F(LongList, CanScrollSideways) {
    list->scroll().sideways = true;
    list->rect().width = 1000;
    std::vector<int> filled;
    // The size of 300 replaces the one from the template. With the gap, rows start every 324
    // units, so those at 0, 324, 648 and 972 begin within the view of 1000.
    for (int i = 0; i < 50; ++i) list->Add<TestRow>([&, i](TestRow&) { filled.push_back(i); }, 300);
    Wait(0.1f);
    EXPECT_EQ((std::vector{0, 1, 2, 3}), std::exchange(filled, {}));
    EXPECT_EQ(324, list->object().AllBelow<TestRow>()[1]->rect().left);
    list->MoveTo(20);
    Wait(0.5f);
    EXPECT_EQ(20 * 324, list->scroll().offset);
    // The view now ends at 6480 + 1000 = 7480, and row 23 starts at 7452, just inside it.
    EXPECT_EQ(23, filled.back());
}

TEST_F(LongList, NewRowsAtTheFrontDoNotMoveTheView) {
    ShowSongs();
    list->MoveTo(300, 0);
    Wait(0.1f);
    const std::string seen = Seen();
    const float offset = list->scroll().offset;
    for (int i = 0; i < 2; ++i) list->Add<TestTitle>([](TestTitle& row) { row.label->text = "new"; });
    // Moves the two rows that were just added at the end to the start. They take up 2 × (76 + 24)
    // = 200 units, and the offset has to grow by as much for the view to stay in place.
    list->ToFront(2);
    Wait(0.1f);
    EXPECT_EQ(seen, Seen());
    EXPECT_EQ(offset + 200, list->scroll().offset);
    list->MoveTo(0, 0);
    Wait(0.1f);
    EXPECT_TRUE(Seen().starts_with("new, new, from 0, ")) << Seen();
}

// The second round puts a row of the same type in the same place, so a list that mistook it for
// the old one would still show "old".
TEST_F(LongList, ShowsNewRowsInPlaceOfClearedOnes) {
    for (const char* text : {"old", "new"}) {
        list->Clear();
        list->Add<TestTitle>([text](TestTitle& row) { row.label->text = text; });
        list->MoveTo(0);
        Wait(0.5f);
        EXPECT_EQ(fmt::format("{}, ", text), Seen());
    }
}

TEST_F(LongList, ARowCanReplaceTheListWhileItIsFilled) {
    // Four rows need 960 units and fit into the view, so the list still has rows to fill when the
    // first one clears it.
    for (int i = 0; i < 4; ++i)
        list->Add<TestRow>([this](TestRow&) {
            list->Clear();
            list->Add<TestTitle>([](TestTitle& row) { row.label->text = "new"; });
        });
    Wait(0.1f);
    EXPECT_EQ("new, ", Seen());
}

TEST_F(LongList, ReportsAPullPastEitherEndOnRelease) {
    ShowSongs();
    std::string reported;
    auto pull = [&](float far) {
        Feed(InputEvent::Press, {0, 0});
        for (int i = 1; i <= 10; ++i) Feed(InputEvent::Move, {0, far * float(i) / 10});
        Wait(0.1f);
        // Read the label while the finger is down, because it is hidden again after the release.
        // `OnPull` adds its word after that, so the text also shows the order.
        auto label = list->object().Child("pull");
        reported += label->isShown() ? label->Get<Text>()->text : "";
        Feed(InputEvent::Release, {0, far});
        Wait(1);
    };
    // A negative distance drags downwards, past the top of the list.
    pull(-600);
    EXPECT_EQ("", std::exchange(reported, "")) << "`OnPull` isn't set yet";
    list->OnPull = [&](InfiniteScroll::ScrollDirection end) {
        reported += end == InfiniteScroll::Top ? " top" : " bottom";
    };
    // This pull is too short: the label appears, but letting go reports nothing. The longer one
    // below changes the label and calls `OnPull`.
    pull(-180);
    EXPECT_EQ("@list_pull", std::exchange(reported, ""));
    pull(-600);
    EXPECT_EQ("@list_release top", std::exchange(reported, ""));
    list->scroll().SetPosition(0);
    Wait(0.1f);
    pull(600);
    EXPECT_EQ("@list_release bottom", std::exchange(reported, ""));
    EXPECT_FALSE(list->object().Child("pull")->isShown());
    EXPECT_EQ("", log);
}

} // namespace
