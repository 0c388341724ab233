#pragma once
#include "engine/base/Signal.h"
#include "engine/object/Component.h"
#include "engine/render/Frame.h"

/// Draws the world every frame, as seen along its object's forward axis.
///
///     { "name": "camera", "is": "Camera", "fieldOfView": 64, "far": 700, "position": [0, 11.5, -18.5] }
///
///     vec3 onScreen = Camera::Main()->ToScreen(ball->worldPosition());
class Camera final : public Component {
public:
    static constexpr bool allowsEmptyRefs = true;

    float fieldOfView = 64;       ///< vertical angle in degrees; screens taller than 9 : 16 show more above and below
    float near = 0.5f, far = 700; ///< units from the camera to the nearest and farthest things it draws
    int mask = ~(1 << 10);        ///< the layers it draws, one bit each; by default, all but layer 10
    Colour background{0, 0, 0, 1};
    bool clears = true; ///< fills the screen with `background` first; not needed if a sky covers it
    int order = 0;      ///< cameras with higher numbers draw over the others
    FIELDS(fieldOfView, near, far, mask, background, clears, order)

    /// Returns the newest camera, even while it is off.
    static Ref<Camera> Main();
    /// Returns the camera of this object or of its nearest parent that has one, otherwise the main camera.
    static Ref<Camera> Of(const SceneObject& object);

    float aspect() const; ///< width divided by height
    /// Returns where a place appears: x and y in pixels from the lower left corner, z in units ahead of the camera.
    vec3 ToScreen(vec3 place) const;
    /// Returns the place that appears at this pixel, `distance` units ahead of the camera.
    vec3 ToWorld(float x, float y, float distance) const;

    Frame ToFrame() const;

    /// Sent after all cameras have drawn. The interface then draws itself on top.
    static Signal<>& OnDrawn();

private:
    void OnCreate() override;
    void OnDestroy() override;
};
