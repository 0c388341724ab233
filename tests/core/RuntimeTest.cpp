/*
 * Checks the parts that scenes are built from: events, singletons, the object pool, components
 * that show or hide children, and the runner for work on later frames. Frames pass only through
 * Loop::Step, so a test chooses their length and can look at the state between two of them.
 * Objects are tied to the loop, and the fixture therefore resets it before and after each test.
 */
#include "core/Event.h"
#include "core/MonoRunner.h"
#include "core/ObjectPool.h"
#include "core/SceneParts.h"
#include "core/Singletons.h"
#include "engine/Loop.h"

#include <gmock/gmock.h>

namespace {

class Runtime : public testing::Test {
protected:
    Runtime() {
        // The reset has to come first, because it also destroys scene objects.
        Loop::Reset();
        object = SceneObject::New("listener");
    }
    ~Runtime() override { Loop::Reset(); }
    Ref<SceneObject> object;
};

TEST_F(Runtime, AnEventForgetsDestroyedListeners) {
    // Only the 2 is heard: the 10 comes after the listener was destroyed and the 100 after the
    // reset. The event is static and outlives the test, while its listeners refer to the local
    // number.
    static Event<int> happened;
    int heard = 0;
    happened.Add(*object, [&](int number) { heard += number; });
    happened(2);
    object->Destroy();
    happened(10);
    auto next = SceneObject::New("next");
    happened.Add(*next, [&](int number) { heard += number; });
    Loop::Reset();
    happened(100);
    EXPECT_EQ(2, heard);
}

class Lonely final : public ComponentSingleton<Lonely> {};

TEST_F(Runtime, ASecondSingletonRemovesItself) {
    // Instance creates the component if there is none yet, so the one added below is the second.
    auto& first = Lonely::Instance();
    object->Add<Lonely>();
    EXPECT_FALSE(object->Get<Lonely>());
    EXPECT_EQ(&first, &Lonely::Instance());
}

TEST_F(Runtime, ThePoolKeepsItsCopiesAndForgetsDestroyedOnes) {
    auto original = SceneObject::New("block");
    // The first Spawn fills the pool with three copies: one is handed out and two remain, and
    // recycling makes it three again.
    auto first = ObjectPool::Spawn(original, object, {0, 0, 3});
    EXPECT_EQ(2u, ObjectPool::Pooled(original).size());
    EXPECT_EQ(3, first->worldPosition().z);
    EXPECT_TRUE(ObjectPool::IsSpawned(first));
    ObjectPool::Recycle(first);
    EXPECT_FALSE(ObjectPool::IsSpawned(first));
    EXPECT_FALSE(first->isActive());
    EXPECT_EQ(3u, ObjectPool::Pooled(original).size());
    ObjectPool::Spawn(original, object);
    object->Destroy(); // also destroys the copy, which is its child
    // The pool must notice that a copy died with its parent. It is neither handed out again nor
    // counted, so just the new one is spawned.
    EXPECT_TRUE(ObjectPool::Spawn(original));
    EXPECT_EQ(1u, ObjectPool::Spawned(original).size());
    auto stranger = SceneObject::New("stranger");
    // An object that comes from no pool can't be kept for later, so Recycle destroys it and the
    // reference becomes empty.
    ObjectPool::Recycle(stranger);
    EXPECT_FALSE(stranger);
}

TEST_F(Runtime, APoolCreatesItsCopiesInAdvance) {
    Templates::Put("Block", *Node::Parse("{}", "test"));
    const auto block = Templates::Get("Block");
    // The object is inactive while the pool gets its settings, since the copies are made on
    // activation and would otherwise miss them.
    object->SetActive(false);
    auto& pool = object->Add<ObjectPool>();
    pool.startupPools = {"Block"};
    pool.copies = 5;
    object->SetActive(true);
    EXPECT_EQ(5u, ObjectPool::Pooled(block).size());
}

TEST_F(Runtime, AnApproachingObjectTogglesAChild) {
    auto& trigger = object->Add<ToggleBehaviourByTrigger>();
    trigger.UIElement = SceneObject::New("lamp", object);
    auto ball = SceneObject::New("ball");
    std::string seen;
    // Place 9 is out of reach, 2 and 1 are within it. Only arriving toggles the lamp: 2 turns it
    // off, staying at 1 and leaving for 9 change nothing, and the return to 2 turns it on.
    for (float place : {9, 2, 1, 9, 2}) {
        ball->position.x = place;
        Loop::Step(0.01f);
        seen += trigger.UIElement->isActive() ? "on " : "off ";
    }
    EXPECT_EQ("on off off off on ", seen);
}

TEST_F(Runtime, ChildrenCanAppearAfterADelay) {
    auto whole = SceneObject::New("whole");
    auto part = SceneObject::New("target", whole);
    whole->Add<DelayEnableAnim>().delay = 0.1f;
    std::string seen;
    // Each look comes before the step, so the part is checked after 0, 0.06, 0.12 and 0.18, and
    // only the last look finds it shown.
    for (int i = 0; i < 4; ++i) {
        seen += part->isShown() ? "on " : "off ";
        Loop::Step(0.06f);
    }
    EXPECT_EQ("off off off on ", seen);
}

TEST_F(Runtime, OnlyTheChosenVariantIsShown) {
    // There are two children, so choosing 2 shows neither. The choice must be set before the
    // component is added.
    for (const int chosen : {0, 1, 2}) {
        SceneVariantSwitch::chosen = chosen;
        auto whole = SceneObject::New("whole");
        const std::array parts{SceneObject::New("a", whole), SceneObject::New("b", whole)};
        whole->Add<SceneVariantSwitch>();
        for (int i = 0; i < 2; ++i) EXPECT_EQ(i == chosen, parts[size_t(i)]->isActive()) << chosen;
    }
}

TEST_F(Runtime, ARunnerWaitsForTheNextFrame) {
    std::string order;
    auto runner = MonoRunner::Attach(object);
    // A second Attach returns the runner that the object already has.
    EXPECT_EQ(runner, MonoRunner::Attach(object));
    runner->DoOnNextFrame([&] { order += "a"; }).OnComplete([&] { order += "b"; });
    // Work requested between frames skips the coming step and runs in the one after it, followed
    // at once by its OnComplete.
    Loop::Step(0.01f);
    EXPECT_EQ("", order);
    Loop::Step(0.01f);
    EXPECT_EQ("ab", order);
}

TEST_F(Runtime, ARunnersHookCanClearItself) {
    auto runner = MonoRunner::Attach(object);
    std::string order;
    // Clearing OnUpdate from within would destroy the running function and its captured text
    // unless the runner keeps it alive for the call. The text is long enough to need its own
    // memory, and it is read after the clearing so that a mistake shows.
    runner->OnUpdate = [&order, runner, words = std::string("long enough to be on the heap")] {
        runner->OnUpdate = nullptr;
        order += words;
    };
    // The second frame proves that the hook is really gone, as the text would otherwise appear
    // twice.
    for (int frame = 0; frame < 2; ++frame) Loop::Step(0.01f);
    EXPECT_EQ("long enough to be on the heap", order);
}

} // namespace
