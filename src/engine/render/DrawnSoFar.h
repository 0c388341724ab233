#pragma once
#include "engine/render/Texture.h"

/// A texture with everything that has been drawn so far, for surfaces that distort what is behind them. Each use copies
/// the whole screen again, so draw such surfaces last, and only a few of them.
///
///     material.Set("texture", std::make_shared<DrawnSoFar>());
class DrawnSoFar final : public Texture {
public:
    DrawnSoFar() : Texture(ivec2(1)) {}
    ~DrawnSoFar() override;

    uint32_t Handle() const override;

private:
    mutable uint32_t handle = 0;
    mutable ivec2 copiedSize{0};
};
