/*
 * Exercises how windows open, cover each other, hide, close and take touches. Small test windows
 * write their callbacks to the shared `story`, and tests compare that text to check the exact
 * order of events. The fixture supplies the templates for most of these windows and empties the
 * story before each test. Message boxes and hints run on top of the test windows, with waits
 * between the steps because opening, fading and input take time. Several tests end by opening a
 * fresh page and tapping it, to show that no earlier window still blocks touches.
 */
#include "core/Windows.h"

#include "support/Windowed.h"
#include "ui/HintBoxWnd.h"
#include "ui/MessageBoxWnd.h"
#include "ui/UICommonReturn.h"
#include "ui/WindowHistory.h"

#include <SDL_keycode.h>

namespace {

// Shared by all windows and tests here. The fixture empties it for each test, and `std::exchange`
// reads and empties it in one go, so each check sees only what is new.
std::string story; ///< what has happened to the windows, in order

/// A window with one button. Adds to `story` when it opens, closes or changes.
template <class Self>
class RecordingWnd : public WindowBase<Self> {
public:
    Ref<Button> btnGo;
    FIELDS(btnGo)

protected:
    void OnOpen() override { AddToStory("opens"); }
    void OnShow() override { AddToStory("shows"); }
    void OnHide() override { AddToStory("hides"); }
    void OnClose() override { AddToStory("closes"); }
    void OnActive() override { AddToStory("is active"); }
    void OnInactive() override { AddToStory("is inactive"); }
    // `this->` is needed because the base class depends on the template parameter, so a plain
    // `object()` would not be looked up there.
    void AddToStory(std::string_view what) { story += fmt::format("{} {}, ", this->object().name, what); }
};
class PageWnd final : public RecordingWnd<PageWnd> {};
class UpperWnd final : public RecordingWnd<UpperWnd> {
public:
    // Receives the value passed to `Open`. It runs after `OnOpen` but before the window becomes
    // active, as the expected story shows.
    void OnValue(const int& number) { AddToStory(fmt::format("gets {}", number)); }
};
/// Closes itself while it opens.
class HastyWnd final : public WindowBase<HastyWnd> {
protected:
    void OnOpen() override {
        // Closing here doesn't leave the function, so the next line still runs. `Open` then has no
        // window to return.
        Close();
        story += "went on, ";
    }
};
/// Refuses to close until it gets an answer.
class StubbornWnd final : public RecordingWnd<StubbornWnd> {
public:
    bool isAnswered = false;

protected:
    // Replaces the recording version, so closing this window adds no "closes" to the story.
    void OnClose() override {
        if (!isAnswered) StayOpen();
    }
};
// A box rather than a page, for the test that touches beside it.
class SmallWnd final : public WindowBase<SmallWnd, WindowKind::Box> {};

} // namespace

REGISTER(PageWnd)
REGISTER(UpperWnd)
REGISTER(HastyWnd)
REGISTER(StubbornWnd)
REGISTER(SmallWnd)

namespace {

/// Provides templates with one button for the test's windows.
class OpenWindows : public Windowed {
protected:
    OpenWindows() {
        // The doubled braces are literal braces for `fmt::format`; only `{}` is replaced by the
        // name. The child's name matches the `btnGo` field the tests use.
        for (std::string_view name : {"PageWnd", "UpperWnd", "HastyWnd", "StubbornWnd"})
            Put(name, fmt::format(R"({{ is: "{}", children: [
                {{ name: "btnGo", is: "Button", width: 300, height: 300 }} ] }})",
                                  name));
        story.clear();
    }

    /// Closes all windows. Returns true if a new page reacts to taps.
    static bool TouchesWork() {
        // Gives running animations a second to finish before everything is closed.
        Wait(1);
        WindowRegistry::CloseAll();
        int taps = 0;
        auto page = PageWnd::Open();
        page->btnGo->onClick = [&] { ++taps; };
        Wait(0.1f);
        Tap(*page->btnGo);
        Wait(0.1f);
        return taps == 1;
    }
};

