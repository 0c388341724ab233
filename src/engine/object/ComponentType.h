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
    static std::vector<const ComponentType*> AllOf() {
        return Those([](Component* one) { return dynamic_cast<Base*>(one) != nullptr; });
    }

    /// Made by REGISTER (Register.h).
    struct Registration {
        explicit Registration(const ComponentType& type);
    };

private:
    static std::vector<const ComponentType*> Those(bool (*fits)(Component* one));
    static std::vector<const ComponentType*>& all();
};
