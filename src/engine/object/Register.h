/*
 * Turns the field list of a component into the functions that its ComponentType offers: make,
 * read, refer, bind, copy and needs. Reading, referring, binding and copying walk the fields with
 * EachField, and the type of a member decides what happens to it: plain values are read from
 * files, while Ref and Maybe members are pointed at objects. Binding fills only controls that are
 * still empty, so references set by name must be in place before it runs. Copying redirects
 * references inside the copied tree through CounterpartOf.
 */
#pragma once
#include "engine/object/ComponentType.h"
#include "engine/object/Read.h"
#include "engine/object/SceneObject.h"

/// Registers a component. Write this once in the component's source file, below the includes, so that everything the
/// engine needs to know about the component is compiled only there.
#define REGISTER(Type)                                                                                                 \
    template const ComponentType& ComponentTypeOf<Type>();                                                             \
    static const ComponentType::Registration registered##Type(ComponentTypeOf<Type>());

template <class T>
constexpr bool isControl = false;
template <class T>
constexpr bool isControl<Ref<T>> = true;
template <class T>
constexpr bool isControl<Maybe<T>> = true;
template <class T, size_t count>
constexpr bool isControl<std::array<T, count>> = isControl<T>;

/// Returns true if a type with FIELDS contains controls, not just plain data.
template <Fields::Named T>
bool HoldsControls() {
    // Worked out once per type, from a default-made T, because EachField is called on an object.
    static const bool found = [] {
        bool any = false;
        T().EachField([&any]<class Member>(const char*, const Member&) { any |= isControl<Member>; });
        return any;
    }();
    return found;
}

/// Sets the control fields of a component to the objects below it that have the same names. It doesn't search nested
/// templates, because their own components do that.
class Binding {
public:
    // Keeps the pointer to the name without copying the text, so the text must outlive the
    // binding. ComponentTypeOf passes its static typeName.
    Binding(SceneObject& below, const char* component) : place(below), componentName(component) {}

    template <class T>
    void operator()(const char* name, Ref<T>& control) const {
        // A control that is already set stays as it is, so a reference given in a file wins over
        // an object with the field's name. An object without a T counts as missing too.
        if (!control && !(control = Find<T>(name))) ReportMissing(name);
    }
    template <class T>
    void operator()(const char* name, Maybe<T>& control) const {
        if (!control) control = Find<T>(name);
    }
    template <class T, size_t count>
    void operator()(const char* name, std::array<T, count>& controls) const {
        // Looks for numbered objects: a field "star" with three elements needs star0, star1 and
        // star2.
        for (size_t i = 0; i < count; ++i) (*this)((name + std::to_string(i)).c_str(), controls[i]);
    }
    template <Fields::Named T>
    void operator()(const char* name, T& part) const {
        // Plain data needs no object of its own. Otherwise the part has the name of an object, and
        // its controls are searched below that one.
        if (!HoldsControls<T>()) return;
        if (auto below = Object(name))
            part.EachField(Binding(*below, componentName));
        else
            ReportMissing(name);
    }
    template <class T>
        requires(!Fields::Named<T>)
    void operator()(const char*, T&) const {}

private:
    template <class T>
    Ref<T> Find(const char* name) const {
        if constexpr (std::is_same_v<T, SceneObject>)
            return Object(name);
        else if (auto object = Object(name))
            return object->template Get<T>();
        return {};
    }
    Ref<SceneObject> Object(const char* name) const;
    void ReportMissing(const char* name) const;

    SceneObject& place;
    const char* componentName;
};

/// Return the copy of an object or component while its tree is being copied. Objects outside the tree are returned as
/// they are.
SceneObject* CounterpartOf(const SceneObject* original);
Component* CounterpartOf(const Component* original);