TEST_F(OpenWindows, TheTopmostPageIsActive) {
    EXPECT_FALSE(PageWnd::Instance());
    auto page = PageWnd::Open();
    EXPECT_EQ("PageWnd opens, PageWnd is active, ", std::exchange(story, ""));
    EXPECT_TRUE(UpperWnd::Name().Open(7));
    // The new window opens and gets its value first. Only then does the old one become inactive,
    // followed by the new one becoming active.
    EXPECT_EQ("UpperWnd opens, UpperWnd gets 7, PageWnd is inactive, UpperWnd is active, ", std::exchange(story, ""));
    MessageBoxWnd::Show(*page, {.content = "over both"});
    EXPECT_EQ("", story) << "a box leaves the window below it active";
    MessageBoxWnd::Instance()->Close();

    // Opening a window that is already open shows the existing one again, so the story says
    // "shows" and not "opens".
    PageWnd::Open();
    EXPECT_EQ("PageWnd shows, UpperWnd is inactive, PageWnd is active, ", std::exchange(story, ""))
        << "the same window comes to the front";
    EXPECT_EQ(page, PageWnd::Instance());
    page->Hide();
    // Hiding passes the activity on before "hides" is recorded, whereas closing, further down,
    // records "closes" first.
    EXPECT_EQ("PageWnd is inactive, UpperWnd is active, PageWnd hides, ", std::exchange(story, ""));
    page->Show();
    story.clear();
    page->Close();
    EXPECT_EQ("PageWnd closes, PageWnd is inactive, UpperWnd is active, ", std::exchange(story, ""));
    EXPECT_FALSE(PageWnd::Instance());

    EXPECT_FALSE(HastyWnd::Name().Open());
    EXPECT_EQ("went on, ", std::exchange(story, ""));
    // The names passed to `CloseAll` are the windows to spare.
    WindowRegistry::CloseAll({"UpperWnd"});
    EXPECT_TRUE(UpperWnd::Instance());
    EXPECT_EQ("", log);
}

TEST_F(OpenWindows, AWindowCanRefuseToCloseUnlessAllClose) {
    // The first round lets the window agree and closes it normally. The second leaves it refusing,
    // and `CloseAll` must close it all the same.
    for (bool answers : {true, false}) {
        auto window = StubbornWnd::Open();
        window->Close();
        // An assertion, because the window is used right after this and must still exist.
        ASSERT_TRUE(window);
        EXPECT_EQ(window.get(), WindowRegistry::ActiveWindow().get());
        window->isAnswered = answers;
        answers ? window->Close() : WindowRegistry::CloseAll();
        EXPECT_FALSE(window) << answers;
    }
    EXPECT_TRUE(TouchesWork());
}

TEST_F(OpenWindows, AHiddenWindowReturnsWhenTheOneAboveCloses) {
    auto page = PageWnd::Open();
    auto upper = UpperWnd::Open();
    // Hiding the page alone would leave it hidden. This entry makes closing the upper window show
    // it again.
    upper->returnsTo.emplace_back(page.get());
    page->Hide();
    upper->Close();
    EXPECT_TRUE(page->isShown());
    EXPECT_EQ(page.get(), WindowRegistry::ActiveWindow().get());
}

TEST_F(OpenWindows, TheSharedBackButtonClosesOnlyItsWindow) {
    auto page = PageWnd::Open();
    auto upper = UpperWnd::Open();
    // The bar is requested after the window has opened, so the window is shown once more for the
    // change to take effect.
    upper->sharedBars |= Window::Return;
    upper->Show();
    Wait(0.4f);
    // Kept from before the tap, so that the bar can still be checked after its window is gone.
    const auto bar = UIRoot::Instance().CommonReturn();
    Tap(*bar->Get<UICommonReturn>()->btnBack);
    Wait(0.1f);
    EXPECT_FALSE(upper);
    EXPECT_TRUE(page);
    EXPECT_FALSE(bar->isActive());
}

