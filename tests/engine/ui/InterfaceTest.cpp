/*
 * Plays the part of a player's fingers, mouse and keyboard and checks what the interface does. A
 * test builds objects from a template text, feeds events in canvas units, runs frames and then
 * looks at areas, counters or a string in which callbacks leave their words. The origin is the
 * middle of the canvas and y points up, so the corners are at ±540 and ±960. Input is fed first
 * and its effects are checked after a Step, while areas and Canvas::Hit can be asked at once, even
 * right after a change to the layout.
 */
#include "engine/Loop.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/object/Template.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Gestures.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Progress.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Touch.h"

#include <gmock/gmock.h>

#include <SDL.h>

namespace {

/// A screen of 1080 × 1920 units that can be touched.
class Interface : public testing::Test {
protected:
    Interface() {
        Loop::Reset();
        Screen::Open({.size = {540, 960}, .draws = false});
        // Collects what is more serious than Info, so an empty `log` means that no fault was
        // reported.
        Log::Listen([this](Log::Level level, std::string_view line) {
            if (level != Log::Level::Info) log += std::string(line) + "\n";
        });
        canvas = SceneObject::New("canvas");
        canvas->Add<Canvas>();
    }
    ~Interface() override {
        // The listener refers to this object, so it has to go before `log` is destroyed.
        Log::Listen(nullptr);
        Loop::Reset();
    }

    /// Adds a template to the canvas and runs one frame.
    Ref<SceneObject> Show(std::string_view text) {
        // Places a copy on the canvas, as the game does with a named template, and destroys the
        // original so that it doesn't stay behind as a second set of objects.
        auto original = Templates::Build(*Node::Parse(text, "test.json"));
        auto object = Instantiate(original, canvas);
        original->Destroy();
        Loop::Step(0.01f);
        return object;
    }

    void Feed(InputEvent::Kind kind, vec2 units, int finger = 0) {
        Input::Feed({.kind = kind, .finger = finger, .position = Canvas::ToPixels(units)});
    }
    // Presses and releases without a frame in between. The caller has to run Step before it looks
    // for the effect.
    void Tap(const Ref<SceneObject>& object) {
        const vec2 middle = Rect::Of(*object)->inCanvas().middle();
        Feed(InputEvent::Press, middle);
        Feed(InputEvent::Release, middle);
    }
    // A frame lasts 0.02 s, so the counts in the tests are times: Step(5) is 0.1 s and Step(60) is
    // 1.2 s.
    static void Step(int times = 1) {
        for (int i = 0; i < times; ++i) Loop::Step(0.02f);
    }

    Ref<SceneObject> canvas;
    std::string log;
};

Area At(const Ref<SceneObject>& object) { return Rect::Of(*object)->inCanvas(); }

// Compares the two corners with a tolerance of 0.01 units, and prints the actual area if they
// don't match.
MATCHER_P2(Spans, low, high, "") {
    *result_listener << "from " << arg.low.x << " " << arg.low.y << " to " << arg.high.x << " " << arg.high.y;
    return distance(arg.low, low) < 0.01f && distance(arg.high, high) < 0.01f;
}

TEST_F(Interface, TemplatesCanLeaveOutEdgesAndSizes) {
    auto page = Show(R"({ is: "Rect", children: [
        { name: "corner", width: 100, height: 50, left: 48, top: 40 },
        { name: "bar", left: 48, right: 48, bottom: 0, height: 20 },
        { name: "page", top: 200 },
        { name: "button", is: "Button", kind: "icon", icon: "home", bottom: 10 },
        { name: "half", anchorLow: [0.5, 0], height: 10, position: [0, 7, 0] },
        { name: "card", width: 200, height: 100, scale: 2, children: [{ name: "inside", width: 10, height: 10, left: 0, top: 0 }] } ] })");
    EXPECT_THAT(At(page), Spans(vec2(-540, -960), vec2(540, 960)));
    // left: -540 + 48 = -492, top: 960 - 40 = 920. The size of 100 × 50 gives the other corner.
    EXPECT_THAT(At(page->Child("corner")), Spans(vec2(-492, 870), vec2(-392, 920)));
    EXPECT_THAT(At(page->Child("bar")), Spans(vec2(-492, -960), vec2(492, -940)));
    // Just the top edge is given, so the other three sides stay on those of the parent, and the
    // top is 960 - 200 = 760.
    EXPECT_THAT(At(page->Child("page")), Spans(vec2(-540, -960), vec2(540, 760)));
    // The template gives no size, so the icon button brings its own 96 × 96 and is centred where
    // no edge is named.
    EXPECT_THAT(At(page->Child("button")), Spans(vec2(-48, -950), vec2(48, -854)));
    // The low anchor of 0.5 starts the object in the middle of the page, and a height of 10 around
    // y = 7 reaches from 2 to 12.
    EXPECT_THAT(At(page->Child("half")), Spans(vec2(0, 2), vec2(540, 12)));
    // Scaled by 2, the card reaches from (-200, -100) to (200, 100), and the 10 units of the inner
    // object become 20.
    EXPECT_THAT(At(page->Child("card/inside")), Spans(vec2(-200, 80), vec2(-180, 100)));
    page->Child("card")->SetActive(false);
    // The page now ends at 540 - 80 = 460, so the bar ends at 460 - 48 = 412. The middle of the
    // page moves by -40, and the card moves with it.
    page->Get<Rect>()->right = 80;
    EXPECT_THAT(At(page->Child("bar")), Spans(vec2(-492, -960), vec2(412, -940)));
    EXPECT_THAT(At(page->Child("card/inside")), Spans(vec2(-240, 80), vec2(-220, 100)))
        << "hidden objects are placed, too";
    EXPECT_EQ("", log);
}

