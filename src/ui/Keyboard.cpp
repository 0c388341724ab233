#include "ui/Keyboard.h"

#include "engine/base/Global.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/time/TimeGate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Touch.h"
#include "music/Performance.h"
#include "ui/KeyboardRing.h"
#include "ui/UICommonReturn.h"
#include "ui/WindowBase.h"

#include <SDL_keycode.h>
#include <algorithm>
#include <limits>
#include <optional>

namespace {

using Place = Walk::Clickable;
using State = Performance::State;
using Keyboard::InputKind;

constexpr int keyFinger = -2;                            ///< a number that no real finger has
constexpr double repeatDelay = 0.4, repeatSeconds = 0.1; ///< seconds until a held key repeats, and between repeats

Global<TimeGate> pressGate, repeatGate;
Global<double> pressedAt;             ///< value of `Time::real` when an arrow key or Tab was last pressed
Global<Ref<SceneObject>> lastPressed; ///< the control that the player last pressed with a key
Global<Ref<KeyboardRing>> theRing;
Global<std::optional<vec2>> pointerPosition;
Global<ivec2> windowSize;
Global<double> resizedAt; ///< value of `Time::real` when the window's size last changed
Global<InputKind> lastInput;

/// Where the keys scroll a list to. Once it is there, the ring moves to a row in view.
struct ScrollGoal {
    Ref<ScrollRect> list{};
    float offset = 0;
    int end = 0; ///< -1 for the first row, 1 for the last, 0 for the one in the middle of the view
};
Global<ScrollGoal> scrollGoal;

bool IsPressed(auto... keys) { return (Input::Pressed(keys) || ...); }
bool IsConfirmed() { return IsPressed(SDLK_RETURN, SDLK_KP_ENTER, SDLK_SPACE); }

/// True if a button has the primary look, which each page uses only once.
bool IsPrimary(const Button& button) {
    const Fill primary = ButtonKind("primary").fill;
    return button.usable && button.fill.top == primary.top && button.fill.bottom == primary.bottom;
}

/// Returns the primary button of a window, or an area that reacts to any press, such as the one that starts a run.
Ref<Control> MainAction(const Window& window, bool includesButtons) {
    const auto isInReach = [&](const Control& one) {
        const auto hit = Canvas::Hit(one.rect().inCanvas().middle());
        return hit && hit->Above<Window>() == &window;
    };
    if (includesButtons)
        for (auto& button : window.object().AllBelow<Button>())
            if (IsPrimary(*button) && isInReach(*button)) return button;
    for (auto& area : window.object().AllBelow<Touch>())
        if (area->onPress && isInReach(*area)) return area;
    return {};
}

/// Returns the main action of the topmost window. Skips hints that have none.
Ref<Control> MainAction(bool includesButtons) {
    auto all = WindowRegistry::AllWindows();
    for (size_t i = all.size(); i-- > 0;) {
        if (!all[i]->isShown()) continue;
        const auto action = MainAction(*all[i], includesButtons);
        if (action || all[i]->kind != WindowKind::Hint) return action;
    }
    return {};
}

/// Taps the middle of the place, as a finger would.
void Tap(const Place& place) {
    *lastPressed = place.object;
    const vec2 middle = Canvas::ToPixels(place.seen.middle());
    for (auto kind : {InputEvent::Press, InputEvent::Release})
        Input::Feed({.kind = kind, .finger = keyFinger, .position = middle});
}

/// Taps a place that the player has chosen. If that opens a window, its main action doesn't react at once.
void PressChosen(const Place& place) {
    pressGate->Open(0);
    Tap(place);
}

bool IsCross(const SceneObject& object) {
    const auto button = object.Get<Button>();
    return button && button->icon == "close";
}

/// Presses the cross on the card that the ring is on.
void PressCross(const KeyboardRing& ring) {
    for (auto& one : ring.places) {
        const auto* card = ring.CardAround(*one.object);
        if (card && card == ring.current() && IsCross(*one.object)) return PressChosen(one);
    }
}

void PressMainAction(const Ref<Control>& action) {
    // The same button can be pressed again at once, as with a finger. A different one only reacts a moment later,
    // because players may not have noticed it yet.
    if (action && (&action->object() == *lastPressed || pressGate->Open(WindowRegistry::noticeSeconds)))
        Tap({&action->object(), action->rect().inCanvas()});
}

/// True while the arrow keys belong to the game: they steer the ball, or the page hides the ring.
bool IsRingHidden() {
    const auto song = Performance::Instance();
    constexpr std::array steering{State::Playing, State::Resuming, State::Falling, State::Finishing};
    if (song && std::ranges::count(steering, song->state)) return true;
    const auto page = WindowRegistry::ActiveWindow();
    return page && page->hidesRing;
}

KeyboardRing& Ring() {
    if (!*theRing) {
        *theRing = &SceneObject::New("ring", UIRoot::Instance().SafeLayer(UILayer::Guide))->Add<KeyboardRing>();
        (*theRing)->rect().room = Rect::Screen;
    }
    return **theRing;
}

/// Returns everything that a finger could press, in reading order. Leaves out areas taller than half the screen, but
/// adds the primary button even if such an area covers it.
std::vector<Place> Places() {
    auto all = Walk::Clickables();
    if (const auto action = MainAction(true); action && !std::ranges::count(all, &action->object(), &Place::object))
        all.push_back({&action->object(), action->rect().inCanvas()});
    std::erase_if(all, [](const Place& one) { return one.seen.size().y > Canvas::Size().y / 2; });
    std::ranges::sort(all, {}, [](const Place& one) {
        constexpr float lineHeight = 48;
        return std::pair(-std::round(one.seen.middle().y / lineHeight), one.seen.middle().x);
    });
    return all;
}

/// Updates `lastInput` when the player uses the mouse or touches the screen.
void NoticePointers() {
    constexpr float resizeSeconds = 0.5f;
    const ivec2 size = Screen::Size();
    if (std::exchange(*windowSize, size) != size) *resizedAt = Time::real;
    // switching to full screen moves the mouse's position within the window, even if the player hasn't touched it
    const bool isResizing = Time::real - *resizedAt < resizeSeconds;
    for (const Finger& one : Input::Pointing()) {
        if (one.id == keyFinger) continue;
        const auto last = std::exchange(*pointerPosition, one.position);
        // the mouse reports its position when the game or a run starts, even if the player hasn't touched it
        const bool hasMoved =
            last ? *last != one.position && !isResizing : *lastInput != InputKind::None && !IsRingHidden();
        if (hasMoved || one.phase == Finger::Began) *lastInput = one.id == 0 ? InputKind::Mouse : InputKind::Finger;
    }
}

void Move(Slider& slider, float steps) {
    slider.Set(slider.value + steps * (slider.step > 0 ? slider.step : (slider.high - slider.low) / 100));
}

/// Moves the only slider of a window. Before a run, puts the ring on the mode next to the chosen one, or starts the run
/// if there is only one mode. Returns false if there is nothing to move or choose.
bool UseLeftAndRight(KeyboardRing& ring, int step) {
    std::vector<Ref<Slider>> sliders;
    std::vector<const Place*> modes;
    int chosen = 0;
    for (auto& one : ring.places) {
        if (auto slider = one.object->Get<Slider>()) sliders.push_back(slider);
        auto mode = one.object->Get<Toggle>();
        const bool isUnlocked = mode && !mode->text.empty(); // locked modes have no text
        if (!isUnlocked || !mode->object().Above<ToggleGroup>()) continue;
        if (mode->on) chosen = int(modes.size());
        modes.push_back(&one);
    }
    if (sliders.size() == 1) return Move(*sliders[0], float(step)), true;
    const auto begin = MainAction(false);
    if (!begin) return false;
    if (modes.size() < 2)
        PressMainAction(begin);
    else // only moves the ring, because players who try to steer mustn't change the mode
        ring.Choose(modes[size_t(std::clamp(chosen + step, 0, int(modes.size()) - 1))]);
    return true;
}

/// True for controls that Enter doesn't press, because it presses the primary button instead: sliders, and the chosen
/// mode before a run.
bool IgnoresEnter(const SceneObject& object) {
    const auto toggle = object.Get<Toggle>();
    return object.Get<Slider>() || (toggle && toggle->on && toggle->object().Above<ToggleGroup>() && MainAction(false));
}

/// Returns the field in which the player is typing, or nullptr.
const Place* FocusedField(const std::vector<Place>& places) {
    for (auto& one : places)
        if (auto field = one.object->Get<TextField>(); field && field->hasFocus()) return &one;
    return nullptr;
}

/// Returns where the ring starts if there is no primary button: on the first control in a window, not on the shared
/// bars. Among several options, this is the chosen one, so that Enter changes nothing. Close buttons are the last
/// choice.
const Place* FirstInWindow(const std::vector<Place>& places) {
    const Place* cross = nullptr;
    for (auto& one : places) {
        const auto toggle = one.object->Get<Toggle>();
        const bool isOtherOption = toggle && toggle->looks != Toggle::Switch && !toggle->on;
        if (!one.object->Above<Window>() || isOtherOption) continue;
        if (!IsCross(*one.object)) return &one;
        if (!cross) cross = &one;
    }
    return cross;
}

/// Returns where the ring starts after the press of a key. On pages without any other button, this is the back button.
const Place* FirstForKeys(const std::vector<Place>& places) {
    if (const Place* first = FirstInWindow(places)) return first;
    for (auto& one : places)
        if (one.object->Above<UICommonReturn>()) return &one;
    return nullptr;
}

/// Moves the ring into a window that has opened in front of it, unless that window has a primary button.
void ShowRingOnNewPage(KeyboardRing& ring) {
    if (!ring.isShown() || ring.current() || FocusedField(ring.places) || MainAction(true)) return;
    if (const Place* first = FirstInWindow(ring.places); first && ring.IsCoveredBy(*first)) ring.Choose(first);
}

void MoveRing(KeyboardRing& ring, vec2 direction, int next) {
    *scrollGoal = {};
    if (const Place* field = FocusedField(ring.places)) {
        if (direction.x != 0) return; // left and right move the caret
        field->object->Get<TextField>()->LoseFocus();
        ring.Choose(field);
    }
    if (!ring.current()) {
        if (direction.x != 0 && UseLeftAndRight(ring, int(direction.x))) return;
        const auto mainAction = MainAction(true);
        const Place* primary = mainAction ? ring.PlaceOf(&mainAction->object()) : nullptr;
        // after a window has closed, the ring returns to the button that opened it
        const auto area = MainAction(false);
        const Place* pressed = area && &area->object() == *lastPressed ? nullptr : ring.PlaceOf(*lastPressed);
        return ring.Choose(pressed ? pressed : primary ? primary : FirstForKeys(ring.places));
    }
    if (auto slider = ring.current()->object->Get<Slider>(); slider && direction.x != 0)
        return Move(*slider, direction.x);
    ring.Choose(next != 0 ? ring.Next(next) : ring.Nearest(direction));
}

/// Returns the list around the ring, or the one in the topmost window.
Ref<ScrollRect> ListOf(const KeyboardRing& ring) {
    if (ring.current())
        if (auto list = ring.current()->object->Above<ScrollRect>()) return list;
    const auto windows = WindowRegistry::AllWindows();
    for (size_t i = windows.size(); i-- > 0;) {
        if (!windows[i]->isShown() || windows[i]->kind == WindowKind::Hint) continue;
        for (auto& list : windows[i]->object().AllBelow<ScrollRect>())
            if (!list->sideways) return list;
        return {};
    }
    return {};
}

void ScrollTo(ScrollRect& list, float offset, int end) {
    TextField::LoseFocusUnless({});
    *scrollGoal = {.list = &list, .offset = std::clamp(offset, 0.0f, list.maxOffset()), .end = end};
    KeyboardRing::Scroll(list, offset);
}

/// Chooses a row as soon as the list has scrolled to its goal. After Page Up or Page Down, this is the row in the
/// middle, because arrow keys keep the ring there, too: from any other row, their next press would make the list jump.
void ChooseRowAtGoal(KeyboardRing& ring) {
    const auto [list, offset, end] = *scrollGoal;
    if (!list || std::abs(list->offset - offset) > 1) return;
    const vec2 middle = list->rect().inCanvas().middle();
    const auto distanceTo = [&](const Place& one) { return distance(one.seen.middle(), middle); };
    const Place* row = nullptr;
    for (auto& one : ring.places) {
        if (one.object->Above<ScrollRect>() != list || ring.CardAround(*one.object)) continue;
        if (!row || end > 0 || (end == 0 && distanceTo(one) < distanceTo(*row))) row = &one;
    }
    ring.Choose(row, end != 0);
    *scrollGoal = {};
}

/// Scrolls by a page after Page Up or Page Down, and to one end of the list after Home or End.
void ScrollByKeys(const KeyboardRing& ring) {
    const int pages = Input::Pressed(SDLK_PAGEDOWN) - Input::Pressed(SDLK_PAGEUP);
    const int end = Input::Pressed(SDLK_END) - Input::Pressed(SDLK_HOME);
    if (pages == 0 && end == 0) return;
    const auto places = Places();
    const Place* field = FocusedField(places);
    if (field && end != 0 && !field->object->Get<TextField>()->text.empty()) return; // Home and End move the caret
    const auto list = ListOf(ring);
    if (!list) return;
    if (end != 0) return ScrollTo(*list, float(end) * list->maxOffset(), end);
    const float page = 0.8f * list->viewLength();
    const bool isAtEnd = std::abs(list->offset - (pages > 0 ? list->maxOffset() : 0)) < 1;
    ScrollTo(*list, list->offset + float(pages) * page, isAtEnd ? pages : 0);
}

} // namespace