TEST_F(OpenWindows, EachOpeningIsCounted) {
    // `times` is also the expected total: each round opens the page twice but adds one.
    for (int times : {1, 2}) {
        PageWnd::Open();
        PageWnd::Open(); // doesn't count, because the page is already open
        EXPECT_EQ(times, WindowHistory::TimesOpened("PageWnd"));
        PageWnd::Instance()->Close();
    }
    EXPECT_NE("", WindowHistory::LastOpened("PageWnd"));
}

TEST_F(OpenWindows, ABoxWithoutButtonsFadesByItself) {
    auto page = PageWnd::Open();
    MessageBoxWnd::Show(*page, {.content = "Saved", .ok = ""});
    // The box is still fully visible after 1.2 seconds, is fading at 1.8, and is gone at 2.3.
    Wait(1.2f);
    EXPECT_EQ(1, MessageBoxWnd::Instance()->group().alpha);
    Wait(0.6f);
    EXPECT_LT(MessageBoxWnd::Instance()->group().alpha, 1);
    Wait(0.5f);
    EXPECT_FALSE(MessageBoxWnd::Instance());
}

TEST_F(OpenWindows, BackClosesOnlyTheTopmostWindow) {
    auto page = PageWnd::Open();
    UpperWnd::Open();
    int refused = 0;
    MessageBoxWnd::Show(*page, {.content = "Stay?", .cancel = "No", .onCancel = [&] { ++refused; }});
    // Escape stands for the back button. The 0.4 seconds after each press also give the windows
    // time to accept the next one, as the first press comes too early and is ignored.
    auto back = [] {
        Input::Feed({.kind = InputEvent::KeyDown, .key = SDLK_ESCAPE});
        Input::Feed({.kind = InputEvent::KeyUp, .key = SDLK_ESCAPE});
        Wait(0.4f);
    };
    back();
    EXPECT_EQ(0, refused) << "the window has only just opened";
    back();
    // Back counts as the answer "No", so the box calls `onCancel` as it closes. The next presses
    // close the upper window and then the page.
    EXPECT_EQ(1, refused);
    EXPECT_TRUE(UpperWnd::Instance());
    back();
    EXPECT_FALSE(UpperWnd::Instance());
    back();
    EXPECT_FALSE(page);
}

TEST_F(OpenWindows, TouchingNextToABoxClosesIt) {
    Put("SmallWnd", R"({ is: "SmallWnd", children: [
        { name: "Veil", is: "Panel", blocks: true }, { name: "box", is: "Panel", width: 400, height: 400 } ] })");
    SmallWnd::Open();
    Wait(1);
    // The box is 400 high around the middle, so its edge is at 200: 190 is inside and 210 outside.
    // The inside touch comes first because the other one closes the box.
    for (const auto& [place, isOpen] : {std::pair(vec2(0, 190), true), std::pair(vec2(0, 210), false)}) {
        Feed(InputEvent::Press, place);
        Feed(InputEvent::Release, place);
        Wait(0.5f);
        EXPECT_EQ(isOpen, bool(SmallWnd::Instance()));
    }
}

TEST_F(OpenWindows, ABoxTakesOnlyOneAnswer) {
    auto page = PageWnd::Open();
    int yes = 0, no = 0, behind = 0;
    page->btnGo->onClick = [&] { ++behind; };
    auto ask = [&] {
        MessageBoxWnd::Show(
            *page,
            {.title = "Go?", .content = "Really?", .cancel = "No", .onOk = [&] { ++yes; }, .onCancel = [&] { ++no; }});
    };
    ask();
    Wait(0.1f);
    // Comes 0.1 seconds after opening, which is too early to count as an answer.
    Tap(*MessageBoxWnd::Instance()->btnOk);
    Wait(0.1f);
    EXPECT_EQ(0, yes) << "the box is still opening";
    Wait(0.5f);
    Tap(*MessageBoxWnd::Instance()->btnOk);
    // A second tap in the same frame must neither answer again nor reach the page's button behind
    // the box.
    Tap(*MessageBoxWnd::Instance()->btnOk);
    Wait(0.1f);
    EXPECT_FALSE(MessageBoxWnd::Instance());
    ask();
    Wait(0.5f);
    // The close button counts as "No", which gives the single `no` below.
    Tap(*MessageBoxWnd::Instance()->btnClose);
    Wait(0.1f);
    EXPECT_THAT((std::array{yes, no, behind}), testing::ElementsAre(1, 1, 0));
    EXPECT_TRUE(TouchesWork());
    EXPECT_EQ("", log);
}

