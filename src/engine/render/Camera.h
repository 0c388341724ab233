#pragma once
#include "engine/base/Signal.h"
#include "engine/object/Component.h"
#include "engine/render/Frame.h"

/// Looks at the world along its object's forward axis, and draws what it sees in every frame.
///
///     { "name": "camera", "is": "Camera", "fieldOfView": 64, "far": 700, "position": [0, 11.5, -18.5] }
///
///     vec3 onScreen = Camera::Main()->ToScreen(ball->worldPosition());
class Camera final : public Component {
public:
    static constexpr bool allowsEmptyRefs = true;

    float fieldOfView = 64; ///< from top to bottom on a screen of 9 : 16; taller ones see more, but never less width
    float near = 0.5f, far = 700;
    int mask = ~(1 << 10); ///< one bit for each layer that it draws
    Colour background{0, 0, 0, 1};
    bool clears = true; ///< off where a sky covers everything anyway
    int order = 0;      ///< several draw one over the other
    FIELDS(fieldOfView, near, far, mask, background, clears, order)

    /// That of the game, also while it is off.
    static Ref<Camera> Main();
    /// The nearest one above an object, else the main one.
    static Ref<Camera> Of(const SceneObject& object);

    float aspect() const;            ///< width by height of the picture
    vec3 ToScreen(vec3 place) const; ///< pixels from the lower left, and the distance
    vec3 ToWorld(float x, float y, float distance) const;

    Frame ToFrame() const;

    /// After all cameras have drawn: the place for what lies over the world.
    static Signal<>& OnDrawn();

private:
    void OnCreate() override;
    void OnDestroy() override;
};
