/*
 * Checks scene objects with their components, templates, routines, delays, tweens and scenes by
 * stepping Loop by hand. Each Recorder appends its hooks to one global string, with its word in
 * front, and the fixture collects the log, so that the tests can compare order and errors as text.
 * Creating, hiding and destroying call their hooks at once, while OnStart and OnFrame wait for a
 * step. The fixture resets the loop before and after each test, because objects and pending calls
 * are global.
 */
#include "engine/Loop.h"
#include "engine/base/Log.h"
#include "engine/object/Scenes.h"
#include "engine/object/Template.h"
#include "engine/ui/Rect.h"

#include <gmock/gmock.h>

namespace {

std::string calls; ///< what each Recorder has done, in order

class Household;

class Recorder final : public Component {
public:
    std::string word;
    float size = 1;
    // The templates below give no value for this field or for perhaps. Each is bound to an object
    // below that has the field's name, even if it is several levels down.
    Maybe<SceneObject> friendly;
    Maybe<Recorder> perhaps;
    Maybe<Household> home;
    // Not among the FIELDS, so the tests set it in code.
    Function<void()> atEnd; ///< called in OnDestroy
    FIELDS(word, size, friendly, perhaps, home)

    Routine Count() {
        calls += "1";
        co_await NextFrame();
        calls += "2";
        co_await Seconds(0.1f);
        calls += "3";
    }
    Routine Outer() {
        co_await Count();
        // Comes only after the inner routine has run to its end, waits included.
        calls += "4";
    }

protected:
    void OnCreate() override { calls += word + "create "; }
    void OnEnable() override { calls += word + "on "; }
    void OnStart() override { calls += word + "start "; }
    void OnFrame() override {
        // Throws before anything is recorded, so a bad recorder leaves a trace only in the log.
        if (word == "bad") throw std::runtime_error("on purpose");
        calls += word + "frame ";
    }
    void OnDisable() override { calls += word + "off "; }
    void OnDestroy() override {
        calls += word + "end ";
        if (atEnd) atEnd();
    }
};
class Household final : public Component {
public:
    // The fields inside are bound by path: who is a child of the object "kitchen", and the
    // elements of chair are its children "chair0" and "chair1".
    struct Room {
        Ref<Recorder> who;
        std::array<Ref<SceneObject>, 2> chair;
        float warmth = 20;
        FIELDS(who, chair, warmth)
    } kitchen;
    FIELDS(kitchen)
};

} // namespace

// Lets a template name this component in its "is" field.
REGISTER(Recorder)
REGISTER(Household)

