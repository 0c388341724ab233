#include "engine/ui/Touch.h"

#include "engine/Loop.h"
#include "engine/base/Global.h"
#include "engine/input/Input.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "engine/ui/Gestures.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Style.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Walk.h"

#include <algorithm>

REGISTER(Touch)

const Callback<const Pointer&>& Touch::For(Pointer::Kind kind) const {
    const Callback<const Pointer&>* const all[] = {&onEnter,     &onExit, &onPress,   &onRelease, &onClick,
                                                   &onDragBegin, &onDrag, &onDragEnd, &onDrop,    &onWheel};
    return *all[kind];
}

namespace {

constexpr float dragsFrom = 12;
constexpr float coasts = 100;     ///< units per second; a faster list counts as moving
constexpr float doubleTap = 0.3f; ///< seconds between two taps

using Object = Ref<SceneObject>;

struct Touchable {
    Object object;
    mat4 fromCanvas;
    Area area, clip;
    Area reach; ///< larger than the area, for fingers that just miss a small button or one that shrinks when pressed
    bool clicks;
    bool isHole;
};

/// What one finger or the mouse is doing.
struct Touching {
    int finger = 0;
    bool down = false, drags = false;
    vec2 from{0}, position{0};
    Object pressed; ///< the touched object, even if one above it took the press
    Object dragged, entered;
};

struct Click {
    double time = -1;
    std::vector<Touchable> seen{}; ///< what was on the screen
};

struct State {
    std::vector<Touchable> seen; ///< in the last frame, the topmost last
    std::vector<Touchable> now;
    Click lastClick;
    std::vector<Touching> fingers;
};
Global<State> state;

bool Takes(const SceneObject& object, Pointer::Kind kind) {
    return std::ranges::any_of(object.components(), [&](const Component* part) {
        auto* control = dynamic_cast<const Control*>(part);
        return control && control->Takes(kind);
    });
}

bool IsTouchable(const SceneObject& object) {
    const Rect* rect = Rect::Of(object);
    if (!rect) return false;
    if (object.Get<Hole>()) return true;
    for (int kind = Pointer::Enter; kind <= Pointer::Wheel; ++kind)
        if (Takes(object, Pointer::Kind(kind))) return true;
    return rect->blocks;
}

/// Lists everything that takes touches in the order of drawing. Reuses the list's memory.
void FindTouchables(std::vector<Touchable>& all) {
    all.clear();
    const float least = Style::Length("touch");
    Walk::Everything([&](const SceneObject& one, const Walk::Context& context) {
        if (!IsTouchable(one)) return;
        const bool isFlat = std::abs(determinant(context.place)) < 1e-9f; // scaled to nothing, so it can't be touched
        if (isFlat) return;
        const Area area = Rect::Of(one)->area();
        const bool clicks = Takes(one, Pointer::Click);
        const vec2 size = area.size(), more = clicks ? max(size / 32.0f, (least - size) / 2.0f) : vec2(0);
        all.push_back({const_cast<SceneObject*>(&one),
                       inverse(context.place),
                       area,
                       context.clip,
                       {area.low - more, area.high + more},
                       clicks,
                       bool(one.Get<Hole>())});
    });
}

bool IsBelow(const Object& one, const Object& other) {
    for (Object above = one->parent(); above; above = above->parent())
        if (above == other) return true;
    return false;
}

/// Returns the topmost object there, which may have ended by now. Just next to a button, that button counts, unless the
/// finger is on another one.
Object HitIn(const std::vector<Touchable>& all, vec2 point) {
    const Touchable* beside = nullptr;
    Object open; // the finger goes through a hole in this object
    for (size_t i = all.size(); i-- > 0;) {
        const Touchable& one = all[i];
        if (!one.clip.Contains(point) || (open && one.object == open)) continue;
        const vec2 at(one.fromCanvas * vec4(point, 0, 1));
        if (one.isHole) {
            if (one.area.Contains(at)) open = one.object->parent();
            continue;
        }
        if (one.area.Contains(at)) {
            const bool means = beside && (!one.clicks || IsBelow(beside->object, one.object));
            return means ? beside->object : one.object;
        }
        if (!beside && one.reach.Contains(at)) beside = &one;
    }
    return beside ? beside->object : Object();
}

/// True if something else has appeared there since the last tap. A quick second tap is still meant for what was there
/// before.
bool IsTooNew(const Object& hit, vec2 point) {
    const Click& last = state->lastClick;
    return hit && Time::real - last.time < doubleTap && HitIn(last.seen, point) != hit;
}

void Remember() {
    state->lastClick.time = Time::real;
    state->lastClick.seen = state->seen;
}

Object Taker(Object from, Pointer::Kind kind) {
    for (; from; from = from->parent())
        if (Takes(*from, kind)) return from;
    return {};
}

void Tell(const Object& object, const Pointer& pointer) {
    if (!object) return;
    std::vector<Ref<Control>> controls; // a copy, because handlers may change the components
    for (Component* part : object->components())
        if (auto* control = dynamic_cast<Control*>(part); control && control->Takes(pointer.kind))
            controls.insert(dynamic_cast<Touch*>(control) ? controls.begin() : controls.end(), control);
    for (auto& control : controls)
        if (control && control->running()) Guard(*control, "touch", [&] { control->Take(pointer); });
}

/// Returns what the finger presses. If it stops a moving list, it presses that list, not whatever was passing by.
Object Caught(const Object& hit) {
    const auto nearest = hit ? hit->Above<ScrollRect>() : nullptr;
    bool ran = false;
    for (auto list = nearest; list; list = list->object().parent()->Above<ScrollRect>()) {
        ran |= std::abs(list->velocity) > coasts;
        list->Stop();
    }
    return ran ? Object(&nearest->object()) : hit;
}

class Teller {
public:
    explicit Teller(int finger) : number(finger) {
        for (Touching& one : state->fingers)
            if (one.finger == finger) now = one;
        now.finger = finger;
    }
    ~Teller() {
        std::erase_if(state->fingers, [&](const Touching& one) { return one.finger == number; });
        if (now.down || number == 0)
            state->fingers.push_back(now); // the mouse is still somewhere after its button is released
    }
    Teller(const Teller&) = delete;

