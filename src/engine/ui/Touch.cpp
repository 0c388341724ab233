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

const Callback<const Pointer&>& Touch::HandlerFor(Pointer::Kind kind) const {
    // in the order of Pointer::Kind
    const Callback<const Pointer&>* const all[] = {&onEnter,     &onExit, &onPress,   &onRelease, &onClick,
                                                   &onDragBegin, &onDrag, &onDragEnd, &onDrop,    &onWheel};
    return *all[kind];
}

namespace {

constexpr float dragDistance = 12; ///< units that a finger has to move before it drags
constexpr float movingSpeed = 100; ///< units per second; a faster list counts as moving
constexpr float doubleTapSeconds = 0.3f;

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
struct Contact {
    int finger = 0;
    bool isDown = false, isDragging = false;
    vec2 from{0}, position{0};
    Object pressed; ///< the touched object, even if one of its parents handled the press
    Object dragged, hovered;
};

struct Click {
    double time = -1, lastTap = -1; ///< `lastTap`: when the player last tapped the same spot again
    vec2 position{0};
    bool isKey = false;            ///< the player pressed a key
    std::vector<Touchable> seen{}; ///< the objects that could be touched when the player clicked
};

struct State {
    std::vector<Touchable> seen; ///< objects that could be touched in the last frame, the topmost last
    std::vector<Touchable> now;
    Click lastClick;
    std::vector<Contact> fingers;
};
Global<State> state;

bool Takes(const SceneObject& object, Pointer::Kind kind) {
    return std::ranges::any_of(object.components(), [&](Component* part) {
        const Control* control = part->AsControl();
        return control && control->Takes(kind);
    });
}

bool IsTouchable(const SceneObject& object) {
    const Rect* rect = Rect::Of(object);
    if (!rect) return false;
    if (rect->blocks || object.Get<Hole>()) return true;
    return std::ranges::any_of(object.components(), [](Component* part) {
        const Control* control = part->AsControl();
        for (int kind = Pointer::Enter; control && kind <= Pointer::Wheel; ++kind)
            if (control->Takes(Pointer::Kind(kind))) return true;
        return false;
    });
}

/// Lists, in drawing order, everything that takes touches. Reuses the list's memory.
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

/// Returns the topmost object at this point, if it still exists. A finger that just misses a button hits it anyway,
/// unless it is on another button.
Object HitIn(const std::vector<Touchable>& all, vec2 point) {
    const Touchable* nearMiss = nullptr;
    Object withHole; // the finger goes through a hole in this object
    for (size_t i = all.size(); i-- > 0;) {
        const Touchable& one = all[i];
        if (!one.clip.Contains(point) || (withHole && one.object == withHole)) continue;
        const vec2 at(one.fromCanvas * vec4(point, 0, 1));
        if (one.isHole) {
            if (one.area.Contains(at)) withHole = one.object->parent();
            continue;
        }
        if (one.area.Contains(at)) {
            const bool isForNearMiss = nearMiss && (!one.clicks || IsBelow(nearMiss->object, one.object));
            return isForNearMiss ? nearMiss->object : one.object;
        }
        if (!nearMiss && one.reach.Contains(at)) nearMiss = &one;
    }
    return nearMiss ? nearMiss->object : Object();
}

/// True if `hit` has only just appeared at this point, after the last tap. A quick second tap is still meant for the
/// object that was there before.
bool IsTooNew(const Object& hit, vec2 point) {
    const Click& last = state->lastClick;
    return hit && Time::real - last.lastTap < doubleTapSeconds && HitIn(last.seen, point) != hit;
}

/// Impatient players go on tapping the same spot. For a second, all of these taps are meant for the old object.
void RememberTapInVain(vec2 point) {
    constexpr double maxSeconds = 1;
    Click& last = state->lastClick;
    const bool isSameSpot = !last.isKey && distance(point, last.position) < Style::Length("touch");
    if (isSameSpot && Time::real - last.time < maxSeconds) last.lastTap = Time::real;
}

void RememberClick(vec2 point, bool isKey) { state->lastClick = {Time::real, Time::real, point, isKey, state->seen}; }

/// Remembers a key like a click, because it may open a window under the finger. If the player has just clicked, that
/// click still counts, because it may have closed a window above the button that the key presses.
void RememberKey() {
    const Click& last = state->lastClick;
    if (last.isKey || Time::real - last.time >= doubleTapSeconds) RememberClick({}, true);
}

Object FindTaker(Object from, Pointer::Kind kind) {
    for (; from; from = from->parent())
        if (Takes(*from, kind)) return from;
    return {};
}

void Deliver(const Object& object, const Pointer& pointer) {
    if (!object) return;
    std::vector<Ref<Control>> controls; // a copy, because handlers may change the components
    for (Component* part : object->components())
        if (Control* control = part->AsControl(); control && control->Takes(pointer.kind))
            controls.insert(dynamic_cast<Touch*>(control) ? controls.begin() : controls.end(), control);
    for (auto& control : controls)
        if (control && control->isRunning()) Guard(*control, "touch", [&] { control->Take(pointer); });
}

/// Stops the lists under the finger. Returns the object that the finger presses: if a list was moving, the list,
/// otherwise `hit`.
Object CatchMovingList(const Object& hit) {
    const auto nearest = hit ? hit->Above<ScrollRect>() : nullptr;
    bool wasMoving = false;
    for (auto list = nearest; list; list = list->object().parent()->Above<ScrollRect>()) {
        wasMoving |= std::abs(list->velocity) > movingSpeed;
        list->Stop();
    }
    return wasMoving ? Object(&nearest->object()) : hit;
}

class ContactHandler {
public:
    explicit ContactHandler(int finger) : number(finger) {
        for (Contact& one : state->fingers)
            if (one.finger == finger) now = one;
        now.finger = finger;
    }
    ~ContactHandler() {
        std::erase_if(state->fingers, [&](const Contact& one) { return one.finger == number; });
        if (now.isDown || number == 0)
            state->fingers.push_back(now); // the mouse stays where it is when its button is released
    }
    ContactHandler(const ContactHandler&) = delete;

