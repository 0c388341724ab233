#pragma once
#include "engine/base/Colour.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

#include <optional>

struct Node;

/// How a surface looks: a shader and its values, by name.
///
///     Material gold("solid");
///     gold.Set("colour", *Colour::Parse("#FFD54A"));
///     gold.Set("rim", 0.35f);
///
/// Each shader's file lists its values. Setting a value that the shader doesn't have does nothing.
class Material {
public:
    enum Blend : int {
        Solid, ///< hides what is behind it
        Over,  ///< transparent, drawn from back to front
        Add,   ///< adds its light to what is behind it
    };
    /// Materials with lower numbers are drawn first. Any number from 0 to 255 will do. Whatever hides the most should
    /// come first.
    enum Order { Front = 20, Sky = 100, Behind = 120, Fading = 170, Glow = 200 };

    explicit Material(std::string_view shader);
    explicit Material(std::shared_ptr<const Shader> shader);

    const std::shared_ptr<const Shader> shader;
    Blend blend = Solid;
    int order = Front;
    bool isTwoSided = false;
    std::optional<bool> hides; ///< hides what is drawn later behind it; by default, only solid materials do

    bool Has(std::string_view name) const { return Find(name) >= 0; }
    void Set(std::string_view name, float value) { Set(name, vec4(value)); }
    void Set(std::string_view name, vec3 value) { Set(name, vec4(value, 1)); }
    void Set(std::string_view name, Colour value) { Set(name, vec4(value)); }
    void Set(std::string_view name, vec4 value);
    void Set(std::string_view name, std::shared_ptr<const Texture> texture);
    float Number(std::string_view name) const { return Value(name).x; }
    vec4 Value(std::string_view name) const; ///< 0 if the shader doesn't have it

    std::shared_ptr<Material> Copy() const;

    /// For drawing: passes the values to the current shader. `instead` replaces the main texture.
    void Apply(const Texture* instead) const;

    uint16_t number; ///< sort key

private:
    int Find(std::string_view name) const;

    std::vector<vec4> values;
    std::vector<std::shared_ptr<const Texture>> textures;
};

/// Reads `{ "shader": "solid", "colour": "#FFD54A", "rim": 0.35, "order": 20 }`. Possible keys are `shader`, `blend`,
/// `order`, `twoSided`, `hides` and the values of the shader.
bool ReadValue(const Node& from, std::shared_ptr<Material>& to);