TEST_F(OpenWindows, AQuestionIsInFrontOfTheWindowThatAsks) {
    for (UILayer layer : {UILayer::SubWindow, UILayer::Common, UILayer::Guide}) {
        auto page = PageWnd::Open();
        page->layer = layer;
        page->object().SetParent(UIRoot::Instance().SafeLayer(layer), false);
        // Makes the page catch touches over its whole area, so a box placed behind it would never
        // get the tap.
        page->object().GetOrAdd<Rect>().blocks = true;
        int answers = 0;
        MessageBoxWnd::Show(*page, {.content = "Go?", .onOk = [&] { ++answers; }});
        Wait(0.5f);
        Tap(*MessageBoxWnd::Instance()->btnOk);
        Wait(0.1f);
        EXPECT_EQ(1, answers) << Names::Of(layer);
        page->Close();
    }
}

TEST_F(OpenWindows, WindowsOpenBehindTheLoadingScreen) {
    const auto cover = WindowRegistry::Open("LoadingWnd");
    // A smaller layer is further back, so the page must get a smaller one than the loading screen.
    EXPECT_LT(PageWnd::Open()->layer, cover->layer);
}

TEST_F(OpenWindows, AnAnswerCanOpenTheNextQuestion) {
    auto page = PageWnd::Open();
    MessageBoxWnd::Show(*page,
                        {.content = "First?", .onOk = [&] { MessageBoxWnd::Show(*page, {.content = "Second?"}); }});
    Wait(0.5f);
    Tap(*MessageBoxWnd::Instance()->btnOk);
    Wait(0.5f);
    ASSERT_TRUE(MessageBoxWnd::Instance());
    EXPECT_EQ("Second?", MessageBoxWnd::Instance()->content->text);
}

TEST_F(OpenWindows, AQuestionStaysOpenWhenTheSceneChanges) {
    int answers = 0;
    // Has no parent in the interface, so it belongs to the scene and goes away when another is
    // loaded.
    auto& asker = SceneObject::New("asker")->Add<Rect>();
    MessageBoxWnd::Show(asker, {.content = "Still there?", .onOk = [&] { ++answers; }});
    Wait(0.5f);
    Scenes::Load("nowhere");
    Wait(0.1f);
    ASSERT_TRUE(MessageBoxWnd::Instance()) << "the next scene decides what to close";
    Tap(*MessageBoxWnd::Instance()->btnOk);
    Wait(0.1f);
    // The asker is gone, so its callback must not run, although the tap still closes the box.
    EXPECT_EQ(0, answers);
    EXPECT_FALSE(MessageBoxWnd::Instance());
    EXPECT_TRUE(TouchesWork());
}

TEST_F(OpenWindows, AFadingWindowIgnoresTaps) {
    auto page = PageWnd::Open();
    int taps = 0;
    page->btnGo->onClick = [&] {
        ++taps;
        page->FadeClose();
    };
    Wait(0.1f);
    // Six taps in all. The first starts the fade, and the other five arrive while the window is
    // fading or gone, so only one is counted and the window closes once.
    for (int i = 0; i < 3; ++i) {
        Tap(*page->btnGo);
        Tap(*page->btnGo);
        Wait(0.1f);
    }
    Wait(0.5f);
    EXPECT_FALSE(PageWnd::Instance());
    EXPECT_EQ(1, taps);
    EXPECT_EQ("PageWnd opens, PageWnd is active, PageWnd closes, PageWnd is inactive, ", story);
    EXPECT_TRUE(TouchesWork());
}

