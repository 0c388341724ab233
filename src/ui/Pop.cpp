#include "ui/Pop.h"

#include "engine/object/Register.h"
#include "engine/time/Time.h"

#include <numeric>

REGISTER(Pop)

void Pop::Play() {
    SetActive(true);
    OnEnable();
}

void Pop::OnEnable() {
    age = 0;
    Move();
}

float Pop::length() const { return std::accumulate(motion.time.begin(), motion.time.end(), motion.hold + motion.out); }

void Pop::OnFrame() {
    age += Time::delta;
    Move();
    if (age < length()) return;
    if (motion.loop)
        age -= length();
    else if (!stays)
        SetActive(false);
}

void Pop::Move() {
    if (!motion.scale.empty()) object().scale = vec3(Along(motion.scale));
    if (!motion.up.empty()) object().position.y = Along(motion.up);
    alpha = motion.alpha.empty() ? 1 : Along(motion.alpha);
    if (motion.out > 0) alpha *= glm::clamp((length() - age) / motion.out, 0.0f, 1.0f);
}

float Pop::Along(const std::vector<float>& values) const {
    float left = age;
    for (size_t i = 0; i + 1 < values.size() && i < motion.time.size(); ++i) {
        if (left < motion.time[i])
            return glm::mix(values[i], values[i + 1], Ease::At(motion.ease, left / motion.time[i]));
        left -= motion.time[i];
    }
    return values.back();
}
