#include "engine/ui/ScrollRect.h"

#include "engine/base/Global.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"

REGISTER(ScrollRect)

namespace {

constexpr float slowing = 2.0f;  ///< a coasting list slows down by this exponent per second
constexpr float springing = 14;  ///< a list pulled past its end returns by this exponent per second
constexpr float wheelStep = 160; ///< units for each notch of the wheel
constexpr float wheelSpeed = 16;
constexpr float stiffness = 0.55f; ///< resistance when a list is pulled past its end

Global<std::vector<ScrollRect*>> all;

/// Returns how far the content follows a finger that pulls it past its end.
float Pulled(float far, float view) { return view <= 0 ? 0 : (1 - 1 / (far * stiffness / view + 1)) * view; }

float WithEnds(float offset, float most, float view) {
    if (offset < 0) return -Pulled(-offset, view);
    if (offset > most) return most + Pulled(offset - most, view);
    return offset;
}

} // namespace

void ScrollRect::OnEnable() { all->push_back(this); }
void ScrollRect::OnDisable() {
    std::erase(*all, this);
    Stop();
}

const Rect* ScrollRect::ContentRect() const {
    const SceneObject* one =
        content.get(); // a name in a template may also find a deeper object, which belongs to another list
    if (!one || one->parent() != &object()) one = object().childCount() > 0 ? object().children()[0] : nullptr;
    return one ? Rect::Of(*one) : nullptr;
}

float ScrollRect::contentLength() const {
    const Rect* inner = ContentRect();
    return inner ? inner->size()[axis()] : 0;
}
float ScrollRect::OffsetToShow(const Rect& inside) const {
    const vec2 off = inside.inCanvas().middle() - rect().inCanvas().middle();
    return glm::clamp(offset + (sideways ? off.x : -off.y), 0.0f, maxOffset());
}

float ScrollRect::maxOffset() const { return std::max(contentLength() - viewLength(), 0.0f); }

void ScrollRect::ChangeLook(Look& look) const {
    look.clips = true;
    if (fade > 0 && !sideways) look.softEdges = clamp(vec2(maxOffset() - offset, offset), vec2(0), vec2(fade));
}

float ScrollRect::position() const {
    const float far = maxOffset();
    return far > 0 ? 1 - offset / far : 1;
}
void ScrollRect::SetPosition(float place) { offset = (1 - place) * maxOffset(); }

std::optional<Area> ScrollRect::PlaceFor(const Rect& child, vec2 ownSize) const {
    if (&child != ContentRect()) return {};
    Area area = child.PlaceIn(ownSize);
    const float shift = sideways ? -offset - area.low.x : ownSize.y + offset - area.high.y;
    area.low[axis()] += shift;
    area.high[axis()] += shift;
    return area;
}

Ref<ScrollRect> ScrollRect::Around(bool thatGoesSideways) const {
    for (auto above = object().parent(); above; above = above->parent())
        if (auto list = above->Get<ScrollRect>(); list && list->sideways == thatGoesSideways) return list;
    return {};
}

bool ScrollRect::Takes(Pointer::Kind kind) const {
    return kind == Pointer::DragBegin || kind == Pointer::Drag || kind == Pointer::DragEnd || kind == Pointer::Wheel;
}

void ScrollRect::Take(const Pointer& pointer) {
    switch (pointer.kind) {
    case Pointer::DragBegin: return BeginDrag(pointer.moved);
    case Pointer::Drag:
        if (meant) meant->Drag(meant->sideways ? -pointer.moved.x : pointer.moved.y);
        break;
    case Pointer::DragEnd:
        if (meant) meant->EndDrag();
        break;
    case Pointer::Wheel: return Turn(pointer);
    default: break;
    }
}

void ScrollRect::BeginDrag(vec2 way) {
    const bool goesSideways = std::abs(way.x) > std::abs(way.y);
    meant = goesSideways == sideways ? nullptr : Around(goesSideways);
    if (!meant) meant = this;
    meant->BeginDrag();
}

/// Scrolls with the wheel. At its end, a list passes this on to the list around it.
void ScrollRect::Turn(const Pointer& wheel) {
    const float from = std::isnan(aim) ? offset : aim;
    const float turned = sideways && wheel.moved.x != 0 ? wheel.moved.x : -wheel.moved.y;
    const float to = glm::clamp(from + turned * wheelStep, 0.0f, maxOffset());
    if (auto around = object().parent()->Above<ScrollRect>(); around && to == from) return around->Turn(wheel);
    aim = to;
    velocity = 0;
}

void ScrollRect::BeginDrag() {
    Stop();
    dragging = true;
    pulled = offset;
}

/// If both lists scroll the same way, the outer one moves first on the way forwards, and the inner one on the way back.
void ScrollRect::Drag(float onwards) {
    const auto around = Around(sideways);
    if (!around) return Pull(onwards);
    const ScrollRect& first = onwards > 0 ? *around : *this;
    const float at = first.dragging ? first.pulled : first.offset;
    const float share = glm::clamp(onwards, std::min(-at, 0.0f), std::max(first.maxOffset() - at, 0.0f));
    around->Drag(onwards > 0 ? share : onwards - share);
    Pull(onwards > 0 ? onwards - share : share);
}

void ScrollRect::Pull(float onwards) {
    if (!dragging) BeginDrag();
    pulled += onwards;
    moved += onwards;
    told = offset = WithEnds(pulled, maxOffset(), viewLength());
    toldView = -1; // calls `onMoved` in this frame
}

void ScrollRect::EndDrag() {
    dragging = false;
    if (auto around = Around(sideways)) around->EndDrag();
}

void ScrollRect::Stop() {
    dragging = false;
    velocity = moved = 0;
    aim = Rect::unset;
}

void ScrollRect::Step(float seconds) {
    const bool written = offset != told;
    const float far = maxOffset(), view = viewLength(), inner = contentLength();
    if (written) {
        const bool holds = dragging;
        Stop();
        dragging = holds;
        pulled = offset;
    } else if (seconds > 0 && dragging) {
        velocity = glm::mix(velocity, moved / seconds, std::min(seconds * 20, 1.0f));
    } else if (seconds > 0 && !std::isnan(aim)) {
        offset += (aim - offset) * (1 - std::exp(-seconds * wheelSpeed));
        if (std::abs(aim - offset) < 0.5f) offset = std::exchange(aim, Rect::unset);
    } else if (seconds > 0) {
        const float end = glm::clamp(offset, 0.0f, far), over = offset - end;
        if (over != 0) {
            velocity *= std::exp(-seconds * springing * 2);
            offset = end + over * std::exp(-seconds * springing) + velocity * seconds;
            if (std::abs(offset - end) < 0.5f) offset = end, velocity = 0;
        } else {
            offset += velocity * seconds;
            velocity *= std::exp(-seconds * slowing);
            if (std::abs(velocity) < 10) velocity = 0;
        }
    }
    moved = 0;
    if (offset == told && view == toldView && inner == toldContent && !written) return;
    told = offset;
    toldView = view;
    toldContent = inner;
    onMoved(position());
}

void ScrollRect::StepAll() {
    const float seconds = std::min(Time::realDelta, 1 / 30.0f);
    for (size_t i = 0; i < all->size(); ++i) (*all)[i]->Step(seconds);
}