TEST_F(Interface, RowsFillTheirWidthAndGridsFitTheirCells) {
    auto row = Show(R"({ is: "Row", width: 500, height: 100, gap: 10, padding: [20, 0, 20, 0], children: [
        { name: "icon", width: 40, height: 40 }, { name: "label", left: 0, right: 0 }, { name: "hidden", active: false, width: 90 },
        { name: "value", width: 100, height: 60, bottom: 0 }, { name: "mark", floats: true, width: 8, right: 0 } ] })");
    EXPECT_THAT(At(row->Child("icon")), Spans(vec2(-230, -20), vec2(-190, 20)));
    // The padding leaves 500 - 2 × 20 = 460 units. The icon, the value and two gaps take 40 + 100
    // + 20 of them, so the label gets 300. The hidden child takes neither room nor a gap.
    EXPECT_THAT(At(row->Child("label")), Spans(vec2(-180, -50), vec2(120, 50)));
    EXPECT_THAT(At(row->Child("value")), Spans(vec2(130, -50), vec2(230, 10)));
    // A floating child ignores the padding and its neighbours: it ends at the edge of the row,
    // 250, and starts 8 units before it.
    EXPECT_THAT(At(row->Child("mark")), Spans(vec2(242, -50), vec2(250, 50)));
    row->Get<Row>()->along = Line::End;
    row->Child("label")->SetActive(false);
    // Packed towards the end, the value keeps 130 to 230, and the icon ends one gap before it, at
    // 120.
    EXPECT_THAT(At(row->Child("icon")), Spans(vec2(80, -20), vec2(120, 20)));

    auto grid = Show(R"({ is: "Grid", columns: 2, gap: 10, children: [
        { width: 100, height: 50 }, { width: 80, height: 70 }, { name: "last", width: 100, height: 70 } ] })");
    // The columns share the largest width and both rows are 70 high: 2 × 100 + 10 = 210 by 2 × 70
    // + 10 = 150, centred on the canvas.
    EXPECT_THAT(At(grid), Spans(vec2(-105, -75), vec2(105, 75)));
    EXPECT_THAT(At(grid->Child("last")), Spans(vec2(-105, -75), vec2(-5, -5)));
}

TEST_F(Interface, ArabicLabelsAreToTheRightOfTheirNumbers) {
    auto row = Show(R"({ is: "Row", children: [
        { name: "label", is: "Text" }, { width: 20 }, { name: "number", is: "Text", text: "12" } ] })");
    // Digits alone have no direction of writing. "68" therefore comes after the Arabic word, to
    // show that the row returns to its usual order.
    for (const auto& [label, isOnRight] : {std::pair("Best", false), {"الأفضل", true}, {"68", false}}) {
        row->Child("label")->Get<Text>()->text = label;
        const auto left = [&](const char* name) { return Rect::Of(*row->Child(name))->inCanvas().low.x; };
        EXPECT_EQ(isOnRight, left("label") > left("number")) << label;
    }
}

TEST_F(Interface, AFaultyTemplateOpensAndItsFaultsAreLogged) {
    Templates::Put("Faulty", *Node::Parse(R"({ is: "Rect", children: [
        { name: "label", is: "Text", style: "tittle", text: "It stands" },
        { name: "button", is: "Button", icon: "hous", wide: 3 },
        { use: "Faulty" } ] })",
                                          "Faulty.json"));
    auto page = Instantiate("Faulty", canvas);
    EXPECT_EQ("It stands", page->Child("label")->Get<Text>()->text);
    // The child that uses its own template still counts as a child, but the nesting stops there
    // instead of going on without end.
    EXPECT_EQ(3u, page->childCount());
    for (const char* line :
         {"Faulty.json:2: \"style\" can't have this value: \"tittle\"",
          "Faulty.json:3: \"icon\" can't have this value: \"hous\"", "Faulty.json:3: unknown field \"wide\"",
          "Faulty.json:4: the template \"Faulty\" contains itself"})
        EXPECT_THAT(log, testing::HasSubstr(line));
}

