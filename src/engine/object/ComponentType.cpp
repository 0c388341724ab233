#include "engine/object/ComponentType.h"

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/object/SceneObject.h"

#include <algorithm>

static Global<bool> showsSamples;

std::vector<const ComponentType*>& ComponentType::all() {
    static std::vector<const ComponentType*> types;
    return types;
}

std::vector<const ComponentType*>& ComponentType::samples() {
    static std::vector<const ComponentType*> types;
    return types;
}

void ComponentType::ShowSamples() { *showsSamples = true; }

std::vector<const ComponentType*> ComponentType::Known() {
    auto known = all();
    if (*showsSamples) known.insert(known.end(), samples().begin(), samples().end());
    return known;
}

bool ComponentType::IsToCome(std::string_view name) {
    return !Find(name) && std::ranges::count(samples(), name, &ComponentType::name) > 0;
}

const ComponentType* ComponentType::Find(std::string_view name) {
    for (const ComponentType* type : all())
        if (type->name == name) return type;
    if (*showsSamples)
        for (const ComponentType* type : samples())
            if (type->name == name) return type;
    return nullptr;
}

void ComponentType::Forget(Component& made) { made.EndLife(); }

Ref<SceneObject> Binding::Object(const char* name) const {
    auto search = [name](auto& self, const SceneObject& in) -> SceneObject* {
        for (SceneObject* child : in.children())
            if (child->name == name) return child;
        for (SceneObject* child : in.children())
            if (!child->closed)
                if (auto* found = self(self, *child)) return found;
        return nullptr;
    };
    return search(search, place);
}

void Binding::Missing(const char* name) const {
    Log::Warning("{}: there is no \"{}\" of that kind below \"{}\"", user, name, place.name);
}
