/*
 * Keeps the tutorial's progress in two saved states that begin as Due. `state` follows each run,
 * while `firstState` stays Finished once it gets there, which tells a repeat from the first time.
 */
#include "core/Tutorial.h"

#include "core/Values.h"

namespace {

// The numbers 0, 1 and 2 are saved, so their order must not change.
enum State { Finished, Due, Started };
STORED(int, state, "NeedTutorial", Due);
STORED(int, firstState, "FirstTutorial", Due); ///< like `state`, but repeating the tutorial doesn't change it

} // namespace

bool Tutorial::IsUnfinished() { return state != Finished; }
bool Tutorial::IsDue() { return state == Due; }
bool Tutorial::WasEverFinished() { return firstState == Finished; }

void Tutorial::Begin() {
    state = Started;
    if (!WasEverFinished()) firstState = Started;
}

void Tutorial::Skip() {
    state = Finished;
    firstState = Finished;
}
void Tutorial::Repeat() { state = Due; }

bool Tutorial::Finish() {
    // Must be asked before `Skip`, which sets `firstState` to Finished.
    const bool isFirstTime = !WasEverFinished();
    Skip();
    return isFirstTime;
}

void Tutorial::SetInBackground(bool isAway) {
    // During a repeat `firstState` is Finished, so nothing changes.
    if (firstState != (isAway ? Started : Due)) return;
    state = isAway ? Due : Started;
    firstState = *state;
}
