#pragma once
#include "engine/animate/Tween.h"
#include "engine/base/Maths.h"
#include "engine/object/Component.h"

#include <span>
#include <string>
#include <vector>

template <class T>
const ComponentType& ComponentTypeOf();

/// Says where an object lies in its parent, besides its own position: the rectangles of the interface do.
struct Placing {
    virtual vec3 PlaceInParent() const = 0;

protected:
    ~Placing() = default;
};

/// One thing in a scene: a name, a place, children in order, and components that make it do something.
///
///     auto star = SceneObject::New("star", block);
///     star->position = {0, 1.5f, 0};
///     star->Add<StarPulse>().size = 1.4f;
///
/// Left-handed: x right, y up, z forward. Angles in degrees, turned about z, then x, then y.
class SceneObject final : public Living {
public:
    static constexpr bool allowsEmptyRefs = true;

    std::string name;
    std::string tag;
    vec3 position{0};
    quat rotation{1, 0, 0, 0};
    vec3 scale{1};
    int layer = 0; ///< 0 is drawn, 10 never

    /// Without a parent it is a root of the active scene.
    static Ref<SceneObject> New(std::string name, SceneObject* parent = nullptr);
    static Ref<SceneObject> New(std::string name, const Ref<SceneObject>& parent) {
        return New(std::move(name), parent.get());
    }

    // the tree: this order is that of drawing, layout and search
    Ref<SceneObject> parent() const;
    void SetParent(const Ref<SceneObject>& parent, bool keepWorld = true);
    std::span<SceneObject* const> children() const { return below; }
    size_t childCount() const { return below.size(); }
    Ref<SceneObject> Child(size_t index) const;
    Ref<SceneObject> Child(std::string_view path) const; ///< "a/b": exact names, one level each
    /// Itself first, then depth first, in any letter case.
    Ref<SceneObject> Find(std::string_view name, bool hiddenToo = true);
    size_t index() const;
    void SetIndex(size_t index);
    void ToFirst() { SetIndex(0); }
    void ToLast() { SetIndex(size_t(-1)); }
    void SetLayer(int layer); ///< with everything below

    // what is seen
    bool active() const { return isActive; } ///< its own flag
    bool shown() const { return isShown; }   ///< and that of everything above
    void SetActive(bool on);

    // its components
    template <class T>
    T& Add();
    template <class T>
    Ref<T> Get() const;
    template <class T>
    T& GetOrAdd();
    template <class T>
    Ref<T> Above() const; ///< the nearest one upwards, itself included
    template <class T>
    Ref<T> Below(bool hiddenToo = false) const; ///< itself first, then in order
    template <class T>
    std::vector<Ref<T>> AllBelow(bool hiddenToo = false) const;
    Component& Add(const ComponentType& type);
    std::span<Component* const> components() const { return parts; }

    /// Everything at once: off the tree, OnDisable, OnDestroy, routines, subscriptions. The caller goes on to its end.
    void Destroy();
    void Destroy(float seconds);
    void SurviveSceneChanges();

    // its place in the world
    mat4 ToParent() const;
    mat4 ToWorld() const;
    vec3 worldPosition() const { return vec3(ToWorld()[3]); }
    void SetWorldPosition(vec3 place);
    quat worldRotation() const;
    void SetWorldRotation(quat turned);
    vec3 euler() const; ///< 0 to 360
    void SetEuler(vec3 degrees);
    vec3 right() const { return worldRotation() * vec3(1, 0, 0); }
    vec3 up() const { return worldRotation() * vec3(0, 1, 0); }
    vec3 forward() const { return worldRotation() * vec3(0, 0, 1); }
    void SetForward(vec3 direction);

    // short movements; anything else: Tween::To
    Ref<Tween> MoveTo(vec3 place, float seconds);
    Ref<Tween> ScaleTo(vec3 size, float seconds);
    Ref<Tween> ScaleTo(float size, float seconds) { return ScaleTo(vec3(size), seconds); }

    const Placing* placing = nullptr;
    bool closed = false; ///< the root of a template: its own classes name what lies below

private:
    friend class Component;
    friend class Scenes;
    friend class Cloning;
    template <class T>
    friend T& Dummy();
    SceneObject() = default;

    Component& Hold(const ComponentType& type); ///< a new one that has not woken
    bool Has(const ComponentType& type) const;
    void Attach(SceneObject& newParent);
    void Detach();
    void Refresh(); ///< after a change of what is shown
    void Collect(std::vector<Component*>& all) const;
    void End();
    template <class Do>
    bool Walk(bool hiddenToo, Do&& visit) const; ///< until one answers true

    SceneObject* over = nullptr;
    std::vector<SceneObject*> below;
    std::vector<Component*> parts;
    bool isActive = true;
    bool isShown = false;
    bool isScene = false; ///< the unseen root of a scene
    bool isEnding = false;
    mutable SceneObject* copy = nullptr; ///< while this is being copied
};

template <class T>
T& SceneObject::Add() {
    return static_cast<T&>(Add(ComponentTypeOf<T>()));
}

template <class T>
Ref<T> SceneObject::Get() const {
    for (Component* part : parts)
        if (auto* found = dynamic_cast<T*>(part)) return {found, part->ownLife()};
    return {};
}

template <class T>
T& SceneObject::GetOrAdd() {
    auto found = Get<T>();
    return found ? *found : Add<T>();
}

template <class T>
Ref<T> SceneObject::Above() const {
    for (auto* one = this; one; one = one->over)
        if (auto found = one->Get<T>()) return found;
    return {};
}

template <class Do>
bool SceneObject::Walk(bool hiddenToo, Do&& visit) const {
    if (visit(*this)) return true;
    for (SceneObject* child : below)
        if ((hiddenToo || child->isActive) && child->Walk(hiddenToo, visit)) return true;
    return false;
}

template <class T>
Ref<T> SceneObject::Below(bool hiddenToo) const {
    Ref<T> found;
    Walk(hiddenToo, [&](const SceneObject& one) { return bool(found = one.Get<T>()); });
    return found;
}

template <class T>
std::vector<Ref<T>> SceneObject::AllBelow(bool hiddenToo) const {
    std::vector<Ref<T>> all;
    Walk(hiddenToo, [&](const SceneObject& one) {
        for (Component* part : one.parts)
            if (auto* found = dynamic_cast<T*>(part)) all.emplace_back(found, part->ownLife());
        return false;
    });
    return all;
}
