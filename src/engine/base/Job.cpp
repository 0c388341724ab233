#include "engine/base/Job.h"

#include "engine/base/Global.h"
#include "engine/base/Guard.h"

#include <chrono>
#include <vector>

using namespace std::chrono_literals;

static Global<std::vector<Keep<Job>>> all;
static const OnReset endAll([] {
    for (auto& job : *all) job->Cancel(); // also what its owner has left behind in the last moment
});

Ref<Job> Job::Begin(const Living& owner, std::shared_ptr<JobStatus> status, Function<void()> work,
                    Function<void()> answer) {
    auto* job = new Job;
    job->owner = owner.ownLife();
    job->status = std::move(status);
    job->answer = std::move(answer);
    job->done = std::make_shared<std::atomic<bool>>(false);
    job->thread = std::jthread([work = std::move(work), done = job->done]() mutable {
        Guard(work, "work on another thread", [&] { work(); });
        *done = true;
    });
    all->emplace_back(job);
    return job;
}

/// Work that waits for a network drive can't be stopped, and may never end. It goes on alone then.
void Job::Finish() {
    constexpr auto patience = 2s;
    if (!lives()) return;
    EndLife();
    status->isCancelled = true;
    const auto end = std::chrono::steady_clock::now() + patience;
    while (!*done && std::chrono::steady_clock::now() < end) std::this_thread::sleep_for(1ms);
    *done ? thread.join() : thread.detach();
}

void Job::Cancel() { Finish(); }

void Job::Step(bool waits) {
    for (size_t i = 0, before = all->size(); i < before; ++i) {
        Keep<Job> job = (*all)[i];
        if (!job->lives() || (!waits && !*job->done)) continue;
        if (waits) job->thread.join();
        bool wanted = job->owner.lasts();
        job->EndLife();
        if (job->thread.joinable()) job->thread.join();
        if (wanted) Guard(*job, "answer", [&] { job->answer(); });
    }
    std::erase_if(*all, [](auto& job) { return !job->lives(); });
}

void Job::Sweep() {
    for (size_t i = 0; i < all->size(); ++i)
        if (Keep<Job> job = (*all)[i]; job->lives() && !job->owner.lasts()) job->Finish();
}
