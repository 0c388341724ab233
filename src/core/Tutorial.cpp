#include "core/Tutorial.h"

#include "core/Values.h"

namespace {

enum State { Finished, Owed, Begun };
STORED(int, present, "NeedTutorial", Owed);
STORED(int, first, "FirstTutorial", Owed); ///< the same, but later repetitions don't count

} // namespace

bool Tutorial::IsOwed() { return present != Finished; }
bool Tutorial::IsAskedFor() { return present == Owed; }
bool Tutorial::IsFirst() { return first != Finished; }

void Tutorial::Begin() {
    present = Begun;
    if (IsFirst()) first = Begun;
}

void Tutorial::Skip() {
    present = Finished;
    first = Finished;
}
void Tutorial::AskFor() { present = Owed; }

bool Tutorial::Finish() {
    const bool wasFirst = IsFirst();
    Skip();
    return wasFirst;
}

void Tutorial::LookAway(bool away) {
    if (first != (away ? Begun : Owed)) return;
    present = away ? Owed : Begun;
    first = *present;
}
