#pragma once
#include "engine/base/Colour.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

#include <optional>

struct Node;

/// A surface: a shader and the values that it is drawn with, by name.
///
///     Material gold("solid");
///     gold.Set("colour", *Colour::Parse("#FFD54A"));
///     gold.Set("rim", 0.35f);
///
/// Every shader knows `colour`, those with a picture `texture`. What a shader does not know is skipped.
class Material {
public:
    enum Blend : int {
        Solid, ///< hides what is behind it
        Over,  ///< lies over it as its alpha says; the farthest is drawn first
        Add,   ///< adds its light
    };
    /// When things are drawn, from 0 to 255; any number between these is free. What hides much goes first.
    enum Order { Front = 20, Sky = 100, Behind = 120, Fading = 170, Glow = 200 };

    explicit Material(std::string_view shader);
    explicit Material(std::shared_ptr<const Shader> shader);

    const std::shared_ptr<const Shader> shader;
    Blend blend = Solid;
    int order = Front;
    bool twoSided = false;
    std::optional<bool> hides; ///< what comes later and lies behind it is not drawn; solids hide unless told otherwise

    bool Has(std::string_view name) const { return Find(name) >= 0; }
    void Set(std::string_view name, float value) { Set(name, vec4(value)); }
    void Set(std::string_view name, vec3 value) { Set(name, vec4(value, 1)); }
    void Set(std::string_view name, Colour value) { Set(name, vec4(value)); }
    void Set(std::string_view name, vec4 value);
    void Set(std::string_view name, std::shared_ptr<const Texture> texture);
    float Number(std::string_view name) const { return Value(name).x; }
    vec4 Value(std::string_view name) const; ///< 0 where there is none

    std::shared_ptr<Material> Copy() const;

    /// For drawing: hands the values to the shader in use. `instead` takes the place of the main texture.
    void Apply(const Texture* instead) const;

    uint16_t number; ///< for sorting

private:
    int Find(std::string_view name) const;

    std::vector<vec4> values;
    std::vector<std::shared_ptr<const Texture>> textures;
};

/// In files: `{ "shader": "solid", "colour": "#FFD54A", "rim": 0.35, "order": 20 }`. Keys are `blend`, `order`,
/// `twoSided`, `hides` and the shader's values.
bool ReadValue(const Node& from, std::shared_ptr<Material>& to);