namespace {

class Objects : public testing::Test {
protected:
    Objects() {
        Loop::Reset();
        calls.clear();
        // The listener holds a pointer to this fixture, so the destructor has to remove it.
        Log::Listen([this](Log::Level, std::string_view line) { log += std::string(line) + "\n"; });
    }
    ~Objects() override {
        Log::Listen(nullptr);
        Loop::Reset();
    }
    // Returns a copy of the template and destroys the original. Building and destroying the
    // original calls no hooks that would show up in calls; only those of the copy do.
    static Ref<SceneObject> From(std::string_view text) {
        auto original = Templates::Build(*Node::Parse(text, "test.json"));
        auto object = Instantiate(original);
        original->Destroy();
        return object;
    }
    std::string log;
};

TEST_F(Objects, HooksRunInOrderUntilTheEnd) {
    auto object = SceneObject::New("a");
    object->Add<Recorder>();
    EXPECT_EQ("create on ", calls);
    Loop::Step(0.01f);
    EXPECT_EQ("create on start frame ", calls);
    calls.clear();
    object->SetActive(false);
    Loop::Step(0.01f);
    object->SetActive(true);
    Loop::Step(0.01f);
    // The step while hidden records no frame, and OnStart does not run a second time after the
    // object is shown again.
    EXPECT_EQ("off on frame ", calls);
    calls.clear();
    object->Destroy();
    EXPECT_EQ("off end ", calls);
    EXPECT_FALSE(object);
    object->Destroy(); // has no effect the second time
    EXPECT_TRUE(log.empty()) << log;
}

TEST_F(Objects, AComponentRemovedByAnotherEndsOnce) {
    auto object = SceneObject::New("a");
    auto& first = object->Add<Recorder>();
    auto& second = object->Add<Recorder>();
    first.atEnd = [&] { second.Remove(); };
    calls.clear();
    object->Destroy();
    // Both components are disabled before either is destroyed. The first one's OnDestroy then
    // removes the second, which must not add another "off" or "end".
    EXPECT_EQ("off off end end ", calls);
}

TEST_F(Objects, WhatAnEndingObjectCreatesEndsWithIt) {
    auto object = SceneObject::New("a");
    auto& recorder = object->Add<Recorder>();
    recorder.atEnd = [&] {
        // The object is already ending here, but it still accepts a child and a component.
        SceneObject::New("late", object)->Add<Recorder>().word = "late";
        object->Add<Recorder>().word = "later";
        recorder.SetEnabled(false);
        recorder.SetEnabled(true);
    };
    object->Destroy();
    // Cleared only after Destroy, so hooks that ran during it don't matter. What counts is that
    // nothing is left to get a frame.
    calls.clear();
    Loop::Step(0.01f);
    EXPECT_EQ("", calls);
}

TEST_F(Objects, ARemovedRectangleNoLongerMovesItsObject) {
    auto object = SceneObject::New("a");
    object->Add<Rect>().Remove();
    // Frees the Rect before the position is read, so that an object still relying on it would be
    // noticed.
    Memory::Free();
    EXPECT_EQ(vec3(0), object->worldPosition());
}

TEST_F(Objects, ATemplateCanNameAnObjectToReferTo) {
    auto object = From(R"({ is: "Recorder", home: "hut", rotation: "east", children: [
        { name: "hut", is: "Household", children: [{ name: "kitchen", children: [
            { name: "who", is: "Recorder"}, {name: "chair0"}, {name: "chair1"}]}] }] })");
    // Bound to the child that the value names, "hut", and not to one that is called like the
    // field.
    EXPECT_TRUE(object->Get<Recorder>()->home);
    // The refused value leaves the rotation at the identity. The constructor of quat takes w
    // first.
    EXPECT_EQ(quat(1, 0, 0, 0), object->rotation);
    EXPECT_THAT(log, testing::HasSubstr("\"rotation\" can't have this value"));
    EXPECT_THAT(log, testing::Not(testing::HasSubstr("unknown field")));
}

TEST_F(Objects, AFailingComponentDoesNotStopOthers) {
    SceneObject::New("a")->Add<Recorder>().word = "bad";
    SceneObject::New("b")->Add<Recorder>().word = "good";
    Loop::Step(0.01f);
    EXPECT_THAT(calls, testing::HasSubstr("goodframe"));
    EXPECT_THAT(log, testing::HasSubstr("Recorder, OnFrame: on purpose"));
}

TEST_F(Objects, RoutinesRunInOrderUntilTheirObjectIsHidden) {
    auto object = SceneObject::New("a");
    auto& recorder = object->Add<Recorder>();
    calls.clear();
    // Runs up to the first co_await at once, so the 1 is there before any step.
    auto running = recorder.Run(recorder.Outer());
    EXPECT_EQ("1", calls);
    auto other = recorder.Run(recorder.Count());
    other->Stop();
    for (int i = 0; i < 5; ++i) Loop::Step(0.05f);
    // Removes the "frame" entries that the recorder adds in each step and keeps the digits.
    std::erase_if(calls, [](char c) { return !isdigit(c); });
    // The first 1 is from running and the second from other, which is stopped before its 2. Then
    // running adds 2 after a frame, 3 after 0.1 seconds and 4 from the outer routine.
    EXPECT_EQ("11234", calls);
    EXPECT_FALSE(running);
    running = recorder.Run(recorder.Count());
    object->SetActive(false);
    EXPECT_FALSE(running);
    // The object is still hidden, so this routine is refused with a line in the log.
    recorder.Run(recorder.Count());
    EXPECT_THAT(log, testing::HasSubstr("does not start"));
}

TEST_F(Objects, DelayedCallsCatchUpAfterALongFrame) {
    auto& recorder = SceneObject::New("a")->Add<Recorder>();
    int once = 0, repeated = 0;
    // Even a delay of 0 waits for the next step.
    recorder.After(0, [&] { ++once; });
    EXPECT_EQ(0, once);
    // With times at 0 the call keeps repeating. The step of 0.1001 seconds holds ten intervals of
    // 0.01, and the small surplus keeps rounding from losing the tenth.
    recorder.WhileShown(0.01f, [&] { ++repeated; }, {.times = 0});
    Loop::Step(0.1001f);
    EXPECT_EQ(1, once);
    EXPECT_EQ(10, repeated);
}

