#pragma once
#include "engine/render/Renderer.h"

/// Draws a flat image in the world, centred on the object's position. 100 pixels are one unit.
///
///     { "is": "SpriteRenderer", "sprite": "icons/star", "colour": "#FFD54A" }
class SpriteRenderer final : public Renderer {
public:
    std::shared_ptr<const Texture> sprite;
    FIELDS_OF(Renderer, sprite)

    void Append(DrawList& list, const View& view) override;
};
