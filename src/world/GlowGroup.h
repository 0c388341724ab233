#pragma once
#include "engine/render/Renderer.h"
#include "world/ColorController.h"
#include "world/shapes/Glow.h"

/// The lights of one thing, in the colours of the level.
class GlowGroup final : public Renderer {
public:
    std::vector<Glow> glows;
    Maybe<ColorController> colours;
    float strength = 1;
    FIELDS_OF(Renderer, glows, colours, strength)

    void Append(DrawList& list, const View& view) override;
};
