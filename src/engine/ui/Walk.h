#pragma once
#include "engine/ui/Canvas.h"

/// Goes through everything that the interface shows, in drawing order.
///
///     Walk::Everything([&](const SceneObject& one, const Walk::Context& context) { … });
namespace Walk {

/// How an object is placed and shown, including what it inherits from its parents.
struct Context {
    mat4 place{1}; ///< converts the object's units to canvas units
    Area clip;     ///< in canvas units
    float alpha = 1;
    bool isGrey = false;
    vec2 softEdges{0}; ///< heights of the fades at the clip's lower and upper edge, in canvas units
};

const std::vector<SceneObject*>& Canvases(); ///< the lowest first; valid until the next call
void ListenForTouches();

/// An object that a click would have reached in the last frame, and its visible part.
struct Clickable {
    Ref<SceneObject> object;
    Area seen;
};
std::vector<Clickable> Clickables();

inline Area BoundingBox(const Area& area, const mat4& place) {
    const vec2 middle(place * vec4(area.middle(), 0, 1)), half = area.size() / 2.0f;
    const vec2 reach = abs(vec2(place[0])) * half.x + abs(vec2(place[1])) * half.y;
    return {middle - reach, middle + reach};
}

/// Returns how an object's controls change its look and that of everything below it.
inline Control::Look LookOf(const SceneObject& one) {
    Control::Look look;
    for (Component* part : one.components())
        if (const Control* control = part->AsControl(); control && control->isRunning()) control->ChangeLook(look);
    return look;
}

template <class Visit>
void Below(const SceneObject& one, Context context, Visit& visit) {
    context.place = context.place * one.ToParent();
    const Control::Look look = LookOf(one);
    context.alpha *= look.alpha;
    context.isGrey |= look.isGrey;
    if (look.clips) {
        context.clip = context.clip.ClippedTo(BoundingBox(Rect::Of(one)->area(), context.place));
        context.softEdges = look.softEdges;
    }
    visit(one, context);

    auto children = one.children();
    size_t first = children.size();
    while (first > 0) {
        const SceneObject& child = *children[--first];
        auto group = child.isActive() ? child.Get<Group>() : nullptr;
        if (group && group->covers) break;
    }
    for (; first < children.size(); ++first)
        if (children[first]->isActive()) Below(*children[first], context, visit);
}

template <class Visit>
void Everything(Visit&& visit) {
    const Rect::Frozen frozen;
    const vec2 half = Canvas::Size() / 2.0f;
    for (SceneObject* canvas : Canvases()) Below(*canvas, {.clip = {-half, half}}, visit);
}

} // namespace Walk
