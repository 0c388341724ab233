/*
 * Runs work on other threads and delivers results on the thread that calls `Step`. `Begin` puts
 * each job in a shared list, and its thread sets `isDone` last. `Step` then joins the thread and
 * calls `onResult`.
 */
#include "engine/base/Job.h"

#include "engine/base/Global.h"
#include "engine/base/Guard.h"

#include <chrono>
#include <vector>

using namespace std::chrono_literals;

static Global<std::vector<Keep<Job>>> jobs;

Ref<Job> Job::Begin(const Living& owner, std::shared_ptr<JobStatus> status, Function<void()> work,
                    Function<void()> onResult) {
    auto* job = new Job;
    job->owner = owner.ownLife();
    job->status = std::move(status);
    job->onResult = std::move(onResult);
    job->isDone = std::make_shared<std::atomic<bool>>(false);
    // The thread shares `isDone` instead of pointing to the job, because a detached thread can
    // outlive the job.
    job->thread = std::jthread([work = std::move(work), isDone = job->isDone]() mutable {
        Guard(work, "work on another thread", [&] { work(); });
        *isDone = true;
    });
    jobs->emplace_back(job);
    return job;
}

void Job::Cancel() {
    if (!isAlive()) return;
    EndLife();
    status->isCancelled = true;
}

/// Work that is stuck on a network drive can't be stopped, so its thread is left running.
void Job::CancelAll() {
    constexpr auto timeout = 2s;
    for (auto& job : *jobs) job->Cancel();
    // All jobs are cancelled before the wait begins, and they share this one deadline.
    const auto end = std::chrono::steady_clock::now() + timeout;
    for (auto& job : *jobs) {
        while (!*job->isDone && std::chrono::steady_clock::now() < end) std::this_thread::sleep_for(1ms);
        *job->isDone ? job->thread.join() : job->thread.detach();
    }
    jobs->clear();
}

void Job::Step(bool waits) {
    // `onResult` may start jobs, which can move the items of the list. So the count is taken
    // beforehand, and `job` is a copy.
    for (size_t i = 0, before = jobs->size(); i < before; ++i) {
        Keep<Job> job = (*jobs)[i];
        if (!job->isAlive() || (!waits && !*job->isDone)) continue;
        job->thread.join();
        job->EndLife();
        if (job->owner.isAlive()) Guard(*job, "onResult", [&] { job->onResult(); });
    }
    // A cancelled job stays until its work has returned, because destroying a running
    // `std::jthread` would block here.
    std::erase_if(*jobs, [](auto& job) { return !job->isAlive() && *job->isDone; });
}

void Job::Sweep() {
    for (size_t i = 0; i < jobs->size(); ++i)
        if (Keep<Job> job = (*jobs)[i]; job->isAlive() && !job->owner.isAlive()) job->Cancel();
}
