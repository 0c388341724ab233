/*
 * Checks background jobs and finger input by stepping Loop by hand. A job's function runs on its
 * own, but its result is handed over in a step. Input events are fed first and show up as fingers
 * or pointing positions in the next step. The input tests begin with a reset, so that they don't
 * see fingers of an earlier test.
 */
#include "engine/Loop.h"
#include "engine/base/Job.h"
#include "engine/input/Input.h"
#include "engine/object/SceneObject.h"

#include <gtest/gtest.h>

namespace {

TEST(Job, DeliversItsResultOnlyIfItsOwnerExists) {
    // Makes a single step enough to deliver the result. The setting is global, so the test has to
    // switch it back.
    Loop::waitsForJobs = true;
    auto object = SceneObject::New("owner");
    int sum = 0;
    auto addToSum = [&](int number) { sum += number; };
    Job::Start<int>(*object, [](JobStatus&) { return 3; }, addToSum);
    EXPECT_EQ(0, sum);
    Loop::Step(0.01f);
    EXPECT_EQ(3, sum);

    auto endless = Job::Start<int>(
        *object,
        [](JobStatus& status) {
            while (!status.isCancelled) std::this_thread::yield();
            // Reached only after cancelling, and the 5 must not be delivered: sum stays 3.
            return 5;
        },
        addToSum);
    object->Destroy();
    // By now the job has to be cancelled, because its function would otherwise spin for ever.
    Loop::Reset();
    EXPECT_FALSE(endless);
    EXPECT_EQ(3, sum);
    Loop::waitsForJobs = false;
}

TEST(Job, AHangingJobDoesNotBlockTheGame) {
    // Shared with the job's function, which may still be waiting when this test returns, so a
    // reference to a local variable would not do.
    const auto isAwake = std::make_shared<std::atomic<bool>>(false);
    auto object = SceneObject::New("owner");
    const auto job = Job::Start<int>(
        *object,
        [isAwake](JobStatus&) {
            isAwake->wait(false); // hangs, like a network drive that is asleep
            return 3;
        },
        [](int) { FAIL(); });
    object->Destroy();
    const auto before = std::chrono::steady_clock::now();
    Loop::Step(0.01f);
    EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(1));
    EXPECT_FALSE(job);
    Loop::Reset();
    *isAwake = true;
    // The value has to change before this call, since a waiter that wakes up and still sees false
    // goes on waiting.
    isAwake->notify_all();
}

TEST(Input, AQuickTapLastsTwoFrames) {
    Loop::Reset();
    Input::Feed({.kind = InputEvent::Press, .position = {10, 20}});
    Input::Feed({.kind = InputEvent::Release, .position = {10, 20}});
    Loop::Step(0.01f);
    ASSERT_EQ(1u, Input::Fingers().size());
    // Both events came before this step, yet the release is held back for one frame, so that the
    // finger is seen to begin.
    EXPECT_EQ(Finger::Began, Input::Fingers()[0].phase);
    Loop::Step(0.01f);
    EXPECT_EQ(Finger::Ended, Input::Fingers()[0].phase);
    Loop::Step(0.01f);
    EXPECT_TRUE(Input::Fingers().empty());
}

TEST(Input, TheMouseSteersWithAndWithoutItsButton) {
    Loop::Reset();
    const auto xAfter = [](InputEvent::Kind kind, float x) {
        Input::Feed({.kind = kind, .position = {x, 20}});
        Loop::Step(0.01f);
        // Here -1 means that nothing points.
        return Input::Pointing().empty() ? -1 : Input::Pointing()[0].position.x;
    };
    EXPECT_EQ(10, xAfter(InputEvent::Press, 10));
    xAfter(InputEvent::Release, 10);
    Loop::Step(0.01f);
    EXPECT_TRUE(Input::Pointing().empty()) << "a finger only points while it touches the screen";
    // After a hover the pointer is known to be a mouse, so from here on a release leaves it
    // pointing, until it leaves the window.
    EXPECT_EQ(20, xAfter(InputEvent::Hover, 20));
    EXPECT_EQ(30, xAfter(InputEvent::Press, 30));
    EXPECT_EQ(40, xAfter(InputEvent::Move, 40));
    EXPECT_EQ(50, xAfter(InputEvent::Release, 50));
    Loop::Step(0.01f);
    EXPECT_EQ(50, Input::Pointing()[0].position.x);
    EXPECT_TRUE(Input::Fingers().empty());
    EXPECT_EQ(-1, xAfter(InputEvent::Leave, 0));
}

TEST(Input, ANewPressCancelsAnUnreleasedFinger) {
    Loop::Reset();
    Input::Feed({.kind = InputEvent::Press, .position = {10, 20}});
    Loop::Step(0.01f);
    Input::Feed({.kind = InputEvent::Press, .position = {90, 20}}); // the first press was released outside the window
    Loop::Step(0.01f);
    // The old finger stays for one frame as Cancelled, ahead of the new one.
    ASSERT_EQ(2u, Input::Fingers().size());
    EXPECT_EQ(Finger::Cancelled, Input::Fingers()[0].phase);
    EXPECT_EQ(vec2(90, 20), Input::Fingers()[1].position);
}

} // namespace
