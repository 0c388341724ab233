#pragma once
#include "engine/base/Colour.h"
#include "engine/base/Maths.h"

#include <optional>

/// The colours, light and fog that all shaders read. A change shows everywhere at once.
struct Surroundings {
    vec3 fog{0.5f, 0.5f, 0.6f};
    float fogNear = 1e6f;
    vec3 light{1};
    float fogFar = 2e6f;
    vec3 ground{0.2f};
    float mist = 0; ///< strength of the fog that lies low, and how high it reaches
    vec3 skyBottom{0.4f};
    float mistHeight = 1;
    vec3 skyTop{0.1f};
    float direct = 0.8f; ///< strength of the light that comes from one direction
    vec3 toLight{-0.352f, 0.755f, -0.553f};

    // the light on pieces with `ownLit`, which look the same everywhere
    alignas(16) vec3 ownLight{0.92f};
    alignas(16) vec3 ownBelow{0.46f, 0.38f, 0.64f};
    alignas(16) vec3 ownAbove{0.50f, 0.50f, 0.54f};
    alignas(16) vec3 ownRim{0.55f, 0.62f, 0.85f};

    /// Those of the world as it is now.
    static Surroundings& Now();
};

/// How a list is looked at: from where, how wide, in which surroundings.
///
///     Frame frame;
///     frame.camera = object.ToWorld();
///     frame.Perspective(64, 720.0f / 1280, 0.5f, 700);
///     list.Draw(frame);
struct Frame {
    mat4 camera{1}; ///< its place and turn; it looks along its z
    mat4 lens{1};   ///< what it sees, to −1 … 1 each way
    float time = 0;
    Surroundings around;
    std::optional<Colour> background; ///< nothing where the sky covers all anyway
    float scale = 1;                  ///< drawn smaller and stretched, to save time

    void Perspective(float degreesHigh, float aspect, float near, float far);
    /// For the interface: `size` units wide and high, 0 in the middle, the same size at every distance.
    void Flat(vec2 size);

    mat4 ToPicture() const { return lens * inverse(camera); }
};
