#include "engine/render/Material.h"

#include "engine/base/Log.h"
#include "engine/object/Read.h"

#include <GLES3/gl3.h>

static uint16_t NextNumber() {
    static uint16_t last = 0;
    return ++last;
}

Material::Material(std::string_view name) : Material(Shader::Named(name)) {}

Material::Material(std::shared_ptr<const Shader> drawnBy) : shader(std::move(drawnBy)), number(NextNumber()) {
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

vec4 Material::Value(std::string_view name) const {
    int i = Find(name);
    return i >= 0 ? values[size_t(i)] : vec4(0);
}

std::shared_ptr<Material> Material::Copy() const {
    auto copy = std::make_shared<Material>(*this);
    copy->number = NextNumber();
    return copy;
}

/// Reads a colour, a number, the name of a texture, or a list of numbers.
static bool ReadInto(Material& material, const Node& entry) {
    if (entry.kind == Node::Number) {
        material.Set(entry.key, float(entry.number));
    } else if (auto colour = Colour::Parse(entry.text)) {
        material.Set(entry.key, *colour);
    } else if (entry.kind == Node::Text) {
        material.Set(entry.key, Texture::Named(entry.text));
    } else {
        vec4 value(0);
        for (size_t i = 0; i < std::min<size_t>(entry.items.size(), 4); ++i) {
            value[int(i)] = float(entry.items[i].number);
        }
        material.Set(entry.key, value);
    }
    return material.Has(entry.key);
}

bool ReadValue(const Node& from, std::shared_ptr<Material>& to) {
    if (from.kind != Node::Object) return false;
    const Node* shader = from.Get("shader");
    auto material = std::make_shared<Material>(shader ? std::string_view(shader->text) : "solid");
    for (const Node& entry : from.items) {
        bool fits = entry.key == "shader"     ? true
                    : entry.key == "blend"    ? ReadValue(entry, material->blend)
                    : entry.key == "order"    ? ReadValue(entry, material->order)
                    : entry.key == "twoSided" ? ReadValue(entry, material->isTwoSided)
                    : entry.key == "hides"    ? ReadValue(entry, material->hides.emplace())
                                              : ReadInto(*material, entry);
        if (!fits) Log::Error("{}: \"{}\" is not a valid setting for this material", entry.where(), entry.key);
    }
    to = std::move(material);
    return true;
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
            auto* texture = instead && shader->values[i].name == "texture" ? instead : textures[i].get();
            glActiveTexture(GL_TEXTURE0 + GLenum(unit));
            uint32_t handle = (texture ? *texture : Texture::White()).Handle();
            glBindTexture(GL_TEXTURE_2D, handle);
            glUniform1i(place, unit++);
        }
        }
    }
}