TEST_F(Interface, RepeatedTapsMissTheButtonBelow) {
    auto page = Show(R"({ is: "Rect", children: [
        { name: "below", is: "Button", width: 300, height: 300 }, { name: "above", is: "Button", width: 300, height: 300 } ] })");
    int below = 0, above = 0;
    page->Child("below")->Get<Button>()->onClick = [&] { ++below; };
    page->Child("above")->Get<Button>()->onClick = [&] {
        ++above;
        page->Child("above")->Destroy();
    };
    Tap(page->Child("above"));
    Tap(page->Child("above"));
    // These taps are 0.16 s apart and go on for 0.8 s, yet after a rest of 0.4 s a tap counts. The
    // wait must therefore run from the latest tap, not from the moment when the upper button
    // disappeared.
    for (int tap = 0; tap < 5; ++tap) {
        Step(8);
        Tap(page->Child("below"));
    }
    Step(20);
    EXPECT_EQ(1, above);
    EXPECT_EQ(0, below) << "the player hadn't seen the lower button yet";
    Tap(page->Child("below"));
    Step(5);
    EXPECT_EQ(1, below);
}

TEST_F(Interface, ADoubleTapMissesTheWindowItOpens) {
    const auto button = R"({ is: "Rect", children: [{ name: "go", is: "Button", width: 300, height: 300 }] })";
    auto first = Show(button);
    Ref<SceneObject> second;
    int taps = 0;
    first->Child("go")->Get<Button>()->onClick = [&] {
        // The copy puts its button exactly over the first one, so a tap on the middle of the first
        // hits the new button.
        second = Instantiate(first, canvas);
        second->Child("go")->Get<Button>()->onClick = [&] { ++taps; };
    };
    for (int tap = 0; tap < 2; ++tap) {
        Tap(first->Child("go"));
        Step(5);
    }
    EXPECT_EQ(0, taps) << "the player hasn't seen the new button yet";
    Step(20);
    Tap(first->Child("go"));
    Step(5);
    EXPECT_EQ(1, taps);
}

TEST_F(Interface, TapsNextToASmallButtonStillPressIt) {
    auto card = Show(R"({ is: ["Rect", "Touch"], width: 800, height: 300, children: [
        { name: "switch", is: "Toggle", left: 100 }, { name: "tiny", is: "Button", left: 212, width: 40, height: 40 } ] })");
    // Gives the card a click of its own, so that a tap which misses both controls has somewhere to
    // land.
    card->Get<Touch>()->onClick = [](const Pointer&) {};
    const Area one = At(card->Child("switch")), other = At(card->Child("tiny"));
    struct {
        vec2 point;
        Ref<SceneObject> meant;
    } const cases[] = {{vec2(one.middle().x, one.high.y + 10), card->Child("switch")},
                       {vec2(one.middle().x, one.high.y + 20), card},
                       {vec2(other.high.x + 20, other.middle().y), card->Child("tiny")},
                       {vec2(one.high.x - 5, one.middle().y), card->Child("switch")}};
    for (auto& [point, meant] : cases) EXPECT_EQ(meant, Canvas::Hit(point)) << point.x << " " << point.y;
}

TEST_F(Interface, QuickTapsOnVisibleButtonsAllCount) {
    auto page = Show(R"({ is: "Rect", children: [
        { name: "start", is: "Button", width: 900, height: 300 },
        { name: "left", is: "Toggle", left: 100, top: 40 }, { name: "right", is: "Toggle", left: 240, top: 40 } ] })");
    auto start = page->Child("start");
    int taps = 0, changes = 0;
    start->Get<Button>()->onClick = [&] { ++taps; };
    for (int tap = 0; tap < 6; ++tap) { // taps the very edge, which moves away when the button shrinks
        // The button is 900 wide and begins at -450, so this point is 5 units inside. The release
        // has to count although the shrunken button may no longer reach it.
        Feed(InputEvent::Press, {-445, 0});
        Step(4);
        Feed(InputEvent::Release, {-445, 0});
        Step(2);
    }
    EXPECT_EQ(6, taps);
    Step(20);
    EXPECT_EQ(1, start->scale.x);

    // These taps are 0.04 s apart, faster than in the tests above, but the controls have been
    // visible all along, so the protection against accidental taps mustn't swallow them.
    for (const char* name : {"left", "right", "left", "right"}) {
        page->Child(name)->Get<Toggle>()->onChanged = [&](bool) { ++changes; };
        Tap(page->Child(name));
        Step(2);
    }
    EXPECT_EQ(4, changes);
}

TEST_F(Interface, ADoubleTapRemovesOnlyOneRow) {
    auto list = Show(R"({ is: "Column", width: 900, top: 0, children: [
        { is: "Button", height: 108 }, { is: "Button", height: 108 }, { is: "Button", height: 108 } ] })");
    for (auto& row : list->AllBelow<Button>()) row->onClick = [row] { row->object().Destroy(); };
    // 10 units above the lower edge of the first row. When that row is gone, the next one moves up
    // under the same point, and the second tap must not remove it: 3 - 1 = 2 rows stay.
    const vec2 nearItsEnd = At(list->Child(0)).low + vec2(450, 10);
    for (int tap = 0; tap < 2; ++tap) {
        Feed(InputEvent::Press, nearItsEnd);
        Step(2);
        Feed(InputEvent::Release, nearItsEnd);
        Step(3);
    }
    EXPECT_EQ(2, list->childCount());
}

