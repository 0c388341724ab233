#pragma once
#include "engine/render/Texture.h"
#include "engine/ui/Control.h"

/// A blurred screenshot, taken when its window opens: a calm background for boxes over a busy page.
///
///     { "is": "BlurredScreen", "room": "screen", "blur": 2 }
class BlurredScreen final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    float blur = 1;     ///< strength, 0 to 4
    int reduction = 8;  ///< the screenshot is this many times smaller than the screen
    int iterations = 2; ///< how many times the image is blurred; higher numbers look smoother
    Colour colour{0.55f, 0.55f, 0.62f, 1};
    FIELDS(blur, reduction, iterations, colour)

    /// Takes a new screenshot, without the window that this object belongs to.
    void Capture();

    void Draw(Painter& painter) const override;

private:
    void OnStart() override { Capture(); }

    std::shared_ptr<const Texture> screenshot;
};
