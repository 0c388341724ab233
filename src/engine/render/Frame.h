#pragma once
#include "engine/base/Colour.h"
#include "engine/base/Maths.h"

#include <array>
#include <optional>

/// The colours, light and fog that all shaders read. A change shows everywhere at once.
///
/// The first six colours of the palette have a meaning for the shaders. A material picks its own with the value
/// `tone`, as a mixture of two places: `material.Set("tone", vec3(Surroundings::Fog, 7, 0.5f))`.
struct Surroundings {
    enum { White, Fog, Light, Ground, SkyBottom, SkyTop, Own }; ///< from Own on the game gives them their meaning

    std::array<vec4, 16> palette{vec4(1), vec4(0.5f, 0.5f, 0.6f, 1), vec4(1), vec4(0.2f), vec4(0.4f), vec4(0.1f)};
    vec3 toLight{-0.352f, 0.755f, -0.553f};
    float direct = 0.8f;             ///< strength of the light from there
    vec4 fogRange{1e6f, 2e6f, 0, 1}; ///< near, far, mist at the ground, its height

    // the light on pieces with `ownLit`, which look the same everywhere
    alignas(16) vec3 ownLight{0.92f};
    alignas(16) vec3 ownBelow{0.30f, 0.30f, 0.36f};
    alignas(16) vec3 ownAbove{0.50f, 0.50f, 0.54f};
    alignas(16) vec3 ownRim{0.55f, 0.62f, 0.85f};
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
