#pragma once
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"

/// Sends a ring across the screen that distorts the image behind it, for example when an endless run starts a new
/// round.
class WaveImageEffect final : public Renderer {
public:
    /// Half the thickness of the ring, and how much its radius grows per second. 1 is half the screen's height.
    float waveWidth = 0.3f, waveSpeed = 2.6f;
    float totalFactor = 0.018f; ///< how far the ring shifts the image at most, in screen heights

    /// Starts a ring around this place in the world.
    void Wave(vec3 place);
    void Clear() { startedAt = -1000; }

    void Append(DrawList& list, const View& view) override;

private:
    std::shared_ptr<Material> surface;
    double startedAt = -1000;
    vec3 centre{0};
};
