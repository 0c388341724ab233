/*
 * Moves the shared clocks on by one frame, and puts them and the time scale back to their starting
 * values on a reset.
 */
#include "engine/time/Time.h"

#include "engine/base/Global.h"

namespace Time {

static const OnReset forget([] {
    game = real = 0;
    delta = realDelta = 0;
    scale = 1;
    frame = 0;
});

void Advance(float realSeconds) {
    realDelta = realSeconds;
    delta = realSeconds * scale;
    real += realDelta;
    game += delta;
    ++frame;
}

} // namespace Time
