#pragma once
#include "core/Singletons.h"

/// Starts the game and lives as long as it does. Whatever is missing or damaged, `Startup::Ready` comes.
class MainScript final : public ComponentSingleton<MainScript> {
public:
    /// Only the first call counts.
    void Initialize();

protected:
    void OnFrame() override;
    void OnPause(bool away) override;
    void OnFocus(bool here) override;
    void OnDestroy() override;

private:
    Routine Start();
    void TrackPlayTime();
    void TellOfSaves();

    bool begun = false;
    double playedSince = 0; ///< on the clock of the game, which stands while nobody looks
    bool toldOfLoss = false, toldOfFailure = false;
};
