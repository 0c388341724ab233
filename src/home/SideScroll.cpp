/*
 * Moves a row sideways under the finger and lets it glide on after release. `Take` settles the
 * direction once per drag and passes vertical movement to the list around the row, while `OnFrame`
 * uses up the remaining velocity.
 */
#include "home/SideScroll.h"

#include "engine/time/Time.h"

REGISTER(SideScroll)

static constexpr float slowing = 3;

bool SideScroll::Takes(Pointer::Kind kind) const {
    return kind == Pointer::DragBegin || kind == Pointer::Drag || kind == Pointer::DragEnd;
}

void SideScroll::Take(const Pointer& pointer) {
    const auto list = object().parent()->Above<ScrollRect>();
    drags = pointer.kind != Pointer::DragEnd;
    if (pointer.kind == Pointer::DragBegin) {
        way = Undecided;
        velocity = 0;
    } else if (pointer.kind == Pointer::DragEnd) {
        if (way == Along && list) list->EndDrag();
    } else {
        if (way == Undecided) way = std::abs(pointer.moved.x) >= std::abs(pointer.moved.y) ? Sideways : Along;
        if (way == Along && list) return list->Drag(pointer.moved.y);
        Move(pointer.moved.x);
        // Averages old and new speed to smooth out jerks: from rest, 12 units in 1/60 s give 360
        // instead of 720. A frame without duration would divide by zero.
        if (Time::delta > 0) velocity = glm::mix(velocity, pointer.moved.x / Time::delta, 0.5f);
    }
}

void SideScroll::OnFrame() {
    if (drags || std::abs(velocity) < 10) return;
    Move(velocity * Time::delta);
    // The exponential makes the slowdown independent of the frame rate. About 5% of the speed is
    // left after a second.
    velocity *= std::exp(-slowing * Time::delta);
}

void SideScroll::Move(float by) {
    float& place = object().position.x;
    place = glm::clamp(place + by, -most(), 0.0f);
}

// With children spanning 2400, a parent 1080 wide and a left margin of 60, the page is 960 and the
// result 1440. A row that fits gives 0 and can't move.
float SideScroll::most() const {
    if (object().childCount() == 0) return 0;
    const Area first = Rect::Of(*object().Child(0))->inParent();
    const Area last = Rect::Of(*object().Child(object().childCount() - 1))->inParent();
    const float page = Rect::Of(*object().parent())->size().x - 2 * rect().left;
    return std::max(last.high.x - first.low.x - page, 0.0f);
}
