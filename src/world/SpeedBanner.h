#pragma once
#include "engine/render/Renderer.h"
#include "world/RoadItems.h"

/// Shows the new speed next to the road when an endless run gets faster. The text flies in, stays for a moment and
/// leaves towards the horizon.
class SpeedBanner final : public Renderer {
public:
    float ballZ = 0;
    double time = 0; ///< seconds, not counting pauses

    void Build(const RoadItems& items);
    void Clear() { startedAt = -1000; }

    void Append(DrawList& list, const View& view) override;

private:
    const RoadItems* items = nullptr;
    double startedAt = -1000;
    std::string text;
};
