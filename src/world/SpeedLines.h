#pragma once
#include "engine/render/Renderer.h"

/// Draws streaks of wind next to the road while a song plays faster than usual, as in endless runs.
class SpeedLines final : public Renderer {
public:
    void Append(DrawList& list, const View& view) override;
};
