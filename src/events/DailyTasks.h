#pragma once
#include "core/Event.h"
#include "core/Singletons.h"
#include "data/SmallTables.h"

/// The daily tasks of the festival and the player's progress. Songs, videos and invitations count, whichever window is
/// open.
class DailyTasks final : public ComponentSingleton<DailyTasks> {
public:
    enum Type { Share = 0, Play = 2, Video = 6 }; ///< numbers from assets/tables/tasks.txt
    struct Task {
        int Id = 0;
        int NowCount = 0;
        bool RewardReceived = false;
        FIELDS(Id, NowCount, RewardReceived)

        const TaskData& row() const { return *TaskTable::Instance().Find(Id); }
        bool isFinished() const { return NowCount >= row().TargetCount; }
    };

    const std::vector<Task>& tasks() const { return today; }
    int CountFinished() const;
    bool areAllFinished() const { return !today.empty() && CountFinished() == int(today.size()); }
    bool HasReward() const; ///< true if a task's reward or the gift box is waiting for the player

    /// Counts one more song, video or invitation. Does nothing outside the festival.
    void Advance(Type type);
    /// Gives the reward of a finished task. Returns false if there is none to take.
    bool Receive(int id);

    bool isGiftBoxOpen() const;
    bool isGiftBoxReady() const { return areAllFinished() && !isGiftBoxOpen(); }
    /// Gives the gift of a box that is ready, or was ready before midnight, and returns it.
    Reward OpenGiftBox();

    static inline Event<> Changed;

protected:
    void Init() override;

private:
    void StartDay();
    void Save();

    std::vector<Task> today;
};
