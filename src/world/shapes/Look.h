#pragma once
#include "engine/base/Maths.h"

#include <array>

/// The parts of a world that a colour scheme has colours for.
enum class Role { SkyTop, SkyBottom, Fog, Light, Ground, Decor, RoadEdge, Block, Accent, AccentHigh };
constexpr size_t roleCount = 10;

struct Scheme {
    std::array<vec3, roleCount> colours;
    vec3 operator[](Role role) const { return colours[size_t(role)]; }
    vec3& operator[](Role role) { return colours[size_t(role)]; }
};

/// Converts a colour from 0xRRGGBB to the range from 0 to 1 that the shaders expect.
constexpr vec3 Rgb(uint32_t code) { return vec3(code >> 16 & 255, code >> 8 & 255, code & 255) / 255.0f; }

/// Colours that mean the same in every world and scheme.
namespace Colours {
constexpr vec3 white = Rgb(0xF7F7FF), gold = Rgb(0xFFD54A), goldOnRoad = Rgb(0xFFA02A), rose = Rgb(0xFF5C8A),
               diamond = Rgb(0xBBA9FF), highPoint = Rgb(0x4EE6A8), roundPoint = Rgb(0x36D6FF), ballHalo = Rgb(0xABEBFF);
}

/// A colour mixed from a fixed colour and those of the current scheme, so that it changes with the scheme.
struct Paint {
    vec3 fixed{0};
    std::array<float, roleCount> weights{};

    Paint(vec3 colour = vec3(0)) : fixed(colour) {}
    Paint(Role role) { weights[size_t(role)] = 1; }

    vec3 In(const Scheme& scheme) const {
        vec3 colour = fixed;
        for (size_t i = 0; i < roleCount; ++i) colour += weights[i] * scheme.colours[i];
        return colour;
    }
    Paint operator*(float factor) const {
        Paint result = *this;
        result.fixed *= factor;
        for (float& weight : result.weights) weight *= factor;
        return result;
    }
    Paint operator+(const Paint& other) const {
        Paint result = *this;
        result.fixed += other.fixed;
        for (size_t i = 0; i < roleCount; ++i) result.weights[i] += other.weights[i];
        return result;
    }
};

inline Paint Mix(const Paint& from, const Paint& to, float amount) { return from * (1 - amount) + to * amount; }

/// How a mesh is lit. Its vertex colours are multiplied by `base`, or by `glow` where the mesh shines by itself.
struct Look {
    Paint base, glow;
    float rim = 0.25f; ///< strength of the light around its edges
    float shine = 0;   ///< strength of the reflected sun
    float fog = 1;     ///< how much the fog covers it, 0 to 1
    float alpha = 1;
    bool hasNeutralLight = false; ///< for gameplay objects: the same light in every scheme
};
