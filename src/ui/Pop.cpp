/*
 * Runs a keyframed motion on its object's scale, height and alpha. OnEnable resets the clock,
 * OnFrame advances it, and ApplyMotion writes the values for the current time.
 */
#include "ui/Pop.h"

#include "engine/object/Register.h"
#include "engine/time/Time.h"

#include <numeric>

REGISTER(Pop)

void Pop::Play() {
    SetActive(true);
    // Restarts the motion even if the object was already shown.
    OnEnable();
}

void Pop::OnEnable() {
    elapsed = 0;
    ApplyMotion();
}

float Pop::duration() const {
    return std::accumulate(motion.time.begin(), motion.time.end(), motion.hold + motion.out);
}

void Pop::OnFrame() {
    elapsed += Time::delta;
    ApplyMotion();
    if (elapsed < duration()) return;
    if (motion.loop)
        elapsed -= duration();
    else if (!stays)
        SetActive(false);
}

void Pop::ApplyMotion() {
    if (!motion.scale.empty()) object().scale = vec3(CurrentValue(motion.scale));
    if (!motion.up.empty()) object().position.y = CurrentValue(motion.up);
    alpha = motion.alpha.empty() ? 1 : CurrentValue(motion.alpha);
    if (motion.out > 0) alpha *= glm::clamp((duration() - elapsed) / motion.out, 0.0f, 1.0f);
}

float Pop::CurrentValue(const std::vector<float>& values) const {
    // With times {0.2, 0.3}, values {0, 1, 0.5} and 0.35 seconds elapsed, 0.15 are left in the
    // second step, so it mixes 1 and 0.5 at the eased half. `values` must not be empty.
    float left = elapsed;
    for (size_t i = 0; i + 1 < values.size() && i < motion.time.size(); ++i) {
        if (left < motion.time[i])
            return glm::mix(values[i], values[i + 1], Ease::At(motion.ease, left / motion.time[i]));
        left -= motion.time[i];
    }
    return values.back();
}
