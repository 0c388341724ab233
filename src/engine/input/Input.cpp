/*
 * Collects input events in a queue, and turns them into the state of fingers, mouse and keys once
 * per Step. The user interface sees each event first, and its answer marks a touch as over the
 * interface or keeps a key out of `pressed`. Between two Steps the state stays the same, so all
 * readers in a frame see the same input.
 */
#include "engine/input/Input.h"

#include "engine/base/Global.h"

#include <algorithm>
#include <optional>
#include <vector>

namespace {

struct State {
    std::vector<InputEvent> waiting;
    std::vector<Finger> fingers;
    std::optional<Finger> mouse; ///< empty until the mouse moves with no button down, and after it has left the window
    // `pressed` is cleared by the next Step, while `held` keeps a key until it is released.
    std::vector<int> pressed, held;
    bool isUiEnabled = true;
    Signal<const std::string&> onFile;
};
Global<State> state;
Input::Listener listener; // set once by the user interface

// A finger that has ended stays in the list until the next Step, so an id can occur twice. Only
// the one that is still down is returned.
Finger* Find(int id) {
    for (Finger& finger : state->fingers)
        if (finger.id == id && finger.phase < Finger::Ended) return &finger;
    return nullptr;
}

/// Remembers where the mouse is, even while its button is up.
void MoveMouse(const InputEvent& event, bool isOverUi) {
    const bool usesButton =
        event.kind == InputEvent::Press || event.kind == InputEvent::Move || event.kind == InputEvent::Release;
    // While finger 0 is down, as in a drag out of the window, the mouse is kept.
    if (event.kind == InputEvent::Leave && !Find(0))
        state->mouse.reset();
    else if (event.kind == InputEvent::Hover || (state->mouse && usesButton))
        state->mouse = {.position = event.position, .phase = Finger::Moved, .isOverUi = isOverUi};
}

void Apply(const InputEvent& event, bool isOverUi) {
    if (event.finger == 0) MoveMouse(event, isOverUi);
    Finger* finger = Find(event.finger);
    switch (event.kind) {
    case InputEvent::Press:
        if (finger) finger->phase = Finger::Cancelled; // the release of the last press was lost
        state->fingers.push_back({event.finger, event.position, Finger::Began, isOverUi});
        break;
    case InputEvent::Move:
        if (!finger) break;
        finger->position = event.position;
        finger->isOverUi = isOverUi;
        // A new finger stays Began even if it moves at once. Otherwise readers would miss its
        // start, and Step wouldn't hold back its release.
        if (finger->phase != Finger::Began) finger->phase = Finger::Moved;
        break;
    case InputEvent::Release:
    case InputEvent::Cancel:
        if (!finger) break;
        finger->position = event.position;
        finger->phase = event.kind == InputEvent::Release ? Finger::Ended : Finger::Cancelled;
        break;
    case InputEvent::KeyDown:
        // Repeated events of a key that is held down don't count as new presses.
        if (std::ranges::count(state->held, event.key)) break;
        if (!isOverUi) state->pressed.push_back(event.key);
        state->held.push_back(event.key);
        break;
    case InputEvent::KeyUp: std::erase(state->held, event.key); break;
    case InputEvent::File: state->onFile(event.text); break;
    default: break;
    }
}

bool Holds(const std::vector<int>& keys, int key) { return std::ranges::count(keys, key); }

} // namespace

std::span<const Finger> Input::Fingers() { return state->fingers; }

std::span<const Finger> Input::Pointing() {
    const bool isTouched = std::ranges::any_of(state->fingers, [](auto& one) { return one.phase < Finger::Ended; });
    // The span points into the state, so don't keep it beyond the next Step.
    return isTouched || !state->mouse ? Fingers() : std::span(&*state->mouse, 1);
}

bool Input::Pressed(int key) { return Holds(state->pressed, key); }
bool Input::Held(int key) { return Holds(state->held, key); }

void Input::EnableUi(bool on) { state->isUiEnabled = on; }
void Input::Feed(InputEvent event) { state->waiting.push_back(std::move(event)); }
Signal<const std::string&>& Input::OnFile() { return state->onFile; }
void Input::Listen(Listener ui) { listener = std::move(ui); }

void Input::Step() {
    // Ended fingers must go first, or the next line would make them Stationary and bring them
    // back.
    std::erase_if(state->fingers, [](const Finger& finger) { return finger.phase >= Finger::Ended; });
    for (Finger& finger : state->fingers) finger.phase = Finger::Stationary;
    state->pressed.clear();

    // If a finger goes down and up within one frame, its release waits for the next one, so that no touch is missed.
    size_t done = 0;
    for (; done < state->waiting.size(); ++done) {
        // A copy, because the listener may feed new events and so move the queue's contents.
        const InputEvent event = state->waiting[done];
        Finger* finger = Find(event.finger);
        // Later events wait too, which keeps their order. For a press, release and press in one
        // frame, this Step applies the first press, and the next one the other two.
        if (event.kind == InputEvent::Release && finger && finger->phase == Finger::Began) break;
        bool isOverUi = listener && state->isUiEnabled && listener(event);
        Apply(event, isOverUi);
    }
    state->waiting.erase(state->waiting.begin(), state->waiting.begin() + ptrdiff_t(done));
}