TEST_F(OpenWindows, BlockedTouchesWorkAgainAfterAWhile) {
    // Nothing lifts the block again. The tap after 1 second is lost, while the one after 6.5
    // seconds works, so the block must have ended by itself in between.
    UIRoot::Instance().BlockTouches(true);
    auto page = PageWnd::Open();
    int taps = 0;
    page->btnGo->onClick = [&] { ++taps; };
    Wait(1);
    Tap(*page->btnGo);
    Wait(5.5f);
    EXPECT_EQ(0, taps);
    Tap(*page->btnGo);
    Wait(0.1f);
    EXPECT_EQ(1, taps);
}

// Joins the texts of all visible hints. A hint must have been shown before, because the window is
// used without a check; it stays open even when its hints have faded.
std::string ShownHints() {
    std::string all;
    for (auto& text : HintBoxWnd::Instance()->object().AllBelow<Text>()) all += text->text;
    return all;
}

TEST_F(OpenWindows, AHintDisappearsWithItsPage) {
    PageWnd::Open();
    HintBoxWnd::Show("about the page");
    Wait(0.5f);
    // Requested just before the next page opens, so it belongs to that page and survives, while
    // the half-second-old hint disappears.
    HintBoxWnd::Show("about the next");
    UpperWnd::Open();
    Wait(0.5f);
    EXPECT_EQ("about the next", ShownHints());
}

TEST_F(OpenWindows, AHintAppearsWhereItCoversNothing) {
    for (const float height : {300.0f, 900.0f}) {
        auto page = PageWnd::Open();
        page->btnGo->rect().height = height;
        HintBoxWnd::Show("next to it");
        Wait(0.5f);
        const Area line = HintBoxWnd::Instance()->object().Below<Text>()->rect().inCanvas();
        EXPECT_FALSE(line.Overlaps(page->btnGo->rect().inCanvas())) << height;
        // The allowed distance grows with the button: 250 for a height of 300, and 550 for 900.
        EXPECT_LT(std::abs(line.middle().y), height / 2 + 100) << "the hint is near the middle";
        WindowRegistry::CloseAll();
    }
}

TEST_F(OpenWindows, ARepeatedHintIsShownOnlyOnce) {
    PageWnd::Open();
    for (int i = 0; i < 4; ++i) {
        HintBoxWnd::Show("copied");
        Wait(1);
        // A repeat that was added as a second line would read "copiedcopied".
        EXPECT_EQ("copied", ShownHints());
    }
    Wait(4);
    EXPECT_EQ("", ShownHints());
}

TEST_F(OpenWindows, AHintStaysAtLeastAsLongAsTheOneBefore) {
    PageWnd::Open();
    HintBoxWnd::Show("long", 5);
    HintBoxWnd::Show("next");
    Wait(4.5f);
    // "next" was given no duration, yet it is still there after 4.5 seconds because "long" was
    // asked to stay for 5.
    EXPECT_EQ("longnext", ShownHints());
    Wait(2);
    EXPECT_EQ("", ShownHints());
}

TEST_F(OpenWindows, HintsAppearOneByOneAndFade) {
    auto page = PageWnd::Open();
    page->btnGo->rect().height = Canvas::Size().y; // so tall that hints may cover it
    HintBoxWnd::Show("a");
    Wait(0.1f);
    EXPECT_EQ("a", ShownHints());
    for (const char* text : {"b", "c", "d", "e"}) Windows::HintBoxWnd.Open(text);
    Wait(0.1f);
    // The four new hints don't appear at once; after 0.1 seconds "a" is still alone.
    EXPECT_EQ("a", ShownHints());
    Wait(0.7f);
    EXPECT_EQ("acd", ShownHints()) << "only two hints can wait, so `b` and `e` are skipped";
    HintBoxWnd::Show("f");
    Wait(0.5f);
    EXPECT_EQ("cdf", ShownHints());
    int taps = 0;
    page->btnGo->onClick = [&] { ++taps; };
    Tap(*page->btnGo);
    Wait(4);
    EXPECT_EQ("", ShownHints());
    EXPECT_EQ(1, taps) << "touches go through hints";
    EXPECT_EQ("", log);
}

} // namespace