bool Keyboard::IsConfirmPressed() { return IsConfirmed() && !Ring().current(); }

bool Keyboard::ShowRing() {
    const auto action = IsRingHidden() ? Ref<Control>() : MainAction(true);
    if (!action) return false;
    auto& ring = Ring();
    if (*lastInput != InputKind::Keys || ring.current()) return true;
    ring.places = Places();
    ring.Choose(ring.PlaceOf(&action->object()));
    *pressedAt = std::numeric_limits<double>::infinity(); // keys held since the run mustn't move the ring
    return true;
}

void Keyboard::ChooseFirstRow(ScrollRect& list) {
    *lastInput = InputKind::Keys;
    ScrollTo(list, 0, -1);
}

void Keyboard::ChooseRow(const Window& page, std::string_view title) {
    if (*lastInput == InputKind::Keys) Ring().ChooseRow(page.object(), title);
}

void Keyboard::HideRing() {
    Ring().Hide();
    *lastPressed = nullptr;
}

void Keyboard::LeavePage(const Window& page) {
    if (*theRing) (*theRing)->Leave(page.object());
}

void Keyboard::ReturnToPage(const Window& page) { Ring().ReturnTo(page.object()); }

Keyboard::InputKind Keyboard::LastInput() { return *lastInput; }

void Keyboard::HandleKeys() {
    if (IsPressed(SDLK_ESCAPE, SDLK_AC_BACK)) return WindowRegistry::GoBack();
    auto& ring = Ring();
    const bool isPressed = IsPressed(SDLK_LEFT, SDLK_RIGHT, SDLK_UP, SDLK_DOWN, SDLK_TAB);
    if (isPressed || IsConfirmed() || IsPressed(SDLK_HOME, SDLK_END, SDLK_PAGEUP, SDLK_PAGEDOWN))
        *lastInput = InputKind::Keys;
    NoticePointers();
    if (*lastInput != InputKind::Keys || IsRingHidden()) {
        ring.Hide();
        *scrollGoal = {};
    }
    if (*lastInput != InputKind::Keys) *lastPressed = nullptr;
    const bool needsPlaces = ring.isShown() || scrollGoal->list || (isPressed && !IsRingHidden());
    ring.places = needsPlaces ? Places() : std::vector<Place>();
    ChooseRowAtGoal(ring);
    if (const Place* field = FocusedField(ring.places);
        field && ring.current() && ring.current() != field && !isPressed)
        ring.Choose(field); // typing has moved the focus to this field
    ring.Follow();
    ShowRingOnNewPage(ring);

    if (IsConfirmed()) {
        if (scrollGoal->list) return; // the ring hasn't reached the row that the player wants
        const auto area = MainAction(false);
        const bool isForTapping = area && area->object().Above<Window>()->isForTapping;
        const bool isSpace = IsPressed(SDLK_SPACE);
        if (ring.current() && !(isForTapping && isSpace) && !IgnoresEnter(*ring.current()->object))
            return PressChosen(*ring.current());
        const bool tapsArea = area && (isSpace || (isForTapping && !ring.current()));
        const auto action = tapsArea ? area : MainAction(true);
        if (action || IsRingHidden()) return PressMainAction(action);
        if (ring.current()) return; // on a slider, which Enter doesn't move
        // without a primary button, the first press only shows the ring
        ring.places = Places();
        return ring.Choose(FirstForKeys(ring.places));
    }
    if (IsRingHidden()) return IsPressed(SDLK_LEFT, SDLK_RIGHT) ? PressMainAction(MainAction(false)) : void();
    if (IsPressed(SDLK_DELETE)) return PressCross(ring);
    ScrollByKeys(ring);
    if (isPressed) *pressedAt = Time::real;
    const bool repeats = ring.current() && Time::real - *pressedAt > repeatDelay && repeatGate->Open(repeatSeconds);
    const auto presses = [&](int key) { return float(Input::Pressed(key) || (repeats && Input::Held(key))); };
    const vec2 direction(presses(SDLK_RIGHT) - presses(SDLK_LEFT), presses(SDLK_UP) - presses(SDLK_DOWN));
    const int next = !presses(SDLK_TAB) ? 0 : Input::Held(SDLK_LSHIFT) || Input::Held(SDLK_RSHIFT) ? -1 : 1;
    if (direction != vec2(0) || next != 0) MoveRing(ring, direction, next);
}
