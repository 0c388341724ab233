#pragma once
#include "engine/render/Renderer.h"

/// A glow: a halo that faces the camera, or a shape in the object's own plane.
///
///     { "is": "GlowRenderer", "size": [1.3, 1.3], "colour": "#9FE8FFB0" }
///     { "is": "GlowRenderer", "shape": "ring", "faces": false, "rotation": [90, 0, 0], "size": [3.9, 3.9] }
///
/// The alpha of its colour is its strength.
class GlowRenderer final : public Renderer {
public:
    enum Shape : int { Disc, Plate, Ring, Bar, Wall, Beam };

    Shape shape = Disc;
    vec2 size{1};      ///< half its width and height
    bool faces = true; ///< turns towards the camera
    float fog = 0.8f;  ///< how much fog applies, 0 to 1
    FIELDS_OF(Renderer, shape, size, faces, fog)

    void Append(DrawList& list, const View& view) override;
};
