#pragma once
#include "engine/object/Component.h"

#include <string_view>
#include <vector>

struct Node;

/// What the engine knows of a kind of component: how to make one, set its fields, find its controls, copy it.
struct ComponentType {
    std::string_view name;
    Component* (*make)();

    enum class Answer { Done, Unfit, Unknown };
    Answer (*read)(Component& to, std::string_view field, const Node& value);
    /// Points a reference at this object or a part of it; false without such a field, or without a part of its type.
    bool (*refer)(Component& to, std::string_view field, SceneObject& target);
    void (*bind)(Component& to);
    void (*copy)(const Component& from, Component& to);
    /// What must stand beside it: a component that says `using Needs = Rect` gets a rectangle when it is added.
    const ComponentType* (*needs)();

    /// By the name that templates use; nothing for an unknown one.
    static const ComponentType* Find(std::string_view name);
    /// All of these that are a `Base`: every window, for the developer panel.
    template <class Base>
    static std::vector<const ComponentType*> AllOf();

    struct Registration {
        explicit Registration(const ComponentType& type) { all().push_back(&type); }
    };

private:
    static std::vector<const ComponentType*>& all();
    static void Forget(Component& made);
};

template <class Base>
std::vector<const ComponentType*> ComponentType::AllOf() {
    std::vector<const ComponentType*> found;
    for (const ComponentType* type : all()) {
        Component* made = type->make();
        if (dynamic_cast<Base*>(made)) found.push_back(type);
        Forget(*made);
    }
    return found;
}
