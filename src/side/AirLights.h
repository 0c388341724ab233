#pragma once
#include "data/ChartNote.h"
#include "engine/render/Renderer.h"

/// Shows notes without a block as lights in the air, on the path of the ball. The ball collects them in mid-hop.
class AirLights final : public Renderer {
public:
    std::vector<ChartNote> notes;

    void Append(DrawList& list, const View& view) override;
};