    bool Press(vec2 point) {
        if (now.isDown) Release(now.position, false);
        const Object hit = Canvas::Hit(point), meant = HitIn(state->seen, point);
        now.isDown = true;
        now.from = now.position = point;
        // the player can't have meant an object that has only just appeared
        if (IsTooNew(hit, point)) return RememberTapInVain(point), true;
        if (hit != meant) return true;
        now.pressed = CatchMovingList(hit);
        TextField::LoseFocusUnless(now.pressed);
        Enter(hit);
        Send(FindTaker(now.pressed, Pointer::Press), Pointer::Press);
        return bool(hit);
    }

    bool Move(vec2 point) {
        const vec2 moved = point - now.position;
        now.position = point;
        // doesn't search the interface again, because moves are too frequent
        const Object hit = HitIn(state->seen, point);
        Enter(hit);
        if (!now.isDown) return bool(hit);
        if (!now.isDragging && distance(point, now.from) >= dragDistance) {
            now.isDragging = true;
            now.dragged = FindTaker(now.pressed, Pointer::Drag);
            Send(now.dragged, Pointer::DragBegin, point - now.from);
        }
        if (now.isDragging) Send(now.dragged, Pointer::Drag, moved);
        return bool(now.pressed);
    }

    bool Release(vec2 point, bool clicks) {
        if (!now.isDown) return false;
        now.position = point;
        const bool isOverUi = bool(now.pressed);
        const Object pressed = now.pressed, dragged = now.dragged, hit = Canvas::Hit(point);
        const bool wasDragging = now.isDragging;
        now.isDown = now.isDragging = false;
        const Object clicked = FindTaker(hit, Pointer::Click);
        const bool isClick = clicks && !wasDragging && clicked && clicked == FindTaker(pressed, Pointer::Click);
        Send(FindTaker(pressed, Pointer::Release), Pointer::Release);
        if (isClick) {
            RememberClick(point, number < 0);
            Send(clicked, Pointer::Click);
        }
        if (dragged) {
            if (clicks) Send(FindTaker(hit, Pointer::Drop), Pointer::Drop);
            Send(dragged, Pointer::DragEnd);
        }
        now.pressed = now.dragged = nullptr;
        Enter(number == 0 && clicks ? hit : nullptr); // after a release, the mouse is still there, but a finger isn't
        return isOverUi;
    }

    bool Wheel(vec2 turned) {
        const Object hit = Canvas::Hit(now.position);
        Send(FindTaker(hit, Pointer::Wheel), Pointer::Wheel, turned);
        return bool(hit);
    }

private:
    void Send(const Object& to, Pointer::Kind kind, vec2 moved = {}) {
        Deliver(to, {.kind = kind, .finger = number, .position = now.position, .moved = moved, .pressed = now.pressed});
    }

    void Enter(const Object& hit) {
        Object next = FindTaker(hit, Pointer::Enter);
        if (!next) next = FindTaker(hit, Pointer::Exit);
        if (next == now.hovered) return;
        const Object last = std::exchange(now.hovered, next);
        Send(last, Pointer::Exit);
        Send(next, Pointer::Enter);
    }

    const int number;
    Contact now;
};

bool HandleInput(const InputEvent& event) {
    const vec2 point = Canvas::ToUnits(event.position);
    switch (event.kind) {
    case InputEvent::Press: return ContactHandler(event.finger).Press(point);
    case InputEvent::Move:
    case InputEvent::Hover: return ContactHandler(event.finger).Move(point);
    case InputEvent::Release: return ContactHandler(event.finger).Release(point, true);
    case InputEvent::Cancel: return ContactHandler(event.finger).Release(point, false);
    case InputEvent::Wheel: return ContactHandler(event.finger).Wheel(event.position);
    case InputEvent::KeyDown: RememberKey(); [[fallthrough]];
    default: return TextField::HandleKey(event);
    }
}

void UpdateTouches() {
    ScrollRect::StepAll();
    // a finger may have been lifted while the controls were switched off
    const auto hasLeft = [](const Contact& one) {
        return one.isDown && std::ranges::none_of(Input::Fingers(), [&](const Finger& finger) {
                   return finger.id == one.finger && finger.phase < Finger::Ended;
               });
    };
    auto& fingers = state->fingers;
    for (auto one = fingers.begin(); (one = std::ranges::find_if(fingers, hasLeft)) != fingers.end();)
        ContactHandler(one->finger).Release(one->position, false);
    FindTouchables(state->seen);
}

} // namespace

void Walk::ListenForTouches() {
    static const auto subscription = Loop::OnLayout().Add(&UpdateTouches);
    (void)subscription;
    Input::Listen(&HandleInput);
}

std::vector<Walk::Clickable> Walk::Clickables() {
    std::vector<Clickable> all;
    for (const Touchable& one : state->seen) {
        if (!one.clicks || !one.object) continue;
        const Area seen = BoundingBox(one.area, inverse(one.fromCanvas)).ClippedTo(one.clip);
        if (FindTaker(HitIn(state->seen, seen.middle()), Pointer::Click) == one.object)
            all.push_back({one.object, seen});
    }
    return all;
}

Ref<SceneObject> Canvas::Hit(vec2 units) {
    FindTouchables(state->now);
    return HitIn(state->now, units);
}
