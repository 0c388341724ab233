/*
 * Keeps the tree of objects and runs the hooks of their components when objects appear, hide or
 * end. Refresh and End first update flags for the whole subtree, then collect its components on
 * the shared stack, call one hook for all of them before the next, and cut the stack back to where
 * it began. That lets a hook start or end other objects in the middle of a pass. World positions
 * and rotations aren't stored, but worked out through the parents on each call.
 */
#include "engine/object/SceneObject.h"

#include "engine/base/Global.h"
#include "engine/base/Names.h"
#include "engine/object/ComponentType.h"
#include "engine/object/Scenes.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

namespace {

/// The components that are being started or ended. Their hooks may start or end more components, which are added at the
/// end of the list.
Global<std::vector<Component*>> stack;

template <class Call>
void EachFrom(size_t first, Call&& call) {
    // The end is fixed before the first call, so components that hooks push are left to the nested
    // pass that pushed them. An index is used because pushing may move the list.
    for (size_t i = first, all = stack->size(); i < all; ++i) call(*(*stack)[i]);
}

vec3 ReplaceZeros(vec3 scale) {
    for (int i = 0; i < 3; ++i)
        if (std::abs(scale[i]) < 1e-9f) scale[i] = 1;
    return scale;
}

} // namespace

Ref<SceneObject> SceneObject::New(std::string name, SceneObject* parent) {
    auto* object = new SceneObject;
    object->name = std::move(name);
    object->Attach(parent ? *parent : Scenes::ActiveRoot());
    return object;
}

void SceneObject::Attach(SceneObject& newParent) {
    above = &newParent;
    newParent.below.push_back(this);
    Refresh();
}

void SceneObject::Detach() {
    // `above` stays set, so SetIndex can put the object back and ending hooks can still reach the
    // parents.
    if (above) std::erase(above->below, this);
}

void SceneObject::Refresh() {
    auto mark = [](auto& self, SceneObject& one, bool shown) -> void {
        // Hidden before and after: nothing below can be shown, so the walk stops here.
        if (one.isActiveInScene == shown && !shown) return;
        one.isActiveInScene = shown;
        for (SceneObject* child : one.below) self(self, *child, shown && child->isEnabled);
    };
    mark(mark, *this, isEnabled && (isScene || (above && above->isActiveInScene)));

    // All flags are set before the first hook runs, and the shown components are created before
    // any is enabled. The flag is read again for each component, because an earlier hook may have
    // changed it.
    size_t first = stack->size();
    Collect(*stack);
    EachFrom(first, [](Component& one) {
        if (!one.owner->isActiveInScene) one.Disable();
    });
    EachFrom(first, [](Component& one) {
        if (one.owner->isActiveInScene) one.Create();
    });
    EachFrom(first, [](Component& one) { one.Enable(); });
    stack->resize(first);
}

void SceneObject::Collect(std::vector<Component*>& all) const {
    all.insert(all.end(), parts.begin(), parts.end());
    for (const SceneObject* child : below) child->Collect(all);
}

void SceneObject::SetActive(bool on) {
    if (isEnabled == on) return;
    isEnabled = on;
    // Visibility changes only if the object is turned on below a shown parent, or turned off while
    // shown.
    if (on ? above && above->isActiveInScene : isActiveInScene) Refresh();
}

Component& SceneObject::AddUnstarted(const ComponentType& type) {
    Component* made = type.make();
    made->owner = this;
    made->type = &type;
    parts.push_back(made);
    if (auto* places = dynamic_cast<const Placing*>(made)) placing = places;
    return *made;
}

bool SceneObject::Has(const ComponentType& type) const {
    return std::ranges::any_of(parts, [&](const Component* part) { return part->type == &type; });
}

Component& SceneObject::Add(const ComponentType& type) {
    // The needed component comes first, with its own needs, so that it exists when this one binds
    // and starts. In a hidden object, the hooks wait for Refresh.
    if (auto* needed = type.needs(); needed && !Has(*needed)) Add(*needed);
    Component* made = &AddUnstarted(type);
    type.bind(*made);
    if (isActiveInScene) {
        made->Create();
        made->Enable();
    }
    return *made;
}

void SceneObject::Destroy() {
    if (isEnding || !isAlive()) return;
    Detach();
    End();
    Tween::Sweep();
}

void SceneObject::End() {
    auto mark = [](auto& self, SceneObject& one) -> void {
        one.isEnding = true;
        for (SceneObject* child : one.below) self(self, *child);
    };
    // The whole subtree is marked before any hook runs, so a hook that calls Destroy or SetParent
    // on part of it has no effect.
    mark(mark, *this);
    size_t first = stack->size();
    Collect(*stack);
    EachFrom(first, [](Component& one) { one.Disable(); });
    EachFrom(first, [](Component& one) { one.End(); });
    stack->resize(first);
    // Goes by index because hooks may lengthen these lists. Children end their lives before their
    // parent.
    auto end = [](auto& self, SceneObject& one) -> void {
        for (size_t i = 0; i < one.below.size(); ++i) self(self, *one.below[i]);
        for (size_t i = 0; i < one.parts.size(); ++i) one.parts[i]->End(); // the hooks above may have added some
        one.isActiveInScene = false;
        one.EndLife();
    };
    end(end, *this);
}

void SceneObject::Destroy(float afterSeconds) {
    Delay::In(afterSeconds, [this] { Destroy(); }, {}, this);
}

void SceneObject::SurviveSceneChanges() { SetParent(&Scenes::SurvivorsRoot()); }

Ref<SceneObject> SceneObject::parent() const { return above && !above->isScene ? above : nullptr; }