    bool Press(vec2 point) {
        if (now.down) Release(now.position, false);
        const Object hit = Canvas::Hit(point), meant = HitIn(state->seen, point);
        now.down = true;
        now.from = now.position = point;
        if (hit != meant || IsTooNew(hit, point)) return true; // the player hasn't seen yet what is there now
        now.pressed = Caught(hit);
        TextField::PressedAt(now.pressed);
        Enter(hit);
        Send(Taker(now.pressed, Pointer::Press), Pointer::Press);
        return bool(hit);
    }

    bool Move(vec2 point) {
        const vec2 moved = point - now.position;
        now.position = point;
        const Object hit =
            HitIn(state->seen, point); // doesn't search the interface again, because moves are too frequent
        Enter(hit);
        if (!now.down) return bool(hit);
        if (!now.drags && distance(point, now.from) >= dragsFrom) {
            now.drags = true;
            now.dragged = Taker(now.pressed, Pointer::Drag);
            Send(now.dragged, Pointer::DragBegin, point - now.from);
        }
        if (now.drags) Send(now.dragged, Pointer::Drag, moved);
        return bool(now.pressed);
    }

    bool Release(vec2 point, bool clicks) {
        if (!now.down) return false;
        now.position = point;
        const bool isOverUi = bool(now.pressed);
        const Object pressed = now.pressed, dragged = now.dragged, hit = Canvas::Hit(point);
        const bool dragging = now.drags;
        now.down = now.drags = false;
        const Object clicked = Taker(hit, Pointer::Click);
        const bool isClick = clicks && !dragging && clicked && clicked == Taker(pressed, Pointer::Click);
        Send(Taker(pressed, Pointer::Release), Pointer::Release);
        if (isClick) {
            Remember();
            Send(clicked, Pointer::Click);
        }
        if (dragged) {
            if (clicks) Send(Taker(hit, Pointer::Drop), Pointer::Drop);
            Send(dragged, Pointer::DragEnd);
        }
        now.pressed = now.dragged = nullptr;
        Enter(number == 0 && clicks ? hit : nullptr); // the mouse stays, a finger leaves
        return isOverUi;
    }

    bool Wheel(vec2 turned) {
        const Object hit = Canvas::Hit(now.position);
        Send(Taker(hit, Pointer::Wheel), Pointer::Wheel, turned);
        return bool(hit);
    }

private:
    void Send(const Object& to, Pointer::Kind kind, vec2 moved = {}) {
        Tell(to, {.kind = kind, .finger = number, .position = now.position, .moved = moved, .pressed = now.pressed});
    }

    void Enter(const Object& hit) {
        Object next = Taker(hit, Pointer::Enter);
        if (!next) next = Taker(hit, Pointer::Exit);
        if (next == now.entered) return;
        const Object last = std::exchange(now.entered, next);
        Send(last, Pointer::Exit);
        Send(next, Pointer::Enter);
    }

    const int number;
    Touching now;
};

bool Hear(const InputEvent& event) {
    const vec2 point = Canvas::ToUnits(event.position);
    switch (event.kind) {
    case InputEvent::Press: return Teller(event.finger).Press(point);
    case InputEvent::Move:
    case InputEvent::Hover: return Teller(event.finger).Move(point);
    case InputEvent::Release: return Teller(event.finger).Release(point, true);
    case InputEvent::Cancel: return Teller(event.finger).Release(point, false);
    case InputEvent::Wheel: return Teller(event.finger).Wheel(event.position);
    case InputEvent::KeyDown: Remember(); [[fallthrough]]; // keys may open something, too
    default: return TextField::HandleKey(event);
    }
}

void Layout() {
    ScrollRect::StepAll();
    // a finger may have left while the interface wasn't listening
    const auto hasLeft = [](const Touching& one) {
        return one.down && std::ranges::none_of(Input::Fingers(), [&](const Finger& finger) {
                   return finger.id == one.finger && finger.phase < Finger::Ended;
               });
    };
    auto& fingers = state->fingers;
    for (auto one = fingers.begin(); (one = std::ranges::find_if(fingers, hasLeft)) != fingers.end();)
        Teller(one->finger).Release(one->position, false);
    FindTouchables(state->seen);
}

} // namespace

void Walk::ListenForTouches() {
    static const auto joined = Loop::OnLayout().Add(&Layout);
    (void)joined;
    Input::Listen(&Hear);
}

std::vector<Walk::Clickable> Walk::Clickables() {
    std::vector<Clickable> all;
    for (const Touchable& one : state->seen) {
        if (!one.clicks || !one.object) continue;
        const Area seen = BoundingBox(one.area, inverse(one.fromCanvas)).ClippedTo(one.clip);
        if (Taker(HitIn(state->seen, seen.middle()), Pointer::Click) == one.object) all.push_back({one.object, seen});
    }
    return all;
}

Ref<SceneObject> Canvas::Hit(vec2 units) {
    FindTouchables(state->now);
    return HitIn(state->now, units);
}
