/*
 * Holds one value and one texture slot for each entry in the shader's list, under the same index
 * as the shader's locations. Set finds that index by name, and Apply uploads everything to the
 * shader in use, which has to be selected beforehand.
 */
#include "engine/render/Material.h"

#include <GLES3/gl3.h>

static uint16_t lastNumber = 0;

Material::Material(std::string_view name) : Material(Shader::Named(name)) {}

Material::Material(std::shared_ptr<const Shader> drawnBy) : shader(std::move(drawnBy)), number(++lastNumber) {
    for (auto& value : shader->values) values.push_back(value.initial);
    textures.resize(values.size());
}

int Material::Find(std::string_view name) const {
    for (size_t i = 0; i < values.size(); ++i)
        if (shader->values[i].name == name) return int(i);
    return -1;
}

void Material::Set(std::string_view name, vec4 value) {
    if (int i = Find(name); i >= 0) values[size_t(i)] = value;
}

void Material::Set(std::string_view name, std::shared_ptr<const Texture> texture) {
    if (int i = Find(name); i >= 0) textures[size_t(i)] = std::move(texture);
}

void Material::Apply(const Texture* instead) const {
    int unit = 0;
    for (size_t i = 0; i < values.size(); ++i) {
        int place = shader->locations[i];
        const vec4& value = values[i];
        switch (shader->values[i].kind) {
        case Shader::Value::Float: glUniform1f(place, value.x); break;
        case Shader::Value::Vector: glUniform3f(place, value.x, value.y, value.z); break;
        case Shader::Value::Colour: glUniform4f(place, value.x, value.y, value.z, value.w); break;
        case Shader::Value::Texture: {
            // The replacement applies only to the value named "texture"; others keep their own.
            auto* texture = instead && shader->values[i].name == "texture" ? instead : textures[i].get();
            glActiveTexture(GL_TEXTURE0 + GLenum(unit));
            // Comes after glActiveTexture, because a Handle like that of DrawnSoFar binds its
            // texture itself and would otherwise disturb the previous unit.
            uint32_t handle = (texture ? *texture : Texture::White()).Handle();
            glBindTexture(GL_TEXTURE_2D, handle);
            glUniform1i(place, unit++);
        }
        }
    }
}
