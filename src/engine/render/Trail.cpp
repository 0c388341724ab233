#include "engine/render/Trail.h"

#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"

REGISTER(Trail)

void Trail::OnEnable() {
    Renderer::OnEnable();
    Restart();
}

void Trail::OnLateFrame() {
    const Point now{object().worldPosition(), Time::game};
    // the newest point moves along until the next one is due, so that long trails fit into `points`
    bool isDue = count < 2 || now.time - points[(newest + maxCount - 1) % maxCount].time >= seconds / (maxCount - 4);
    if (isDue) {
        newest = (newest + 1) % maxCount;
        count = std::min(count + 1, maxCount);
    }
    points[newest] = now;
    while (count > 0 && now.time - points[(newest + maxCount + 1 - count) % maxCount].time > seconds) --count;
}

void Trail::Append(DrawList& list, const View& view) {
    if (count < 2 || seconds <= 0) return;
    std::array<Corner, maxCount * 2> corners;
    std::array<uint32_t, (maxCount - 1) * 6> triangles;
    // a trail that has only just begun also fades out completely
    const double oldest = Time::game - points[(newest + maxCount + 1 - count) % maxCount].time;
    const float shownSeconds = std::max(std::min(seconds, float(oldest)), 1e-3f);
    const vec3 begin = points[newest].place, sight = normalize(begin - view.eye);
    vec3 side(0);
    for (size_t i = 0; i < count; ++i) {
        const Point& point = points[(newest + maxCount - i) % maxCount];
        const Point& next = points[(newest + maxCount - std::min(i + 1, count - 1)) % maxCount];
        const vec3 path = next.place - point.place, ray = view.eye - point.place;
        vec3 across = cross(path, ray) / std::max(length(path) * length(ray), 1e-6f);
        if (dot(across, side) < 0) across = -across; // keeps the same side when the path turns back
        // seen end-on, the path has no clear sideways direction, so the trail keeps the last one
        if (const vec3 turned = side + across * 3.0f; length(turned) > 1e-3f) side = normalize(turned);
        float fraction = glm::clamp(float(Time::game - point.time) / shownSeconds, 0.0f, 1.0f);
        Colour shade = Colour::Mix(colour, endColour, fraction);
        vec3 reach = side * (glm::mix(width, endWidth, fraction) / 2);
        const float sideDistance = length(cross(sight, point.place - begin)); // as seen on the screen
        if (around > 0) shade.a *= glm::smoothstep(around, 1.5f * around, sideDistance);
        vec4 light(vec3(vec4(shade)) * shade.a, 0);
        corners[i * 2] = {point.place - reach, {-1, 0, 0, 0}, light};
        corners[i * 2 + 1] = {point.place + reach, {1, 0, 0, 0}, light};
        if (i == 0) continue;
        auto last = uint32_t(i * 2);
        const uint32_t quad[] = {last - 2, last - 1, last + 1, last - 2, last + 1, last};
        std::copy_n(quad, 6, &triangles[(i - 1) * 6]);
    }
    list.Add(Glows::Light(), nullptr, std::span(corners).first(count * 2), std::span(triangles).first((count - 1) * 6));
}
