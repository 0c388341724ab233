#pragma once
#include "engine/base/Maths.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// A shader from a file in assets/shaders, which has a vertex and a fragment part.
///
/// Materials can set its `uniform` values. The comment after each one is its default:
///
///     uniform float rim; // 0.25
///
/// A shader is compiled when it is first used for drawing, so materials also work without a graphics card.
class Shader {
public:
    struct Value {
        enum Kind { Float, Vector, Colour, Texture };
        std::string name;
        Kind kind;
        vec4 initial{0};
    };

    /// Returns the shader with this name. Each one is loaded once. A missing one is logged, and draws plain white.
    static std::shared_ptr<const Shader> Named(std::string_view name);

    Shader(std::string name, std::string_view text);
    ~Shader();
    Shader(const Shader&) = delete;
    Shader& operator=(const Shader&) = delete;

    const std::string name;
    const uint16_t number; ///< sorts draws of the same order, so that those with the same shader are together
    std::vector<Value> values;

    /// For drawing: selects this shader, and fills `locations` with one for each of its `values`.
    void Use() const;
    mutable std::vector<int> locations;

private:
    void Compile() const;

    mutable std::string source;
    mutable uint32_t program = 0;
};
