#pragma once
#include "engine/render/Renderer.h"

/// Lines of wind beside the road as soon as an endless run is faster than its song.
class SpeedLines final : public Renderer {
public:
    void Append(DrawList& list, const View& view) override;
};
