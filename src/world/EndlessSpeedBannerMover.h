#pragma once
#include "engine/render/Renderer.h"
#include "world/RoadItems.h"

/// Flies in beside the road when an endless run gets faster, tells how fast it is now, and flies on to the horizon.
class EndlessSpeedBannerMover final : public Renderer {
public:
    void Build(const RoadItems& items);
    /// Where the ball is: it stays ahead of it.
    float ballZ = 0;
    double time = 0; ///< of the world: it stands still in a pause

    void Append(DrawList& list, const View& view) override;

private:
    const RoadItems* items = nullptr;
    double begun = -1000;
    std::string told;
};
