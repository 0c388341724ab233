#pragma once
#include "core/TimeEventManager.h"

/// Opens the home screen, or sends the player into the tutorial that is owed.
class HomeScene final : public Component, public DailyRefreshEvent {
protected:
    void OnStart() override;
    void OnDestroy() override;
    void OnDailyRefresh() override;

private:
    Routine CelebrateLevelUp();
};
