#pragma once
#include "engine/render/Renderer.h"
#include "world/BallLook.h"

/// A character that runs next to the figure. It hops or spins for each lantern that is lit, ducks when one is missed,
/// and rests after the run.
class LanternCompanion final : public Renderer {
public:
    float targetX = 0; ///< x of its place next to the figure
    float beats = 0;   ///< beats played so far, for hopping in time
    bool isResting = false;

    /// Chooses a character that isn't the player's own ball.
    void ChooseFor(std::string_view ball);
    void React(bool isLit);

    void Append(DrawList& list, const View& view) override;

private:
    void OnFrame() override;

    std::shared_ptr<const BallLook> look;
    double reactionStart = -1000; ///< in `Time::game`
    bool isSpinning = false, isDucking = false;
    float lyingDown = 0; ///< 0 while it runs, 1 while it rests
};