void SceneObject::SetParent(const Ref<SceneObject>& parent, bool staysInPlace) {
    SceneObject* next = parent ? parent.get() : &Scenes::ActiveRoot();
    if (next == above || isEnding) return;
    for (auto* one = next; one; one = one->above)
        if (one == this) return; // an object can't be its own ancestor
    vec3 place = worldPosition();
    quat turned = worldRotation();
    vec3 size(1);
    // Multiplies the scales axis by axis: 2 below a parent of 3 is 6, and a new parent of 4 then
    // gives a scale of 1.5.
    for (auto* one = this; one; one = one->above) size *= one->scale;
    Detach();
    // The world setters below convert through `above`, so it must already be the new parent.
    above = next;
    if (staysInPlace) {
        SetWorldRotation(turned);
        scale = size;
        for (auto* one = next; one; one = one->above) scale /= ReplaceZeros(one->scale);
        SetWorldPosition(place);
    }
    next->below.push_back(this);
    Refresh();
}

Ref<SceneObject> SceneObject::Child(size_t index) const { return index < below.size() ? below[index] : nullptr; }

Ref<SceneObject> SceneObject::Child(std::string_view path) const {
    auto end = path.find('/');
    // Only the first child with a matching name is followed. If the rest of the path isn't below
    // it, later children with the same name aren't tried.
    for (SceneObject* child : below)
        if (child->name == path.substr(0, end))
            return end == path.npos ? Ref<SceneObject>(child) : child->Child(path.substr(end + 1));
    return {};
}

Ref<SceneObject> SceneObject::Find(std::string_view wanted, bool includesHidden) {
    Ref<SceneObject> found;
    Walk(includesHidden, [&](const SceneObject& one) {
        if (!Names::Same(one.name, wanted)) return false;
        found = const_cast<SceneObject*>(&one);
        return true;
    });
    return found;
}

size_t SceneObject::index() const {
    return above ? size_t(std::find(above->below.begin(), above->below.end(), this) - above->below.begin()) : 0;
}

void SceneObject::SetIndex(size_t index) {
    if (!above) return;
    auto& all = above->below;
    Detach();
    // The index counts without the object itself: moving a to 1 in a, b, c gives b, a, c. ToLast
    // passes a huge index, which is cut to the end.
    all.insert(all.begin() + ptrdiff_t(std::min(index, all.size())), this);
}

void SceneObject::SetLayer(int number) {
    layer = number;
    for (SceneObject* child : below) child->SetLayer(number);
}

mat4 SceneObject::ToParent() const {
    mat4 matrix = glm::mat4_cast(rotation);
    for (int i = 0; i < 3; ++i) matrix[i] *= scale[i];
    matrix[3] = vec4(placing ? placing->PlaceInParent() + position : position, 1);
    return matrix;
}

mat4 SceneObject::ToWorld() const { return above ? above->ToWorld() * ToParent() : ToParent(); }

void SceneObject::SetWorldPosition(vec3 place) {
    mat4 outer = above ? above->ToWorld() : mat4(1);
    if (std::abs(glm::determinant(outer)) < 1e-12f) return; // scaled to zero, so every position is the same
    position = vec3(glm::inverse(outer) * vec4(place, 1));
    // ToParent adds this offset, so it is taken off here.
    if (placing) position -= placing->PlaceInParent();
}

quat SceneObject::worldRotation() const { return above ? above->worldRotation() * rotation : rotation; }

void SceneObject::SetWorldRotation(quat wanted) {
    rotation = above ? glm::inverse(above->worldRotation()) * wanted : wanted;
}

vec3 SceneObject::euler() const {
    glm::mat3 m = glm::mat3_cast(rotation);
    // The third column holds -sin x in its y part. The clamp keeps rounding errors from giving
    // asin a value outside its range.
    float x = std::asin(glm::clamp(-m[2][1], -1.0f, 1.0f)), y, z;
    if (std::abs(m[2][1]) < 0.99999f) {
        y = std::atan2(m[2][0], m[2][2]);
        z = std::atan2(m[0][1], m[1][1]);
    } else {
        // With x near 90 or -90 degrees, y and z turn about the same axis, so y takes the whole
        // turn.
        y = std::atan2(-m[0][2], m[0][0]);
        z = 0;
    }
    vec3 degrees = glm::degrees(vec3(x, y, z));
    for (int i = 0; i < 3; ++i)
        if (degrees[i] < 0) degrees[i] += 360;
    return degrees;
}

void SceneObject::SetEuler(vec3 degrees) {
    vec3 angle = glm::radians(degrees);
    rotation = glm::angleAxis(angle.y, vec3(0, 1, 0)) * glm::angleAxis(angle.x, vec3(1, 0, 0)) *
               glm::angleAxis(angle.z, vec3(0, 0, 1));
}

void SceneObject::SetForward(vec3 direction) {
    float length = glm::length(direction);
    if (length < 1e-5f) return;
    direction /= length;
    // The cross product with the y axis would vanish for a vertical direction, so z stands in.
    vec3 side = glm::cross(std::abs(direction.y) > 0.9999f ? vec3(0, 0, 1) : vec3(0, 1, 0), direction);
    side = glm::normalize(side);
    SetWorldRotation(glm::quat_cast(glm::mat3(side, glm::cross(direction, side), direction)));
}

Ref<Tween> SceneObject::MoveTo(vec3 place, float seconds) { return Tween::To(*this, position, place, seconds); }
Ref<Tween> SceneObject::ScaleTo(vec3 size, float seconds) { return Tween::To(*this, scale, size, seconds); }
