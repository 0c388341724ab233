#pragma once
#include "engine/base/Function.h"
#include "engine/base/Living.h"

#include <atomic>
#include <memory>
#include <optional>
#include <thread>

/// What work on another thread knows of the game: how far it is, and whether anybody still wants it.
struct JobStatus {
    std::atomic<float> progress = 0;
    std::atomic<bool> isCancelled = false;
};

/// Work on another thread. Its answer arrives on the main thread, at the start of a frame.
///
///     job = Job::Start<Chart>(*this, [song](JobStatus& status) { return MakeChart(song, status); },
///                             [this](Chart chart) { Play(std::move(chart)); });
///
/// The end of its owner stops it and waits for it, but only for two seconds. So the work may only use what it has
/// captured by value. Work that throws is logged and does not answer.
class Job final : public Living {
public:
    static constexpr bool allowsEmptyRefs = true;

    template <class Result>
    static Ref<Job> Start(const Living& owner, Function<Result(JobStatus&)> work, Function<void(Result)> answer) {
        auto status = std::make_shared<JobStatus>();
        auto result = std::make_shared<std::optional<Result>>();
        return Begin(
            owner, status, [status, result, work = std::move(work)]() mutable { result->emplace(work(*status)); },
            [result, answer = std::move(answer)]() mutable {
                if (*result) answer(std::move(**result));
            });
    }

    float progress() const { return status ? status->progress.load() : 0; }
    bool running() const { return lives(); }
    /// It does not answer any more.
    void Cancel();

    /// Hands out the answers that have come. Headless, it waits for all that began before, so that a run is repeatable.
    static void Step(bool waits = false);
    /// Ends those whose owner has ended, before the owner's memory goes.
    static void Sweep();

private:
    template <class T>
    friend T& Dummy();
    Job() = default;
    static Ref<Job> Begin(const Living& owner, std::shared_ptr<JobStatus> status, Function<void()> work,
                          Function<void()> answer);
    void Finish();

    std::shared_ptr<JobStatus> status;
    Life owner;
    std::shared_ptr<std::atomic<bool>> done;
    Function<void()> answer;
    std::jthread thread;
};
