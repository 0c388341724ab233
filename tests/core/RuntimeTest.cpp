#include "core/EventCenter.h"
#include "core/GameLog.h"
#include "core/Messages.h"
#include "core/MonoRunner.h"
#include "core/ObjectPool.h"
#include "core/TimeEventManager.h"
#include "engine/Loop.h"

#include <gmock/gmock.h>

namespace {

class Runtime : public testing::Test {
protected:
    Runtime() {
        Loop::Reset();
        object = SceneObject::New("listener");
    }
    ~Runtime() override { Loop::Reset(); }
    Ref<SceneObject> object;
};

TEST_F(Runtime, AnEventReachesItsGroupWithWhatItCarries) {
    constexpr std::string_view pose = "Pose";
    std::string heard;
    EventCenter::Subscribe(*object, EventNames::Accent,
                           [&](float strength) { heard += fmt::format("a{} ", strength); });
    EventCenter::Subscribe(*object, {EventNames::InGame}, pose, [&](const std::string& state) { heard += state; });
    EventCenter::Publish(EventNames::Accent, 0.5f);
    EventCenter::Publish(pose, "nobody");
    EventCenter::Publish(EventCenter::Group{EventNames::InGame}, pose, "jump");
    EXPECT_THROW(EventCenter::Publish(EventNames::Accent, 1), std::invalid_argument);
    object->Destroy();
    EventCenter::Publish(EventNames::Accent, 1.0f);
    EXPECT_EQ("a0.5 jump", heard);
}

TEST_F(Runtime, AMessageWithNothingInItReachesWhoWantsNothing) {
    int heard = 0;
    Messages::Listen(*object, "UpdateResource", [&] { ++heard; });
    Messages::Listen(*object, "Lives", [&](int lives) { heard += lives; });
    Messages::Send("UpdateResource");
    Messages::Send("UpdateResource", std::string("with a word"));
    Messages::Send("Lives", 10);
    Messages::Send("Lives", 10, "somebody else");
    EXPECT_EQ(12, heard);
}

TEST_F(Runtime, TheLogWritesFromItsLevelOn) {
    std::string log;
    Log::Listen([&](Log::Level, std::string_view line) { log += std::string(line) + "|"; });
    GameLog::DebugLevel = GameLog::EDebugLevel::Warn;
    GameLog::Info("{0}", 1);
    GameLog::Warn("{0} left", 2);
    GameLog::DebugLevel = {};
    GameLog::Debug("as written {0}");
    Log::Listen(nullptr);
    EXPECT_EQ("[WARN]--2 left|[DEBUG]--as written {0}|", log);
}

TEST_F(Runtime, DelayedCallsOfNobodySurviveScenes) {
    int calls = 0;
    DelayInvoker::In(0.5f, [&] { ++calls; }, 3);
    DelayInvoker::In(0.1f, [&] { throw std::runtime_error("on purpose"); }, 0);
    Scenes::Load("");
    for (int i = 0; i < 40; ++i) Loop::Step(0.05f);
    EXPECT_EQ(3, calls);
    DelayInvoker::In(0.1f, [&] { ++calls; });
    DelayInvoker::CancelAll();
    Loop::Step(1);
    EXPECT_EQ(3, calls);
}

TEST_F(Runtime, ATimedEventThatEndsAnotherCostsNobodyATurn) {
    auto& manager = TimeEventManager::Instance();
    int ticks = 0;
    auto tick = std::make_shared<TimeEvent>(0.1f, [&] { ++ticks; }, 2, 0.1f);
    std::shared_ptr<TimeEvent> once;
    once = std::make_shared<TimeEvent>(0.1f, [&] { manager.RemoveTimeEvent(once); });
    manager.AddTimeEvent(once);
    manager.AddTimeEvent(tick);
    for (int i = 0; i < 10; ++i) Loop::Step(0.06f);
    EXPECT_EQ(2, ticks);
    once.reset();
}

TEST_F(Runtime, ASecondSingletonRemovesItself) {
    auto& manager = TimeEventManager::Instance();
    object->Add<TimeEventManager>();
    EXPECT_FALSE(object->Get<TimeEventManager>());
    EXPECT_EQ(&manager, &TimeEventManager::Instance());
}

TEST_F(Runtime, ThePoolHandsOutWhatLives) {
    auto original = SceneObject::New("block");
    auto first = ObjectPool::Spawn(original, object, {0, 0, 3});
    EXPECT_EQ(2, ObjectPool::CountPooled(original));
    EXPECT_EQ(3, first->worldPosition().z);
    ObjectPool::Recycle(first);
    EXPECT_FALSE(first->active());
    EXPECT_EQ(3, ObjectPool::CountPooled(original));
    ObjectPool::Spawn(original, object);
    object->Destroy(); // with a copy on it
    EXPECT_TRUE(ObjectPool::Spawn(original));
    EXPECT_EQ(1, ObjectPool::CountSpawned(original));
    auto stranger = SceneObject::New("stranger");
    ObjectPool::Recycle(stranger);
    EXPECT_FALSE(stranger);
}

TEST_F(Runtime, ARunnerCountsFrames) {
    std::string order;
    auto runner = MonoRunner::Attach(object);
    EXPECT_EQ(runner, MonoRunner::Attach(object));
    runner->DoOnNextFrame([&] { order += "a"; }).OnComplete([&] { order += "b"; });
    Loop::Step(0.01f);
    EXPECT_EQ("", order);
    Loop::Step(0.01f);
    EXPECT_EQ("ab", order);
}

TEST_F(Runtime, ARunnersHookMayClearItself) {
    auto runner = MonoRunner::Attach(object);
    std::string order;
    runner->OnUpdate = [&order, runner, words = std::string("long enough to lie on the heap")] {
        runner->OnUpdate = nullptr;
        order += words;
    };
    for (int frame = 0; frame < 2; ++frame) Loop::Step(0.01f);
    EXPECT_EQ("long enough to lie on the heap", order);
}

} // namespace
