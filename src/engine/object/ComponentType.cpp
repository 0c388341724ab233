/*
 * Keeps the list of registered component types, searches it by name or base class, and finds the
 * objects that fields are bound to.
 */
#include "engine/object/ComponentType.h"

#include "engine/base/Log.h"
#include "engine/object/Register.h"

#include <algorithm>

std::vector<const ComponentType*>& ComponentType::all() {
    // Created on first use, so types can register during static initialisation, whatever the order
    // of the source files.
    static std::vector<const ComponentType*> types;
    return types;
}

ComponentType::Registration::Registration(const ComponentType& type) { all().push_back(&type); }

const ComponentType* ComponentType::Find(std::string_view name) {
    for (const ComponentType* type : all())
        if (type->name == name) return type;
    return nullptr;
}

std::vector<const ComponentType*> ComponentType::Matching(bool (*fits)(Component* one)) {
    std::vector<const ComponentType*> found;
    for (const ComponentType* type : all()) {
        // The base class can only be tested on an instance, so each type makes a temporary one
        // that belongs to no object.
        Component* made = type->make();
        if (fits(made)) found.push_back(type);
        made->EndLife();
    }
    return found;
}

Ref<SceneObject> Binding::Object(const char* name) const {
    // Direct children win over deeper ones. The root of a nested template can be found itself, but
    // its contents are not searched.
    auto search = [name](auto& self, const SceneObject& in) -> SceneObject* {
        for (SceneObject* child : in.children())
            if (child->name == name) return child;
        for (SceneObject* child : in.children())
            if (!child->isTemplateRoot)
                if (auto* found = self(self, *child)) return found;
        return nullptr;
    };
    return search(search, place);
}

void Binding::ReportMissing(const char* name) const {
    Log::Warning("{}: \"{}\" is missing below \"{}\", or has another type", componentName, name, place.name);
}
