#pragma once
#include "engine/render/Frame.h"

#include <array>

/// Holds the position and directions of a frame's camera, and checks whether objects are in view.
struct View {
    explicit View(const Frame& of);

    const Frame frame;
    mat4 toPicture;
    vec3 eye, right, up, forward;

    /// Returns true if any part of a sphere can be in view.
    bool Shows(vec3 middle, float radius) const;
    /// Returns true if any part of an object's box can be in view.
    bool Shows(const mat4& place, vec3 low, vec3 high) const;
    /// Returns how tall an object at `place` has to be to fill this fraction of the screen's height.
    float HeightAt(vec3 place, float fraction) const;

    /// Sets the world's resolution as a fraction of the screen's, from 0.6 to 1. The interface always has the full
    /// resolution.
    static void SetScale(float fraction);
    static float scale();

private:
    std::array<vec4, 5> sides; ///< the planes around everything in view, except the far one
};