TEST_F(Interface, AClickHandlerCanDestroyItsWindow) {
    auto window = Show(R"({ is: "Rect", children: [{ name: "close", is: "Button", width: 300, height: 300 }] })");
    bool hasContinued = false;
    // Destroying the window also destroys the button that owns this function. The function still
    // writes through its captures afterwards, so it has to stay alive until it returns. `window`
    // is a copy of the reference and turns empty once its object is gone.
    window->Child("close")->Get<Button>()->onClick = [&, window] {
        window->Destroy();
        hasContinued = !window;
    };
    Tap(window->Child("close"));
    Step(5);
    EXPECT_TRUE(hasContinued);
    EXPECT_EQ("", log);
}

TEST_F(Interface, AButtonThatHidesItsPageKeepsItsSize) {
    auto page = Show(R"({ is: "Rect", children: [{ name: "back", is: "Button", width: 300, height: 300 }] })");
    auto back = page->Child("back");
    // Hides the page while the button may still be shrunk by the tap. The scale is checked right
    // after the page is shown again, with no frame in which an animation could repair it.
    back->Get<Button>()->onClick = [&] { page->SetActive(false); };
    Step();
    Tap(back);
    Step(20);
    page->SetActive(true);
    EXPECT_EQ(1, back->scale.x);
}

TEST_F(Interface, TouchesGoToTheNearestObjectThatTakesThem) {
    auto list = Show(R"({ is: "Touch", width: 600, height: 600, children: [
        { name: "card", is: ["Panel", "Touch"], width: 400, height: 400, children: [
            { name: "button", is: "Button", kind: "quiet", text: "x", width: 100 }, { name: "label", is: "Text", text: "label", bottom: 0 } ] } ] })");
    std::string story;
    // Makes a callback that adds its word to the story, so that one comparison checks both who
    // reacted and in which order.
    auto record = [&](const char* word) { return [&story, word](const Pointer&) { story += word; }; };
    list->Get<Touch>()->onDragBegin = record("begin ");
    list->Get<Touch>()->onDrag = record("drag ");
    list->Get<Touch>()->onDragEnd = record("end ");
    auto card = list->Child("card");
    card->Get<Touch>()->onClick = record("card ");
    auto button = card->Child("button")->Get<Button>();
    button->onClick = [&] { story += "button "; };
    Step();
    // The label takes no touches, so the tap goes up to the card around it.
    Tap(card->Child("label"));
    Step(2);
    Tap(button->object());
    Step(2);
    EXPECT_EQ("card button ", story);
    button->usable = false;
    Tap(button->object());
    Step(2);
    EXPECT_EQ("card button ", story) << "a disabled button still takes its taps";

    story.clear();
    Feed(InputEvent::Press, {0, 0});
    // 11 units are still too little for a drag, so nothing is reported. At 30 units the drag
    // begins, and it goes to the outer list, because the card and the button have no use for it.
    Feed(InputEvent::Move, {0, 11});
    Step();
    EXPECT_EQ("", story);
    Feed(InputEvent::Move, {0, 30});
    Step();
    Feed(InputEvent::Release, {0, 30});
    Step();
    EXPECT_EQ("begin drag end ", story) << "a drag isn't a click";
    Step(20);
    EXPECT_EQ(1, card->Child("button")->scale.x);
}

TEST_F(Interface, IgnoresTouchesWhileSwitchedOff) {
    auto button = Show(R"({ is: "Button", kind: "quiet", text: "x", width: 100 })");
    int clicks = 0;
    button->Get<Button>()->onClick = [&] { ++clicks; };
    for (bool isOn : {false, false, true}) { // one call turns touches on again, even after two that turned them off
        Input::EnableUi(isOn);
        Tap(button);
        Step(2);
        // Compares the switch with a count: no click in the first two rounds, and exactly 1 in the
        // last.
        EXPECT_EQ(isOn, clicks);
    }
}

