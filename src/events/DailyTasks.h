#pragma once
#include "core/Event.h"
#include "core/Singletons.h"
#include "data/SmallTables.h"

/// What a day of the festival asks of the player, and how far he is. Songs, videos and invitations advance it wherever
/// he is.
class DailyTasks final : public ComponentSingleton<DailyTasks> {
public:
    enum Type { Share = 0, Play = 2, Video = 6 };
    struct Task {
        int Id = 0;
        int NowCount = 0;
        bool RewardReceived = false;
        FIELDS(Id, NowCount, RewardReceived)

        const TaskData& row() const { return *TaskTable::Instance().GetItem(Id); }
        bool isFinished() const { return NowCount >= row().TargetCount; }
    };

    const std::vector<Task>& tasks() const { return today; }
    int finished() const;
    bool areAllFinished() const { return !today.empty() && finished() == int(today.size()); }
    bool CanTake() const; ///< a task's reward, or the gift box

    void Advance(int type);
    /// Once, and only when the task is finished.
    bool Receive(int id);

    /// Opens when everything is done, once a day. Nothing when it does not.
    std::optional<Reward> OpenGiftBox();
    bool isGiftBoxOpen() const;

    static inline Event<> Changed;

protected:
    void Init() override;

private:
    void Begin();
    void Keep();

    std::vector<Task> today;
};
