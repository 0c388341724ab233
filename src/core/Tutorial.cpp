#include "core/Tutorial.h"

#include "core/Values.h"

namespace {

enum State { Finished, Due, Started };
STORED(int, state, "NeedTutorial", Due);
STORED(int, firstState, "FirstTutorial", Due); ///< like `state`, but repeating the tutorial doesn't change it

} // namespace

bool Tutorial::IsUnfinished() { return state != Finished; }
bool Tutorial::IsDue() { return state == Due; }
bool Tutorial::IsFirst() { return firstState != Finished; }

void Tutorial::Begin() {
    state = Started;
    if (IsFirst()) firstState = Started;
}

void Tutorial::Skip() {
    state = Finished;
    firstState = Finished;
}
void Tutorial::Repeat() { state = Due; }

bool Tutorial::Finish() {
    const bool wasFirst = IsFirst();
    Skip();
    return wasFirst;
}

void Tutorial::SetInBackground(bool isAway) {
    if (firstState != (isAway ? Started : Due)) return;
    state = isAway ? Due : Started;
    firstState = *state;
}
