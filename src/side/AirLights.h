#pragma once
#include "data/ChartNote.h"
#include "engine/render/Renderer.h"

/// Notes without a block hang in the air as lights, where the ball flies from one block to the next. It takes them
/// along.
class AirLights final : public Renderer {
public:
    std::vector<ChartNote> notes;

    void Append(DrawList& list, const View& view) override;
};