TEST_F(Interface, ADraggedListCoastsAndSpringsBack) {
    auto list = Show(R"({ is: "ScrollRect", width: 600, height: 500, children: [{ is: "Column", gap: 10, children: [
        { name: "first", is: "Button", width: 500, height: 390 }, { height: 390 }, { height: 390 }, { height: 390 } ] }] })");
    auto scroll = list->Get<ScrollRect>();
    auto first = list->Find("first");
    int clicks = 0;
    float reported = -1;
    first->Get<Button>()->onClick = [&] { ++clicks; };
    scroll->onMoved = [&](float position) { reported = position; };
    // 4 × 390 + 3 × 10 = 1590. With 500 units visible, the list ends at an offset of 1090.
    EXPECT_EQ(1590, scroll->contentLength());
    EXPECT_THAT(At(first), Spans(vec2(-250, -140), vec2(250, 250)));

    Feed(InputEvent::Press, {0, 0});
    for (int i = 1; i <= 10; ++i) {
        Feed(InputEvent::Move, {0, i * 20});
        Step();
    }
    // The finger moves by 10 × 20 = 200 units. The tolerance allows the list to lag by about one
    // of these moves.
    EXPECT_NEAR(200, scroll->offset, 20.1f);
    // A growing offset moves the content up by the same amount.
    EXPECT_NEAR(At(first->parent()).high.y, 250 + scroll->offset, 0.01f);
    const float left = scroll->offset;
    Feed(InputEvent::Release, {0, 200});
    Step(10);
    EXPECT_GT(scroll->offset, left + 50) << "the list keeps moving";
    EXPECT_EQ(0, clicks);
    // The reported position is 1 at the start of the list and 0 at its end.
    EXPECT_FLOAT_EQ(1 - scroll->offset / 1090, reported);

    scroll->offset = 1000; // setting the offset stops the coasting
    Step(5);
    EXPECT_EQ(1000, scroll->offset);
    Feed(InputEvent::Press, {0, 0});
    Feed(InputEvent::Move, {0, 20});
    Step();
    // Without resistance the offset would be 1000 + 700 = 1700, far beyond the end at 1090. The
    // list may be pulled past its end while the finger is down, and the reported position falls
    // below 0 there. After the release it has to come back to exactly 1090.
    Feed(InputEvent::Move, {0, 700});
    Step();
    EXPECT_GT(scroll->offset, 1090 + 127.5f);
    EXPECT_LT(reported, 0);
    Feed(InputEvent::Release, {0, 700});
    Step(100);
    EXPECT_EQ(1090, scroll->offset);
    EXPECT_EQ(0, reported);
    list->Find("first")->parent()->SetActive(false);
    EXPECT_FALSE(Canvas::Hit({0, 0}) == list->Find("first"));
}

TEST_F(Interface, AnInnerListScrollsOnceTheOuterOneEnds) {
    // The outer list can scroll by 800 - 500 = 300 units and the inner one by 900 - 500 = 400.
    auto page = Show(R"({ is: "ScrollRect", width: 600, height: 500, children: [{ height: 800, children: [
        { name: "inner", is: "ScrollRect", width: 600, height: 500, bottom: 0, children: [{ height: 900 }] } ] }] })");
    auto outer = page->Get<ScrollRect>(), inner = page->Find("inner")->Get<ScrollRect>();
    // Drags from a point inside the inner list and reads both offsets before the drag is
    // cancelled. Stop then ends any movement that is left, so the next drag starts from exact
    // offsets.
    const auto drag = [&](float distance) {
        Feed(InputEvent::Press, {0, -100});
        for (int i = 1; i <= 10; ++i) Feed(InputEvent::Move, {0, -100 + distance * float(i) / 10});
        Step();
        const vec2 scrolled(outer->offset, inner->offset);
        Feed(InputEvent::Cancel, {0, 0});
        outer->Stop(), inner->Stop();
        return scrolled;
    };
    EXPECT_EQ(vec2(200, 0), drag(200));
    // Of the 150 units, the outer list takes the 100 that it has left, and the inner one gets the
    // other 50.
    EXPECT_EQ(vec2(300, 50), drag(150)) << "the outer list is at its end";
    // The inner list first gives back its 50 units, and the remaining 100 bring the outer one from
    // 300 to 200.
    EXPECT_EQ(vec2(200, 0), drag(-150)) << "on the way back, the inner list moves first";
}

TEST_F(Interface, ASidewaysListLetsTheOuterListScrollDown) {
    auto page = Show(R"({ is: "ScrollRect", width: 600, height: 500, children: [{ height: 900, children: [
        { name: "row", is: "ScrollRect", sideways: true, height: 200, top: 200, children: [{ width: 760 }] } ] }] })");
    auto list = page->Get<ScrollRect>(), row = page->Find("row")->Get<ScrollRect>();
    const auto drag = [&](vec2 distance) {
        Feed(InputEvent::Press, {0, 0});
        for (int i = 1; i <= 5; ++i) Feed(InputEvent::Move, distance * (float(i) / 5));
        Step();
        Feed(InputEvent::Cancel, {0, 0});
        list->Stop(), row->Stop();
    };
    // Mostly sideways, so the row takes the drag and the list ignores the 20 units of height. The
    // next drag is the reverse.
    drag({-100, 20});
    EXPECT_EQ(vec2(100, 0), vec2(row->offset, list->offset));
    drag({20, 100});
    EXPECT_EQ(vec2(100, 100), vec2(row->offset, list->offset));
    // The row begins at -300, and its offset of 100 moves the content to -400.
    EXPECT_FLOAT_EQ(-400, At(page->Find("row")->Child(0)).low.x);

    // A wheel event carries the amount in its position instead of a place, so the mouse has to be
    // put over the row beforehand.
    Feed(InputEvent::Hover, {0, 50});
    const auto wheel = [] {
        Input::Feed({.kind = InputEvent::Wheel, .position = {0, -1}});
        Step(60);
    };
    wheel();
    // The end of the row is at 760 - 600 = 160. Once it is there, the next turn of the wheel moves
    // the list, from 100 to 260.
    EXPECT_EQ(vec2(160, 100), vec2(row->offset, list->offset)) << "the row scrolls to its end";
    wheel();
    EXPECT_EQ(vec2(160, 260), vec2(row->offset, list->offset));
}