// A null target empties the member and gives Invalid, not Unknown. The template builder uses that
// to ask whether a field can hold a reference.
template <class T>
ComponentType::SetResult Refer(Ref<T>& member, SceneObject* target) {
    if constexpr (std::is_same_v<T, SceneObject>)
        member = target;
    else
        member = target ? target->template Get<T>() : nullptr;
    return member ? ComponentType::SetResult::Done : ComponentType::SetResult::Invalid;
}
// Without this overload, a Maybe would fit the general one below better than the one for Ref, and
// give Unknown.
template <class T>
ComponentType::SetResult Refer(Maybe<T>& member, SceneObject* target) {
    return Refer(static_cast<Ref<T>&>(member), target);
}
template <class T>
ComponentType::SetResult Refer(T&, SceneObject*) {
    return ComponentType::SetResult::Unknown;
}

template <class T>
void CopyField(const T& from, T& to) {
    if constexpr (std::is_copy_assignable_v<T>) to = from;
}
template <class T>
void CopyFields(const T& from, T& to);
template <Fields::Named T>
void CopyField(const T& from, T& to) {
    if constexpr (std::is_copy_assignable_v<T>) to = from;
    // The assignment above also copied references to the original's objects, so a second pass over
    // the fields points them at the copies.
    if (HoldsControls<T>()) CopyFields(from, to);
}
template <class T>
void CopyField(const Ref<T>& from, Ref<T>& to) {
    T* original = from.get();
    if (!original) return;
    if constexpr (std::is_same_v<T, SceneObject>) {
        to = CounterpartOf(original);
    } else if (auto* component = dynamic_cast<const Component*>(original)) {
        auto* counterpart = CounterpartOf(component);
        // T may be an interface that the component implements, so the life comes from the
        // component.
        to = Ref<T>(dynamic_cast<T*>(counterpart), counterpart->ownLife());
    }
}
template <class T>
void CopyField(const Maybe<T>& from, Maybe<T>& to) {
    CopyField(static_cast<const Ref<T>&>(from), static_cast<Ref<T>&>(to));
}
template <class T, size_t count>
void CopyField(const std::array<T, count>& from, std::array<T, count>& to) {
    for (size_t i = 0; i < count; ++i) CopyField(from[i], to[i]);
}

template <class T>
void CopyFields(const T& from, T& to) {
    // Both walks visit the fields in the same order, so the third address, members[2], belongs to
    // the third field of `to`. There is room for 256 fields.
    const void* members[256];
    size_t count = 0;
    from.EachField([&](const char*, const auto& member) { members[count++] = &member; });
    count = 0;
    to.EachField([&]<class Member>(const char*, Member& member) {
        CopyField(*static_cast<const Member*>(members[count++]), member);
    });
}

// There is one static ComponentType per T, so types can be compared by address.
template <class T>
const ComponentType& ComponentTypeOf() {
    static const std::string typeName = Names::Readable(typeid(T));
    static const ComponentType type{
        typeName,
        []() -> Component* { return new T; },
        [](Component& to, std::string_view field, const Node& value) {
            auto result = ComponentType::SetResult::Unknown;
            static_cast<T&>(to).EachField([&]<class Member>(const char* name, Member& member) {
                if (field != name) return;
                // A field without a ReadValue stays Unknown, which lets the builder try it as a
                // reference.
                if constexpr (requires { ReadValue(value, member); })
                    result =
                        ReadValue(value, member) ? ComponentType::SetResult::Done : ComponentType::SetResult::Invalid;
            });
            return result;
        },
        [](Component& to, std::string_view field, SceneObject* target) {
            auto result = ComponentType::SetResult::Unknown;
            static_cast<T&>(to).EachField([&](const char* name, auto& member) {
                if (field == name) result = Refer(member, target);
            });
            return result;
        },
        [](Component& to) { static_cast<T&>(to).EachField(Binding(to.object(), typeName.c_str())); },
        [](const Component& from, Component& to) { CopyFields(static_cast<const T&>(from), static_cast<T&>(to)); },
        []() -> const ComponentType* {
            if constexpr (requires { typename T::Needs; }) return &ComponentTypeOf<typename T::Needs>();
            return nullptr;
        }};
    return type;
}
