#pragma once
#include "engine/base/Maths.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// How a kind of surface is drawn: one file of assets/shaders, with a part for corners and one for pixels.
///
/// What a material may set are its `uniform` lines; the numbers behind them are where the value starts:
///
///     uniform float rim; // 0.25
///
/// It is compiled when it is first drawn, so materials can be made and asked without a graphics card.
class Shader {
public:
    struct Value {
        enum Kind { Float, Vector, Colour, Texture };
        std::string name;
        Kind kind;
        vec4 start{0};
    };

    /// The shader of that name; each is loaded once. A missing one draws plain white and is told in the log.
    static std::shared_ptr<const Shader> Named(std::string_view name);

    Shader(std::string name, std::string_view text);
    ~Shader();
    Shader(const Shader&) = delete;
    Shader& operator=(const Shader&) = delete;

    const std::string name;
    const uint16_t number; ///< for sorting
    std::vector<Value> values;

    /// For drawing: makes it the one in use. The places of its values follow their order.
    void Use() const;
    mutable std::vector<int> places;

private:
    void Compile() const;

    mutable std::string source;
    mutable uint32_t program = 0;
};