TEST_F(Interface, AListSpringsBackIfTheDraggedRowDisappears) {
    auto page = Show(R"({ is: "ScrollRect", width: 600, height: 500, children: [{ height: 900, children: [
        { name: "row", is: "ScrollRect", sideways: true, height: 200, top: 200, children: [{ width: 760 }] } ] }] })");
    auto list = page->Get<ScrollRect>();
    Feed(InputEvent::Press, {0, 0});
    for (int i = 1; i <= 5; ++i) Feed(InputEvent::Move, {0, -40 * i});
    Step();
    EXPECT_LT(list->offset, -50);
    // The press began on this row. The list has to end the drag and return to 0 even though the
    // touched object no longer exists at the release.
    page->Find("row")->Destroy();
    Feed(InputEvent::Release, {0, -200});
    Step(100);
    EXPECT_EQ(0, list->offset);
}

TEST_F(Interface, ClippedAndCoveredControlsCannotBeTouched) {
    auto page = Show(R"({ is: "Rect", children: [
        { name: "behind", is: "Button", width: 100, height: 100, position: [0, 300, 0] },
        { is: "ScrollRect", width: 600, height: 500, children: [{ is: "Column", children: [{ name: "row", is: "Button", height: 900 }] }] } ] })");
    EXPECT_EQ(page->Find("row"), Canvas::Hit({0, 200}));
    // The row now reaches up to 250 + 200 = 450, over the button behind, but the list shows it
    // just up to 250. At y = 300 the button behind gets the touch.
    page->Find("row")->Above<ScrollRect>()->offset = 200;
    EXPECT_EQ(page->Find("behind"), Canvas::Hit({0, 300}));
    page->GetOrAdd<Group>();
    // The point lies outside the list, so it is the covering group that rules out the button
    // behind, not the area of the list.
    page->Child(1)->GetOrAdd<Group>().covers = true;
    EXPECT_FALSE(Canvas::Hit({0, 300})) << "a covered window can't be touched";
}

TEST_F(Interface, AGroupChoosesTheNewToggleBeforeTheOldOneReacts) {
    auto tabs = Show(R"({ is: ["Row", "ToggleGroup"], width: 600, height: 96, children: [
        { name: "a", is: "Toggle", looks: "tab", text: "A" }, { name: "b", is: "Toggle", looks: "tab", text: "B" } ] })");
    auto a = tabs->Child("a")->Get<Toggle>(), b = tabs->Child("b")->Get<Toggle>();
    std::string story;
    a->onChanged = [&](bool on) { story += on ? "a on " : b->on ? "a off, b is on " : "wrong "; };
    b->onChanged = [&](bool on) { story += on ? "b on " : "b off "; };
    a->Set(true);
    a->Set(true);
    // Neither choosing a chosen toggle nor switching it off changes anything in a group, so these
    // calls leave no words in the story.
    a->Set(false);
    Tap(tabs->Child("b"));
    Step(3);
    Tap(tabs->Child("b"));
    Step(3);
    EXPECT_EQ("a on a off, b is on b on ", story);
}

TEST_F(Interface, ASliderStaysInRangeAndReportsOnlyChanges) {
    auto slider = Show(R"({ is: "Slider", low: -100, high: 100, step: 25, width: 400 })")->Get<Slider>();
    std::vector<float> reported;
    slider->onChanged = [&](float value) { reported.push_back(value); };
    // 40 is rounded to the nearest step, 50. So is 45, which is no change and isn't reported, and
    // 1000 is cut to 100. The press at -90 of ±200 units means about -45, which becomes -50.
    slider->Set(40);
    slider->Set(45);
    slider->Set(1000);
    Feed(InputEvent::Press, {-90, 0});
    Step();
    Feed(InputEvent::Move, {-1000, 0});
    Step();
    Feed(InputEvent::Release, {-1000, 0});
    Step();
    EXPECT_THAT(reported, testing::ElementsAre(50, 100, -50, -100));
}

