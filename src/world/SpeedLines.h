#pragma once
#include "engine/render/Renderer.h"

/// Draws streaks of wind next to the road while an endless run is faster than its song.
class SpeedLines final : public Renderer {
public:
    void Append(DrawList& list, const View& view) override;
};
