/*
 * Scrolls the content of a list by dragging, wheel and coasting. Everything comes down to
 * `offset`, the distance from the start, which `PlaceFor` turns into the content's place. `Take`
 * passes a drag to the list that scrolls in its direction and gives the wheel a target; `Step`
 * then moves `offset` every frame and calls `onMoved`. `reportedOffset` remembers the last known
 * value, so a different `offset` means that other code has set it, which stops any motion.
 * `StepAll` steps the enabled lists, which register themselves in `lists`.
 */
#include "engine/ui/ScrollRect.h"

#include "engine/base/Global.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"

REGISTER(ScrollRect)

namespace {

constexpr float slowdownPerSecond = 2;    ///< how quickly a coasting list slows down
constexpr float springBackPerSecond = 14; ///< how quickly a list returns after being pulled past its end
constexpr float unitsPerNotch = 160;      ///< how far one notch of the wheel scrolls
constexpr float catchUpPerSecond = 16;    ///< how quickly a list catches up with the wheel
constexpr float pullResistance = 0.55f;

Global<std::vector<ScrollRect*>> lists;

/// Returns how far the content follows a finger that pulls it past its end.
float PullDistance(float distance, float view) {
    // Follows at 0.55 of the finger's speed at first, then ever less, and never reaches `view`:
    // pulling by a whole view moves the content by about 0.35 of it.
    return view <= 0 ? 0 : (1 - 1 / (distance * pullResistance / view + 1)) * view;
}

float WithResistance(float offset, float end, float view) {
    if (offset < 0) return -PullDistance(-offset, view);
    if (offset > end) return end + PullDistance(offset - end, view);
    return offset;
}

} // namespace

void ScrollRect::OnEnable() { lists->push_back(this); }
void ScrollRect::OnDisable() {
    std::erase(*lists, this);
    // Cleared before the call, so that later events of the same drag find no target.
    if (dragTarget) std::exchange(dragTarget, nullptr)->EndDrag();
    Stop();
}

const Rect* ScrollRect::ContentRect() const {
    // the name in the template may have matched a deeper object, which belongs to another list
    const SceneObject* one = content.get();
    if (!one || one->parent() != &object()) one = object().childCount() > 0 ? object().children()[0] : nullptr;
    return one ? Rect::Of(*one) : nullptr;
}

float ScrollRect::contentLength() const {
    const Rect* inner = ContentRect();
    return inner ? inner->size()[axis()] : 0;
}
float ScrollRect::OffsetToShow(const Rect& inside) const {
    const vec2 off = inside.inCanvas().middle() - rect().inCanvas().middle();
    // A control below the middle has a negative y and needs a larger offset, hence the sign.
    return glm::clamp(offset + (sideways ? off.x : -off.y), 0.0f, maxOffset());
}

float ScrollRect::maxOffset() const { return std::max(contentLength() - viewLength(), minRoom); }

void ScrollRect::ChangeLook(Look& look) const {
    look.clips = true;
    // Each soft edge grows with what is hidden beyond it, up to `fade`, so a list at its start or
    // end has a sharp edge there.
    if (fade > 0 && !sideways) look.softEdges = clamp(vec2(maxOffset() - offset, offset), vec2(0), vec2(fade));
}

float ScrollRect::position() const {
    // 1 is the start and 0 the end. A list that can't scroll is at 1.
    const float end = maxOffset();
    return end > 0 ? 1 - offset / end : 1;
}
// Only sets `offset`; the next `Step` notices the change, stops any motion and calls `onMoved`.
void ScrollRect::SetPosition(float place) { offset = (1 - place) * maxOffset(); }

std::optional<Area> ScrollRect::PlaceFor(const Rect& child, vec2 ownSize) const {
    if (&child != ContentRect()) return {};
    Area area = child.PlaceIn(ownSize);
    // Puts the start of the content at the start of the view, then moves it by `offset`. In a view
    // 1000 high, an offset of 200 puts the top edge at 1200, so 200 units are hidden above.
    const float shift = sideways ? -offset - area.low.x : ownSize.y + offset - area.high.y;
    area.low[axis()] += shift;
    area.high[axis()] += shift;
    return area;
}

Ref<ScrollRect> ScrollRect::ListAround(bool goesSideways) const {
    for (auto above = object().parent(); above; above = above->parent())
        if (auto list = above->Get<ScrollRect>(); list && list->sideways == goesSideways) return list;
    return {};
}

bool ScrollRect::Takes(Pointer::Kind kind) const {
    return kind == Pointer::DragBegin || kind == Pointer::Drag || kind == Pointer::DragEnd || kind == Pointer::Wheel;
}

void ScrollRect::Take(const Pointer& pointer) {
    switch (pointer.kind) {
    case Pointer::DragBegin: return BeginDrag(pointer.moved);
    case Pointer::Drag:
        // Content follows the finger, so moving left or up scrolls forwards.
        if (dragTarget) dragTarget->Drag(dragTarget->sideways ? -pointer.moved.x : pointer.moved.y);
        break;
    case Pointer::DragEnd:
        if (dragTarget) std::exchange(dragTarget, nullptr)->EndDrag();
        break;
    case Pointer::Wheel: return ScrollByWheel(pointer);
    default: break;
    }
}