TEST_F(Interface, TypingGoesToTheFieldThatWasTapped) {
    auto field = Show(R"({ is: "TextField", width: 600, most: 5 })")->Get<TextField>();
    std::string reported;
    field->onChanged = [&](const std::string& text) { reported += text + "|"; };
    auto type = [](InputEvent::Kind kind, int key, std::string text = {}) {
        Input::Feed({.kind = kind, .key = key, .text = std::move(text)});
        Input::Feed({.kind = InputEvent::KeyUp, .key = key});
        Step();
    };
    // No field has the focus yet, so this text must not turn up anywhere.
    type(InputEvent::Text, 0, "lost");
    Tap(field->object());
    Step(2);
    type(InputEvent::Text, 0, "né");
    type(InputEvent::KeyDown, SDLK_LEFT);
    type(InputEvent::Text, 0, "夜");
    type(InputEvent::KeyDown, SDLK_BACKSPACE);
    type(InputEvent::KeyDown, SDLK_DELETE);
    type(InputEvent::Text, 0, "too long");
    // The letter 夜 goes in before the é, because the caret has moved left. Backspace removes it
    // and Delete removes the é. The limit of 5 then leaves room for four more characters: "too"
    // and the space.
    EXPECT_EQ("né|n夜é|né|n|ntoo |", reported);
    reported.clear();
    Input::Feed({.kind = InputEvent::KeyDown, .key = SDLK_LCTRL});
    type(InputEvent::KeyDown, SDLK_a);
    Input::Feed({.kind = InputEvent::KeyUp, .key = SDLK_LCTRL});
    type(InputEvent::Text, 0, "new");
    type(InputEvent::Text, 0, "s");
    EXPECT_EQ("new|news|", reported) << "typing replaces the selection";
    reported.clear();
    // Text that is still being composed isn't reported as a change. The empty composition further
    // down ends this state, so that Return reaches the field.
    type(InputEvent::Composing, 0, "よ");
    type(InputEvent::KeyDown, SDLK_BACKSPACE);
    EXPECT_EQ("", reported) << "this key is for the input method";
    type(InputEvent::Composing, 0, "");
    field->onDone = [&] { reported += "done|"; };
    for (int i = 0; i < 3; ++i) Input::Feed({.kind = InputEvent::KeyDown, .key = SDLK_RETURN}); // a held key repeats
    Step();
    EXPECT_EQ("done|", reported);
    Feed(InputEvent::Press, {0, 900});
    Step();
    EXPECT_FALSE(field->hasFocus());
}

TEST_F(Interface, PastingKeepsWordsApart) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen"); // has its own clipboard
    // The clipboard of SDL belongs to its video part. The hint has to be set before that part
    // starts.
    ASSERT_EQ(0, SDL_InitSubSystem(SDL_INIT_VIDEO));
    const auto field = Show(R"({ is: "TextField", width: 600 })")->Get<TextField>();
    const auto pressControlAnd = [&](int letter) {
        // Everything is selected, so a paste replaces the whole text and the result is what came
        // from the clipboard.
        field->SelectAll();
        for (const int key : {int(SDLK_LCTRL), letter}) Input::Feed({.kind = InputEvent::KeyDown, .key = key});
        Input::Feed({.kind = InputEvent::Text, .text = "м"}); // sent by Russian keyboards
        for (const int key : {int(SDLK_LCTRL), letter}) Input::Feed({.kind = InputEvent::KeyUp, .key = key});
        Step();
        return field->text;
    };
    SDL_SetClipboardText("Salt on\nthe\tDial");
    EXPECT_EQ("Salt on the Dial", pressControlAnd(SDLK_v));
    SDL_SetClipboardText("");
    EXPECT_EQ("Salt on the Dial", pressControlAnd(SDLK_v)) << "as if an image had been copied";
    // The clipboard was emptied before, so the paste that follows proves that cutting has filled
    // it.
    EXPECT_EQ("", pressControlAnd(SDLK_x));
    EXPECT_EQ("Salt on the Dial", pressControlAnd(SDLK_v));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

TEST_F(Interface, AClickPutsTheCaretUnderTheMouse) {
    const auto field = Show(R"({ is: "TextField", width: 400 })")->Get<TextField>();
    const vec2 middle = field->rect().inCanvas().middle();
    const struct {
        const char* text;
        float start; ///< where the text begins, measured from the middle
        int towardsEnd;
    } cases[] = {{"one two three four five six seven eight nine", -160, SDLK_RIGHT},
                 {"واحد اثنان ثلاثة أربعة خمسة ستة سبعة ثمانية", 160, SDLK_LEFT}};
    for (const auto& [text, start, towardsEnd] : cases) {
        SCOPED_TRACE(text);
        // clicks, presses a key, and returns where the next letter goes
        const auto typeAt = [&](vec2 place, int key) {
            field->Set(text); // shows the end of the text, because the caret is there
            Feed(InputEvent::Press, place);
            Feed(InputEvent::Release, place);
            Step(2);
            // Key 0 moves nothing, so the letter lands where the click has put the caret; other
            // keys show where they lead from there.
            Input::Feed({.kind = InputEvent::KeyDown, .key = key});
            Input::Feed({.kind = InputEvent::KeyUp, .key = key});
            Input::Feed({.kind = InputEvent::Text, .text = "|"});
            Step();
            return int(field->text.find('|'));
        };
        typeAt(middle, SDLK_END); // brings the focus
        const int length = int(std::string_view(text).size()), inMiddle = typeAt(middle, 0);
        // The text is wider than the field and shows its end, so a click on its visible beginning
        // must land well inside it: behind byte 8 of the 44 in the English text.
        EXPECT_GT(typeAt(middle + vec2(start, 0), 0), length / 5);
        EXPECT_GT(inMiddle, length / 2);
        EXPECT_LT(inMiddle, length);
        // Towards the end of the text means right in English but left in Arabic.
        EXPECT_GT(typeAt(middle, towardsEnd), inMiddle);
    }
}

