#pragma once
#include "engine/render/Texture.h"

/// All that has been drawn up to now, for surfaces that bend what one sees through them. Whatever uses it should cover
/// little and come last: it is taken anew for each draw call.
///
///     material.Set("texture", std::make_shared<Behind>());
class DrawnSoFar final : public Texture {
public:
    DrawnSoFar() : Texture(ivec2(1)) {}
    ~DrawnSoFar() override;

    uint32_t Handle() const override;

private:
    mutable uint32_t handle = 0;
    mutable ivec2 taken{0};
};
