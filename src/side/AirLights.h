#pragma once
#include "data/ChartNote.h"
#include "engine/render/Renderer.h"

/// Shows notes without a block as lights in the air, on the path of the ball. Each rises and fades as the ball passes.
class AirLights final : public Renderer {
public:
    std::vector<ChartNote> notes;

    void Append(DrawList& list, const View& view) override;
};
