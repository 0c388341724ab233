#pragma once
#include "core/Singletons.h"

/// Starts the game and exists until it quits. `Startup::isReady` becomes true even if files are missing or damaged.
class MainScript final : public ComponentSingleton<MainScript> {
public:
    /// Starts the game. Further calls do nothing.
    void Initialize();

protected:
    void OnFrame() override;
    void OnPause(bool isAway) override;
    void OnFocus(bool hasFocus) override;
    void OnDestroy() override;

private:
    Routine Start();
    void TrackPlayTime();
    void ReportSaveProblems();

    bool hasStarted = false;
    double countedSince = 0; ///< `Time::real` when play time was last counted; that clock stops in the background
    bool hasReportedLoss = false, hasReportedFailure = false;
};
