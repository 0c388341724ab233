#pragma once
#include "engine/base/Colour.h"
#include "engine/base/Maths.h"

#include <optional>

/// Colours, light and fog for all shaders. A change applies to everything at once. The members are copied to the
/// graphics card as they are, so the block in frame.glsl has to list them in the same order.
struct Surroundings {
    vec3 fog{0.5f, 0.5f, 0.6f}; ///< colour of the fog
    float fogNear = 1e6f;       ///< units from the camera to where the fog begins
    vec3 light{1};              ///< colour of the directional light
    float fogFar = 2e6f;        ///< units from the camera to where the fog hides everything
    vec3 ground{0.2f};          ///< colour of the ground, which also lights things from below
    float mist = 0;             ///< strength of the low fog; `mistHeight` is how high it reaches
    vec3 skyBottom{0.4f};
    float mistHeight = 1;
    vec3 skyTop{0.1f};
    float direct = 0.8f;                    ///< strength of the directional light
    vec3 toLight{-0.352f, 0.755f, -0.553f}; ///< direction towards that light, of length 1

    // Light for materials with `ownLit`, which look the same in every world: the directional light, the light from
    // below and from above, and the light on the edges.
    alignas(16) vec3 ownLight{0.92f};
    alignas(16) vec3 ownBelow{0.46f, 0.38f, 0.64f};
    alignas(16) vec3 ownAbove{0.50f, 0.50f, 0.54f};
    alignas(16) vec3 ownRim{0.55f, 0.62f, 0.85f};

    /// Returns the settings of the current world.
    static Surroundings& Now();
};

/// The camera, the light and other settings for drawing a list.
///
///     Frame frame;
///     frame.camera = object.ToWorld();
///     frame.Perspective(64, 720.0f / 1280, 0.5f, 700);
///     list.Draw(frame);
struct Frame {
    mat4 camera{1}; ///< position and rotation; it looks along its z axis
    mat4 lens{1};   ///< projects everything in view to −1 … 1
    float time = 0; ///< seconds of game time, for animated surfaces
    Surroundings surroundings;
    std::optional<Colour> background; ///< fills the screen first; if unset, the screen keeps what is on it
    float scale = 1;                  ///< below 1, the frame is drawn smaller and stretched, to save time

    void Perspective(float verticalDegrees, float aspect, float near, float far);
    /// For the interface: shows `size` units around the centre, without perspective.
    void Flat(vec2 size);
    bool isFlat() const { return lens[3][3] == 1; }

    /// Returns the matrix that converts places in the world to places on the screen, from −1 to 1.
    mat4 ToPicture() const { return lens * inverse(camera); }
};
