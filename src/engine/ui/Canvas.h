#pragma once
#include "engine/ui/Control.h"

/// The root of a tree of controls, as large as the screen: 1080 units wide and as high as needed, or 1920 high on
/// screens wider than 9 : 16. A canvas with a higher order is drawn on top.
///
///     auto canvas = SceneObject::New("canvas");
///     canvas->Add<Canvas>().order = 100;
///     Instantiate("PrepareWnd", canvas);
class Canvas final : public Control {
public:
    int order = 0; ///< of two canvases with the same order, the newer one is on top
    FIELDS(order)

    static vec2 Size(); ///< the screen's size in units, rounded up to an even number of pixels
    static float PixelsPerUnit();
    static Area Safe();               ///< the part of the screen that no notch covers, measured from the middle
    static vec2 ToUnits(vec2 pixels); ///< pixels are measured from the lower left corner, units from the middle
    static vec2 ToPixels(vec2 units);

    /// Returns the topmost object that takes touches at this point, or nullptr if they go through to the world behind.
    static Ref<SceneObject> Hit(vec2 units);

private:
    void OnCreate() override;
    void OnDestroy() override;
};
