#pragma once
#include "engine/render/Texture.h"
#include "engine/ui/Control.h"

/// What was on the screen when its window opened, out of focus: a quiet ground for boxes over a busy page.
///
///     { "is": "BlurredScreen", "room": "screen", "blur": 2 }
class BlurredScreen final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    float blur = 1;     ///< from 0 to 4
    int reduction = 8;  ///< the picture that is kept is so many times smaller than the screen
    int iterations = 2; ///< of blurring: the more, the softer
    Colour colour{0.55f, 0.55f, 0.62f, 1};
    FIELDS(blur, reduction, iterations, colour)

    /// Takes another picture. What hangs on the same canvas piece as this is left out.
    void Capture();

    void Draw(Painter& painter) const override;

private:
    void OnStart() override { Capture(); }

    std::shared_ptr<const Texture> seen;
};
