#pragma once
#include "engine/render/Frame.h"

#include <array>

/// A frame from the point of view of what is being drawn: what faces the picture, what lies within it.
struct View {
    explicit View(const Frame& of);

    const Frame& frame;
    mat4 toPicture;
    vec3 eye, right, up, ahead;

    /// Whether a ball of that radius can be seen.
    bool Shows(vec3 middle, float radius) const;
    /// Whether the box between these two corners of an object can be seen.
    bool Shows(const mat4& place, vec3 low, vec3 high) const;
    /// How high something at that place must be to take this share of the picture's height.
    float HeightAt(vec3 place, float share) const;

    /// The world is drawn at 0.6 to 1 of the screen's size and stretched; the interface keeps its own.
    static void SetScale(float share);
    static float scale();

private:
    std::array<vec4, 5> sides;
};
