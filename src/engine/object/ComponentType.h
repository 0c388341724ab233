#pragma once
#include "engine/object/Component.h"

#include <string_view>
#include <vector>

struct Node;

/// What the engine can do with a type of component: create it, set its fields, find its controls, and copy it.
struct ComponentType {
    std::string_view name;
    Component* (*make)();

    enum class SetResult {
        Done,
        Invalid, ///< the field can't have this value
        Unknown, ///< the component has no such field, or it can't be set in this way
    };
    /// Sets a field to a value from a template.
    SetResult (*read)(Component& to, std::string_view field, const Node& value);
    /// Makes a field of type `Ref` refer to `target`, or to its first component of the field's type. Without a
    /// `target`, this empties the field and returns `Invalid`.
    SetResult (*refer)(Component& to, std::string_view field, SceneObject* target);
    /// Sets each field for a control to the control with the same name.
    void (*bind)(Component& to);
    /// Copies the fields.
    void (*copy)(const Component& from, Component& to);
    /// Returns the type of component that this one needs on the same object, or nullptr. `using Needs = Rect` in
    /// a component declares that it needs a rectangle.
    const ComponentType* (*needs)();

    /// Finds a type by its name in templates. Returns nullptr if there is none.
    static const ComponentType* Find(std::string_view name);
    /// Returns all types derived from `Base`: `AllOf<Window>()` lists the windows.
    template <class Base>
    static std::vector<const ComponentType*> AllOf() {
        return Matching([](Component* one) { return dynamic_cast<Base*>(one) != nullptr; });
    }

    /// Created by REGISTER (Register.h).
    struct Registration {
        explicit Registration(const ComponentType& type);
    };

private:
    static std::vector<const ComponentType*> Matching(bool (*fits)(Component* one));
    static std::vector<const ComponentType*>& all();
};
