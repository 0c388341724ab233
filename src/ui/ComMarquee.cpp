/*
 * Measures the text each frame and places it by the seconds into the current trip.
 */
#include "ui/ComMarquee.h"

#include "engine/object/Register.h"
#include "engine/time/Time.h"

REGISTER(ComMarquee)

void ComMarquee::OnFrame() {
    const float width = words().rect().width = words().preferredWidth();
    const float overflow = std::max(width - rect().size().x, 0.0f), secondsEachWay = overflow / speed + rest;
    elapsed = trips == 0 ? 0 : elapsed + Time::delta;
    if (elapsed >= 2 * secondsEachWay) {
        elapsed = 0;
        if (trips > 0) --trips;
    }
    // With 180 units too many, speed 90 and rest 2, each way takes 4 seconds: 1 at rest, 2 moving,
    // 1 at rest. The way back mirrors this, so x goes from 90 to -90 and back.
    const float secondsFromStart = elapsed < secondsEachWay ? elapsed : 2 * secondsEachWay - elapsed;
    words().object().position.x = overflow / 2 - glm::clamp((secondsFromStart - rest / 2) * speed, 0.0f, overflow);
}