TEST_F(Objects, HidingAnObjectCancelsItsWhileShownCalls) {
    auto object = SceneObject::New("a");
    auto& recorder = object->Add<Recorder>();
    int after = 0, whileShown = 0;
    recorder.After(0.5f, [&] { ++after; });
    recorder.WhileShown(0.5f, [&] { ++whileShown; });
    Loop::Step(0.1f);
    object->SetActive(false);
    // Long enough for both calls to be due, so only the hiding can explain a missing one.
    Loop::Step(1);
    EXPECT_EQ(1, after);
    EXPECT_EQ(0, whileShown);
}

TEST_F(Objects, CancelAllKeepsTheCallsOfOtherOwners) {
    auto one = SceneObject::New("one"), other = SceneObject::New("other");
    std::string order;
    // The last argument is the owner, by which CancelAll picks the calls to drop.
    Delay::In(0.1f, [&] { order += "one "; }, {}, &*one);
    Delay::In(0.1f, [&] { order += "other "; }, {}, &*other);
    Delay::CancelAll(*one);
    Loop::Step(0.2f);
    EXPECT_EQ("other ", order);
}

TEST_F(Objects, AnInterruptedTweenEndsWithoutCompleting) {
    auto object = SceneObject::New("a");
    int ended = 0, completed = 0;
    auto count = [&](Ref<Tween> tween) { tween->OnEnd([&] { ++ended; })->OnComplete([&] { ++completed; }); };
    count(object->MoveTo({2, 0, 0}, 0.1f));
    Loop::Step(0.05f);
    // Halfway in time, out-quad has covered 0.75 of the way, so x is about 1.5, where a linear
    // tween would be at 1.
    EXPECT_GT(object->position.x, 1); // out-quad starts fast
    Loop::Step(0.06f);
    EXPECT_EQ(2, object->position.x);
    count(object->MoveTo({}, 1));
    object->Destroy();
    // OnEnd runs for both tweens, but OnComplete only for the first, which reached its target.
    EXPECT_EQ(2, ended);
    EXPECT_EQ(1, completed);
}

TEST_F(Objects, MistakesInATemplateAreLoggedAndSkipped) {
    auto object = From("\xEF\xBB\xBF" // some editors add these bytes
                       R"({ is: "Recorder", word: "x", size: "big",   // the size must be a number
        colour: 3,
        children: [
            { name: "deep", children: [{ name: "friendly", position: [1, 2, 3], rotation: [0, 90, 0] }] },
            { name: "perhaps", is: ["Nonsense", "Recorder"], active: false } ] })");
    auto recorder = object->Get<Recorder>();
    EXPECT_EQ("x", recorder->word);
    EXPECT_EQ(vec3(1, 2, 3), recorder->friendly->position);
    // Rounded, because the angle is calculated back from a quaternion.
    EXPECT_EQ(90, std::round(recorder->friendly->euler().y));
    // The recorder in "perhaps" is inactive and so gets neither OnCreate nor OnEnable, though the
    // field refers to it.
    EXPECT_EQ("xcreate xon ", calls);
    EXPECT_TRUE(recorder->perhaps);
    EXPECT_THAT(log, testing::HasSubstr("test.json:1: \"size\" can't have this value"));
    EXPECT_THAT(log, testing::HasSubstr("test.json:2: unknown field \"colour\""));
    EXPECT_THAT(log, testing::HasSubstr("test.json:5: there is no component \"Nonsense\""));
}

TEST_F(Objects, ACopyRefersToItsOwnChildren) {
    auto original = Templates::Build(*Node::Parse(R"({"is": "Household", "children": [{"name": "kitchen", "children": [
        {"name": "who", "is": "Recorder"}, {"name": "chair0"}, {"name": "chair1"}]}]})",
                                                  "test.json"));
    // Set in code after building, so the copy has to take its values from the object and not from
    // the template's text.
    original->Get<Household>()->kitchen.warmth = 25;
    auto copy = Instantiate(original);
    auto& kitchen = copy->Get<Household>()->kitchen;
    EXPECT_EQ(copy->Below<Recorder>(), kitchen.who);
    EXPECT_EQ(copy->Find("chair1"), kitchen.chair[1]);
    EXPECT_EQ(25, kitchen.warmth);
    original->Destroy();
    // These refs would be empty now if they still led to the original's children.
    EXPECT_TRUE(kitchen.who && kitchen.chair[0]);

    // Here the object that is copied is a copy itself.
    auto first = From(R"({ is: "Recorder", children: [{ name: "friendly" }] })"), second = Instantiate(first);
    EXPECT_EQ(second->Find("friendly"), second->Get<Recorder>()->friendly);
    EXPECT_NE(first->Find("friendly"), second->Find("friendly"));
}

