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
    // the newest point moves along until the next one is due, so that long trails also fit
    bool isDue = count < 2 || now.time - points[(newest + most - 1) % most].time >= seconds / (most - 4);
    if (isDue) {
        newest = (newest + 1) % most;
        count = std::min(count + 1, most);
    }
    points[newest] = now;
    while (count > 0 && now.time - points[(newest + most + 1 - count) % most].time > seconds) --count;
}

void Trail::Append(DrawList& list, const View& view) {
    if (count < 2 || seconds <= 0) return;
    std::array<Corner, most * 2> corners;
    std::array<uint32_t, (most - 1) * 6> triangles;
    // a short one, too, ends in a tip
    const double longest = Time::game - points[(newest + most + 1 - count) % most].time;
    const float whole = std::max(std::min(seconds, float(longest)), 1e-3f);
    const vec3 begin = points[newest].place, sight = normalize(begin - view.eye);
    vec3 side(0);
    for (size_t i = 0; i < count; ++i) {
        const Point& point = points[(newest + most - i) % most];
        const Point& next = points[(newest + most - std::min(i + 1, count - 1)) % most];
        const vec3 way = next.place - point.place, ray = view.eye - point.place;
        vec3 across = cross(way, ray) / std::max(length(way) * length(ray), 1e-6f);
        if (dot(across, side) < 0) across = -across; // it does not twist where the way turns back
        // seen from behind it has no side of its own: it keeps that of its neighbours
        if (const vec3 turned = side + across * 3.0f; length(turned) > 1e-3f) side = normalize(turned);
        float share = glm::clamp(float(Time::game - point.time) / whole, 0.0f, 1.0f);
        Colour shade = Colour::Mix(colour, endColour, share);
        vec3 reach = side * (glm::mix(width, endWidth, share) / 2);
        const float aside = length(cross(sight, point.place - begin)); // as it is seen
        if (around > 0) shade.a *= glm::smoothstep(around, 1.5f * around, aside);
        vec4 light(vec3(vec4(shade)) * shade.a, 0);
        corners[i * 2] = {point.place - reach, {-1, 0, 0, 0}, light};
        corners[i * 2 + 1] = {point.place + reach, {1, 0, 0, 0}, light};
        if (i == 0) continue;
        auto last = uint32_t(i * 2);
        const uint32_t quad[] = {last - 2, last - 1, last + 1, last - 2, last + 1, last};
        std::copy_n(quad, 6, &triangles[(i - 1) * 6]);
    }
    Seen();
    list.Add(Surface(0, Glows::Light()), nullptr, std::span(corners).first(count * 2),
             std::span(triangles).first((count - 1) * 6));
}
