#pragma once
#include "core/Singletons.h"

/// Starts the game and lives as long as it does. Whatever is missing or damaged, `GameContext::Ready` comes.
class MainScript final : public ComponentSingleton<MainScript> {
public:
    /// Only the first call counts.
    void Initialize();

protected:
    void OnFrame() override;

private:
    Routine Start();
    void TellOfSaves();

    bool begun = false;
    bool toldOfLoss = false, toldOfFailure = false;
};