TEST_F(Objects, ANewParentDoesNotMoveAnObject) {
    auto parent = SceneObject::New("parent");
    parent->position = {1, 0, 0};
    parent->SetEuler({0, 90, 0});
    parent->scale = vec3(2);
    auto child = SceneObject::New("child");
    child->position = {0, 0, 3};
    child->SetParent(parent);
    EXPECT_NEAR(0, glm::distance(vec3(0, 0, 3), child->worldPosition()), 1e-5);
    // The size in the world stays 1, so below a parent of scale 2 the child's own scale becomes
    // 0.5.
    EXPECT_NEAR(0.5f, child->scale.x, 1e-5);
    // Converting a position into this parent's space would divide by 0, and the result must still
    // be a number.
    parent->scale = vec3(0);
    SceneObject::New("other")->SetParent(parent);
    EXPECT_FALSE(glm::any(glm::isnan(parent->Child("other")->position)));
}

TEST_F(Objects, TurnAboutTheXAxisBeforeTheYAxis) {
    auto object = SceneObject::New("a");
    object->SetEuler({30, 90, 0});
    // Forward starts as (0, 0, 1). The 30 degrees about x tip it to (0, -0.5, 0.87), and the 90
    // about y turn the 0.87 from z to x. The other order would give (1, 0, 0).
    EXPECT_NEAR(0, glm::distance(vec3(std::cos(M_PI / 6), -0.5, 0), object->forward()), 1e-5);
}

TEST_F(Objects, CanFaceAnyDirection) {
    auto parent = SceneObject::New("parent");
    parent->SetEuler({20, 130, 40});
    auto child = SceneObject::New("child", parent);
    // Includes straight up and straight down, where a fixed up vector is parallel to the direction
    // and gives no sideways axis.
    for (vec3 direction : {vec3(2, 0, 0), vec3(0, 3, 0), vec3(0, -1, 0), vec3(-1, 2, -3)}) {
        child->SetForward(direction);
        EXPECT_NEAR(0, glm::distance(glm::normalize(direction), child->forward()), 1e-5);
    }
}

TEST_F(Objects, AllOldScenesEndEvenIfAnObjectLeavesThem) {
    auto object = SceneObject::New("a"), saved = SceneObject::New("b");
    Scenes::Add("extra");
    Scenes::SetActive("extra");
    // This object is in "extra", the active scene. While it ends, its hook takes "b" out of the
    // first scene, so the old scenes change in the middle of being ended.
    SceneObject::New("c")->Add<Recorder>().atEnd = [&] { saved->SurviveSceneChanges(); };
    Scenes::Load("next");
    Loop::Step(0.01f);
    EXPECT_FALSE(object);
    EXPECT_TRUE(saved);
}

TEST_F(Objects, ScenesChangeBetweenFrames) {
    auto object = SceneObject::New("a");
    auto lasting = SceneObject::New("b");
    lasting->SurviveSceneChanges();
    Scenes::Add("extra");
    EXPECT_TRUE(Scenes::IsLoaded("extra"));
    Scenes::Load("one", 1);
    // Replaces the request before it, gift included, since neither is carried out until the next
    // step.
    Scenes::Load("two", std::string("a gift"));
    EXPECT_TRUE(object);
    Loop::Step(0.01f);
    EXPECT_FALSE(object);
    EXPECT_TRUE(lasting);
    EXPECT_EQ("two", Scenes::activeName());
    ASSERT_TRUE(Scenes::Given<std::string>());
    EXPECT_EQ("a gift", *Scenes::Given<std::string>());
    // Given finds a gift only by its own type, and the 1 of the replaced request is gone.
    EXPECT_FALSE(Scenes::Given<int>());
    EXPECT_FALSE(Scenes::IsLoaded("extra"));
}

} // namespace
