#pragma once
#include "engine/animate/Tween.h"
#include "engine/base/Maths.h"
#include "engine/object/Component.h"

#include <span>
#include <string>
#include <vector>

template <class T>
const ComponentType& ComponentTypeOf();

/// Adds an offset to an object's position in its parent. The rectangles of the interface use it.
struct Placing {
    virtual vec3 PlaceInParent() const = 0;

protected:
    ~Placing() = default;
};

/// An object in a scene. It has a name, a position, child objects and components, which make it do something.
///
///     auto star = SceneObject::New("star", block);
///     star->position = {0, 1.5f, 0};
///     star->Add<StarPulse>().size = 1.4f;
///
/// Space is left-handed: x points right, y up and z forward. Angles are in degrees, and objects turn about z first,
/// then x, then y.
class SceneObject final : public Living {
public:
    static constexpr bool allowsEmptyRefs = true;

    std::string name;
    std::string tag;
    vec3 position{0};
    quat rotation{1, 0, 0, 0};
    vec3 scale{1};
    int layer = 0; ///< by default, cameras don't draw layer 10

    /// Creates an object. Without a parent, it becomes a root of the active scene.
    static Ref<SceneObject> New(std::string name, SceneObject* parent = nullptr);
    static Ref<SceneObject> New(std::string name, const Ref<SceneObject>& parent) {
        return New(std::move(name), parent.get());
    }

    // Objects are drawn, laid out and searched in the order of `children()`.
    Ref<SceneObject> parent() const;
    /// Moves the object below another one, or to the roots of the active scene if `parent` is empty. With
    /// `staysInPlace`, it looks the same as before: its position, rotation and scale are converted.
    void SetParent(const Ref<SceneObject>& parent, bool staysInPlace = true);
    std::span<SceneObject* const> children() const { return below; }
    size_t childCount() const { return below.size(); }
    Ref<SceneObject> Child(size_t index) const;
    Ref<SceneObject> Child(std::string_view path) const; ///< "a/b" is a child of a child; names must match exactly
    /// Searches this object and everything below it, depth first. Ignores case, hyphens and underscores.
    Ref<SceneObject> Find(std::string_view name, bool includesHidden = true);
    size_t index() const;
    void SetIndex(size_t index);
    void ToFirst() { SetIndex(0); }
    void ToLast() { SetIndex(size_t(-1)); }
    void SetLayer(int layer); ///< also changes the layer of everything below

    bool isActive() const { return isEnabled; }      ///< its own setting, whether or not its parents are active
    bool isShown() const { return isActiveInScene; } ///< the object and all its parents are active
    void SetActive(bool on);

    template <class T>
    T& Add();
    /// Adds a child with one component, and puts the component into `part`.
    template <class T>
    void AddChild(Ref<T>& part, std::string childName) {
        part = &New(std::move(childName), this)->template Add<T>();
    }
    template <class T>
    Ref<T> Get() const;
    template <class T>
    T& GetOrAdd();
    template <class T>
    Ref<T> Above() const; ///< searches this object first, then its parents
    template <class T>
    Ref<T> Below(bool includesHidden = false) const; ///< searches this object first, then everything below
    template <class T>
    std::vector<Ref<T>> AllBelow(bool includesHidden = false) const;
    Component& Add(const ComponentType& type);
    std::span<Component* const> components() const { return parts; }

    /// Ends the object and everything below it at once, with all routines and signal handlers. If a routine or handler
    /// made this call, it can still finish.
    void Destroy();
    void Destroy(float afterSeconds);
    void SurviveSceneChanges();

    mat4 ToParent() const;
    mat4 ToWorld() const;
    vec3 worldPosition() const { return vec3(ToWorld()[3]); }
    void SetWorldPosition(vec3 place);
    quat worldRotation() const;
    void SetWorldRotation(quat wanted);
    vec3 euler() const; ///< degrees, 0 to 360
    void SetEuler(vec3 degrees);
    vec3 right() const { return worldRotation() * vec3(1, 0, 0); }
    vec3 up() const { return worldRotation() * vec3(0, 1, 0); }
    vec3 forward() const { return worldRotation() * vec3(0, 0, 1); }
    void SetForward(vec3 direction);

    // Shortcuts for common animations. For others, use Tween::To.
    Ref<Tween> MoveTo(vec3 place, float seconds);
    Ref<Tween> ScaleTo(vec3 size, float seconds);
    Ref<Tween> ScaleTo(float size, float seconds) { return ScaleTo(vec3(size), seconds); }

    const Placing* placing = nullptr; ///< the component that adds an offset to `position`, or nullptr
    bool isTemplateRoot = false;      ///< the root of a template: outer components don't look for controls below it

private:
    friend class Component;
    friend class Scenes;
    friend class Cloning;
    template <class T>
    friend T& Dummy();
    SceneObject() = default;

    Component& AddUnstarted(const ComponentType& type);
    bool Has(const ComponentType& type) const;
    void Attach(SceneObject& newParent);
    void Detach();
    void Refresh(); ///< starts and stops components after a change of visibility
    void Collect(std::vector<Component*>& all) const;
    void End();
    template <class Do>
    bool Walk(bool includesHidden, Do&& visit) const; ///< stops when `visit` returns true

    SceneObject* above = nullptr;
    std::vector<SceneObject*> below;
    std::vector<Component*> parts;
    bool isEnabled = true;
    bool isActiveInScene = false;
    bool isScene = false; ///< this object is a scene, and its children are the roots
    bool isEnding = false;
    mutable SceneObject* copy = nullptr; ///< the copy of this object, while its tree is being copied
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
    for (auto* one = this; one; one = one->above)
        if (auto found = one->Get<T>()) return found;
    return {};
}

template <class Do>
bool SceneObject::Walk(bool includesHidden, Do&& visit) const {
    if (visit(*this)) return true;
    for (SceneObject* child : below)
        if ((includesHidden || child->isEnabled) && child->Walk(includesHidden, visit)) return true;
    return false;
}

template <class T>
Ref<T> SceneObject::Below(bool includesHidden) const {
    Ref<T> found;
    Walk(includesHidden, [&](const SceneObject& one) { return bool(found = one.Get<T>()); });
    return found;
}

template <class T>
std::vector<Ref<T>> SceneObject::AllBelow(bool includesHidden) const {
    std::vector<Ref<T>> all;
    Walk(includesHidden, [&](const SceneObject& one) {
        for (Component* part : one.parts)
            if (auto* found = dynamic_cast<T*>(part)) all.emplace_back(found, part->ownLife());
        return false;
    });
    return all;
}
