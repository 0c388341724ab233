/*
 * Runs coroutines piece by piece on behalf of a host component. `Start` takes the coroutine out of
 * its Routine and runs it at once up to its first pause. A `co_await` that pauses stores a
 * condition and a phase in the Running, and `Step` resumes the routines of that phase whose
 * condition holds. Ended routines stay in the list until `StepFrame` erases them, so the loops can
 * go by index while routines start or stop others.
 */
#include "engine/time/Routine.h"

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/object/SceneObject.h"

static Global<std::vector<Keep<Running>>> routines;

Ref<Running> Running::Start(Component& host, Routine routine) {
    if (!host.isRunning()) {
        Log::Warning("{}: hidden, so its routine does not start", host.object().name);
        return {};
    }
    auto* running = new Running;
    running->coroutine = std::exchange(routine.coroutine, nullptr);
    running->coroutine.promise().running = running;
    running->host = &host;
    Ref<Running> started = running;
    routines->emplace_back(running);
    running->Resume();
    return started;
}

void Running::Resume() {
    // The resumed code may stop this very routine, so the object must outlast the call.
    Keep<Running> keep = this;
    isExecuting = true;
    coroutine.resume();
    isExecuting = false;
    if (coroutine.done()) EndLife();
    if (!isAlive()) std::exchange(coroutine, nullptr).destroy();
}

void Running::Stop() {
    if (!isAlive()) return;
    EndLife();
    // A routine that stops itself is still on the call stack, and its frame must not be destroyed
    // there. `Resume` destroys it once control has come back.
    if (!isExecuting && coroutine) std::exchange(coroutine, nullptr).destroy();
}

void Running::StopAll(const Component& host) {
    for (size_t i = 0; i < routines->size(); ++i)
        if (auto one = (*routines)[i]; one->host == &host) one->Stop();
}

void Running::Step(Until kind) {
    for (size_t i = 0, before = routines->size(); i < before; ++i) {
        Keep<Running> one = (*routines)[i];
        if (!one->isAlive() || one->isExecuting || one->until != kind) continue;
        bool isReady = true;
        // `isReady` starts as true, so a condition that throws lets the routine go on instead of
        // leaving it waiting.
        Guard(*one->host, "condition of a routine", [&] { isReady = !one->ready || one->ready(); });
        if (isReady) one->Resume();
    }
}

void Running::StepFrame() {
    Step(Until::Frame);
    Step(Until::Other); // routines that wait for something that has just ended continue in the same frame
    std::erase_if(*routines, [](auto& one) { return !one->isAlive(); });
}

void Running::StepEndOfFrame() { Step(Until::EndOfFrame); }

void Routine::promise_type::unhandled_exception() { LogException(typeid(*running->host), "routine"); }

Routine::promise_type::Pause Routine::promise_type::await_transform(Wait wait) {
    if (wait.checksFirst && wait.ready()) return {true};
    running->ready = std::move(wait.ready);
    running->until = Running::Until::Frame;
    return {false};
}

Routine::promise_type::Pause Routine::promise_type::await_transform(EndOfFrame) {
    running->ready = nullptr;
    running->until = Running::Until::EndOfFrame;
    return {false};
}

Routine::promise_type::Pause Routine::promise_type::await_transform(Routine other) {
    // The other routine runs right here up to its first pause. If it has already ended by then,
    // `AwaitEnd` lets this one continue without pausing.
    return AwaitEnd(Running::Start(*running->host, std::move(other)).ownLife());
}

Routine::promise_type::Pause Routine::promise_type::AwaitEnd(Living::Life other) {
    if (!other.isAlive()) return {true};
    running->ready = [other] { return !other.isAlive(); };
    running->until = Running::Until::Other;
    return {false};
}