void ScrollRect::BeginDrag(vec2 direction) {
    const bool goesSideways = std::abs(direction.x) > std::abs(direction.y);
    // A drag across this list goes to the nearest list around it that scrolls that way. If there
    // is none, this list takes it anyway. The choice holds until the drag ends.
    dragTarget = goesSideways == sideways ? nullptr : ListAround(goesSideways);
    if (!dragTarget) dragTarget = this;
    dragTarget->BeginDrag();
}

/// Scrolls with the wheel. If this list can't scroll any further, the list around it does.
void ScrollRect::ScrollByWheel(const Pointer& wheel) {
    // Continues from a target not yet reached, so that quick notches add up: three of them go 480
    // units.
    const float from = std::isnan(wheelTarget) ? offset : wheelTarget;
    const float turned = sideways && wheel.moved.x != 0 ? wheel.moved.x : -wheel.moved.y;
    const float to = glm::clamp(from + turned * unitsPerNotch, 0.0f, maxOffset());
    if (auto around = object().parent()->Above<ScrollRect>(); around && to == from) return around->ScrollByWheel(wheel);
    wheelTarget = to;
    velocity = 0;
}

void ScrollRect::BeginDrag() {
    Stop();
    isDragging = true;
    // Where the finger alone would put the list. Kept apart from `offset`, which lags behind it
    // past the ends.
    fingerOffset = offset;
}

/// Moves this list, and the list around it if both scroll the same way. Forwards, the outer one moves first; backwards,
/// the inner one.
void ScrollRect::Drag(float distance) {
    const auto around = ListAround(sideways);
    if (!around) return PullBy(distance);
    const ScrollRect& first = distance > 0 ? *around : *this;
    const float at = first.isDragging ? first.fingerOffset : first.offset;
    // The share that the first list can take without passing its end; the other gets the rest. If
    // the outer list has 30 units left, a drag of 50 moves it by 30 and the inner one by 20. The
    // inner `min` and `max` keep 0 allowed when the list is already past an end.
    const float byFirst = glm::clamp(distance, std::min(-at, 0.0f), std::max(first.maxOffset() - at, 0.0f));
    around->Drag(distance > 0 ? byFirst : distance - byFirst);
    PullBy(distance > 0 ? distance - byFirst : byFirst);
}

void ScrollRect::PullBy(float distance) {
    // A list around the dragged one gets no `BeginDrag` from `Take`, so it starts here.
    if (!isDragging) BeginDrag();
    fingerOffset += distance;
    draggedUnits += distance;
    // Sets both, or `Step` would take the movement for a change by other code and reset the speed.
    reportedOffset = offset = WithResistance(fingerOffset, maxOffset(), viewLength());
    reportedView = -1; // makes the next `Step` call `onMoved`
}

void ScrollRect::EndDrag() {
    // Keeps `velocity`, so that the list coasts on or springs back.
    isDragging = false;
    if (auto around = ListAround(sideways)) around->EndDrag();
}

void ScrollRect::Stop() {
    isDragging = false;
    velocity = draggedUnits = 0;
    wheelTarget = Rect::unset;
}

void ScrollRect::Step(float seconds) {
    const bool wasSet = offset != reportedOffset;
    const float limit = maxOffset(), view = viewLength(), inner = contentLength();
    if (wasSet) {
        // `Stop` also ends the drag, so it is restored: the finger goes on from the new offset.
        const bool isHeld = isDragging;
        Stop();
        isDragging = isHeld;
        fingerOffset = offset;
    } else if (seconds > 0 && isDragging) {
        // Smooths the finger's speed, so that one uneven frame doesn't decide how far the list
        // coasts. At 60 frames per second, each frame counts for a third.
        velocity = glm::mix(velocity, draggedUnits / seconds, std::min(seconds * 20, 1.0f));
    } else if (seconds > 0 && !std::isnan(wheelTarget)) {
        // The exponential makes the speed independent of the frame rate. A 60th of a second covers
        // about 23% of the way left.
        offset += (wheelTarget - offset) * (1 - std::exp(-seconds * catchUpPerSecond));
        if (std::abs(wheelTarget - offset) < 0.5f) offset = std::exchange(wheelTarget, Rect::unset);
    } else if (seconds > 0) {
        const float end = glm::clamp(offset, 0.0f, limit), over = offset - end;
        if (over != 0) {
            // Past an end, the remaining speed dies down twice as quickly as the distance shrinks,
            // so the list returns instead of flying on.
            velocity *= std::exp(-seconds * springBackPerSecond * 2);
            offset = end + over * std::exp(-seconds * springBackPerSecond) + velocity * seconds;
            if (std::abs(offset - end) < 0.5f) {
                offset = end;
                velocity = 0;
            }
        } else {
            offset += velocity * seconds;
            velocity *= std::exp(-seconds * slowdownPerSecond);
            if (std::abs(velocity) < 10) velocity = 0;
        }
    }
    // Holds only the movement since the last step, or the speed would count it twice.
    draggedUnits = 0;
    if (offset == reportedOffset && view == reportedView && inner == reportedContent && !wasSet) return;
    // Stored before the call, so that the next `Step` notices if `onMoved` itself changes
    // `offset`.
    reportedOffset = offset;
    reportedView = view;
    reportedContent = inner;
    onMoved(position());
}

void ScrollRect::StepAll() {
    // Limits long frames, so that a pause doesn't make lists jump.
    const float seconds = std::min(Time::realDelta, 1 / 30.0f);
    // Uses an index because `onMoved` may enable another list, and iterators wouldn't survive the
    // growing vector.
    for (size_t i = 0; i < lists->size(); ++i) (*lists)[i]->Step(seconds);
}