TEST_F(Interface, TapsDoubleTapsAndLongPressesAreToldApart) {
    auto area = Show(R"({ is: "PressButtonHandler", width: 200, height: 100 })");
    std::string reported;
    auto press = area->Get<PressButtonHandler>();
    press->onClick = [&] { reported += "one "; };
    press->onDoubleClick = [&] { reported += "two "; };
    press->onPress = [&] { reported += "long "; };
    Tap(area);
    Step(30);
    EXPECT_EQ("one ", reported);
    Tap(area);
    // The taps are 0.24 s apart and give one double tap with no "one" before it. A single click
    // therefore has to be held back until a second tap is ruled out.
    Step(12);
    Tap(area);
    Step(30);
    EXPECT_EQ("one two ", reported);
    Feed(InputEvent::Press, {0, 0});
    // Held for 1.2 s, the press is reported as long, and its release must not add a click.
    Step(60);
    Feed(InputEvent::Release, {0, 0});
    Step(40);
    EXPECT_EQ("one two long ", reported);
}

TEST_F(Interface, HidingAnObjectEndsItsPress) {
    auto area = Show(R"({ is: "PressButtonHandler", width: 200, height: 100 })");
    int longPresses = 0;
    area->Get<PressButtonHandler>()->onPress = [&] { ++longPresses; };
    Feed(InputEvent::Press, {0, 0});
    Step();
    area->SetActive(false);
    Feed(InputEvent::Release, {0, 0});
    Step();
    area->SetActive(true);
    // Runs as long as the long press in the test above, so a press that had survived the hiding
    // would be reported here.
    Step(60);
    EXPECT_EQ(0, longPresses);
}

TEST_F(Interface, DraggingTooFarStopsAtTheEdge) {
    auto page = Show(R"({ is: "Rect", width: 800, height: 600, children: [
        { name: "piece", is: "AutoDrag", width: 100, height: 50, blocks: true } ] })");
    Feed(InputEvent::Press, {0, 0});
    Step();
    Feed(InputEvent::Move, {500, 100});
    Step();
    Feed(InputEvent::Release, {500, 100});
    Step();
    // The piece would end at 50 + 500 = 550, but the page ends at 400. Upwards it has room: 25 +
    // 100 = 125 is far below 300.
    EXPECT_FLOAT_EQ(400, At(page->Child("piece")).high.x);
    EXPECT_LT(At(page->Child("piece")).high.y, 300);
}

TEST_F(Interface, AHoleInAVeilLetsTouchesThrough) {
    auto page = Show(R"({ is: "Rect", children: [
        { name: "below", is: "Button", width: 400, height: 400 },
        { name: "veil", is: "Rect", blocks: true, children: [{ is: "Hole", width: 100, height: 100 }] } ] })");
    int clicks = 0;
    page->Child("below")->Get<Button>()->onClick = [&] { ++clicks; };
    Feed(InputEvent::Press, {0, 0});
    Feed(InputEvent::Release, {0, 0});
    Step(30);
    EXPECT_EQ(1, clicks);
    // The hole reaches from -50 to 50. This point is outside it but still over the button, so only
    // the veil can stop the touch.
    Feed(InputEvent::Press, {100, 0});
    Feed(InputEvent::Release, {100, 0});
    Step(30);
    EXPECT_EQ(1, clicks) << "next to the hole";
}

TEST_F(Interface, CoversScreensWithAnOddSize) {
    // The screen of the fixture doesn't draw, so this test opens another one that does.
    ASSERT_TRUE(Screen::Open({.size = {100, 100}, .isHidden = true}));
    Show(R"({ is: "Panel", fill: "#ff0000", room: "screen" })");
    const auto image = Screen::Capture({50, 50}, [] {
        // At 99 pixels, halves and edges don't fall on whole pixels. A gap from rounding would mix
        // another colour into the outermost pixels of the capture.
        Screen::DrawScaled(0.99f, [] { Camera::OnDrawn()(); }); // 99 × 99 pixels
    });
    // The capture is 50 pixels wide: index 25 is the middle of the first row, and 25 × 50 + 49 the
    // last pixel of row 25. A pixel takes four bytes, of which the first is red.
    const size_t top = 25, right = 25 * 50 + 49; // pixels in the middle of these edges
    EXPECT_EQ(255, image.pixels[top * 4]);
    EXPECT_EQ(255, image.pixels[right * 4]);
}

} // namespace
