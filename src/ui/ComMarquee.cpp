#include "ui/ComMarquee.h"

#include "engine/object/Register.h"
#include "engine/time/Time.h"

REGISTER(ComMarquee)

void ComMarquee::OnFrame() {
    const float width = words().rect().width = words().preferredWidth();
    const float over = std::max(width - rect().size().x, 0.0f), way = over / speed + rest;
    passed = std::fmod(passed + Time::delta, 2 * way);
    const float there = passed < way ? passed : 2 * way - passed;
    words().object().position.x = over / 2 - glm::clamp((there - rest / 2) * speed, 0.0f, over);
}
