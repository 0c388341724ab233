#pragma once
#include "engine/ui/Control.h"

/// The screen as the interface sees it: 1080 units wide and as high as it comes, or 1920 high where it is wider than
/// 9 : 16. Its object is the root of what it shows; a canvas of a higher order lies over the others.
///
///     auto canvas = SceneObject::New("canvas");
///     canvas->Add<Canvas>().order = 100;
///     Instantiate("PrepareWnd", canvas);
class Canvas final : public Control {
public:
    int order = 0; ///< equal ones lie in the order of the tree
    FIELDS(order)

    static vec2 Size(); ///< of the screen, in units
    static float PixelsAUnit();
    static Area Safe();               ///< the part without notch, counted from the middle of the screen
    static vec2 ToUnits(vec2 pixels); ///< from the lower left of the screen to the middle of the canvas
    static vec2 ToPixels(vec2 units);

    /// The topmost object there that takes touches; nothing where they go through to the world.
    static Ref<SceneObject> Hit(vec2 units);

private:
    void OnCreate() override;
    void OnDestroy() override;
};
