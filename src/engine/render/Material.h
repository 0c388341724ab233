#pragma once
#include "engine/base/Colour.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

#include <optional>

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
    /// come first, because what it hides then needn't be drawn.
    enum Order { Front = 20, Fading = 170, Glow = 200 };

    explicit Material(std::string_view shader);
    explicit Material(std::shared_ptr<const Shader> shader);

    const std::shared_ptr<const Shader> shader;
    Blend blend = Solid;
    int order = Front;
    bool isTwoSided = false;
    std::optional<bool> hides; ///< hides what is drawn later behind it; by default, only solid materials do

    void Set(std::string_view name, float value) { Set(name, vec4(value)); }
    void Set(std::string_view name, vec3 value) { Set(name, vec4(value, 1)); }
    void Set(std::string_view name, Colour value) { Set(name, vec4(value)); }
    void Set(std::string_view name, vec4 value);
    void Set(std::string_view name, std::shared_ptr<const Texture> texture);

    /// For drawing: passes the values to the current shader. `instead` replaces the main texture.
    void Apply(const Texture* instead) const;

    const uint16_t number; ///< sorts draws with the same shader, so that those with the same material are together

private:
    int Find(std::string_view name) const;

    std::vector<vec4> values;
    std::vector<std::shared_ptr<const Texture>> textures;
};
