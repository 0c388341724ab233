#pragma once
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"

/// A ring that runs through the whole picture and bends it, when an endless run begins its next round: the road is
/// empty then.
class WaveImageEffect final : public Renderer {
public:
    float waveWidth = 0.3f, waveSpeed = 2.6f; ///< shares of half the picture's height, and those in a second
    float totalFactor = 0.018f;               ///< how far it shifts, as a share of the height

    /// Begins where this is in the picture.
    void Wave(vec3 place);
    void Clear() { begun = -1000; }

    void Append(DrawList& list, const View& view) override;

private:
    std::shared_ptr<Material> surface;
    double begun = -1000;
    vec3 from{0};
};
