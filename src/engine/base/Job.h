#pragma once
#include "engine/base/Function.h"
#include "engine/base/Living.h"

#include <atomic>
#include <memory>
#include <optional>
#include <thread>

/// What a job shares with the main thread. The job sets `progress` and stops when `isCancelled` is true.
struct JobStatus {
    std::atomic<float> progress = 0;
    std::atomic<bool> isCancelled = false;
};

/// Work on another thread. Its result arrives on the main thread, at the start of a frame.
///
///     job = Job::Start<Chart>(*this, [song](JobStatus& status) { return MakeChart(song, status); },
///                             [this](Chart chart) { Play(std::move(chart)); });
///
/// When the owner ends, the job is cancelled, but its work may run on for a while. So the work may only use what it has
/// captured by value. If the work throws, the exception is logged, and `onResult` isn't called.
class Job final : public Living {
public:
    static constexpr bool allowsEmptyRefs = true;

    template <class Result>
    static Ref<Job> Start(const Living& owner, Function<Result(JobStatus&)> work, Function<void(Result)> onResult) {
        auto status = std::make_shared<JobStatus>();
        auto result = std::make_shared<std::optional<Result>>();
        return Begin(
            owner, status, [status, result, work = std::move(work)]() mutable { result->emplace(work(*status)); },
            [result, onResult = std::move(onResult)]() mutable {
                if (*result) onResult(std::move(**result));
            });
    }

    float progress() const { return status ? status->progress.load() : 0; }
    bool isRunning() const { return isAlive(); }
    /// Tells the work to stop, but doesn't wait for it: it may be stuck on a network drive. `onResult` won't be called.
    void Cancel();
    /// Cancels all jobs and waits until they have stopped, but only for two seconds. Called when the program ends.
    static void CancelAll();

    /// Delivers finished results. With `waits`, it first waits for all jobs, so that a headless run is repeatable.
    static void Step(bool waits = false);
    /// Cancels the jobs whose owner has ended, before the owner's memory is freed.
    static void Sweep();

private:
    template <class T>
    friend T& Dummy();
    Job() = default;
    static Ref<Job> Begin(const Living& owner, std::shared_ptr<JobStatus> status, Function<void()> work,
                          Function<void()> onResult);

    std::shared_ptr<JobStatus> status;
    Life owner;
    std::shared_ptr<std::atomic<bool>> isDone;
    Function<void()> onResult;
    std::jthread thread;
};
