#include "engine/ui/Progress.h"

#include "engine/ui/Panel.h"

REGISTER(Progress)
REGISTER(Slider)

namespace {

constexpr float knob = 52, track = 12;

void DrawBar(Painter& painter, const Area& area, float share, const Fill& fill, Colour behind, const Halo& glow) {
    PanelKind look;
    look.radius = area.size().y / 2;
    look.fill = behind;
    DrawPanel(painter, area, look);
    if (share <= 0) return;
    look.fill = fill;
    look.glow = glow;
    DrawPanel(painter, {area.low, {area.low.x + std::max(area.size().x * share, area.size().y), area.high.y}}, look);
}

/// A part of a ring with round ends, from the top clockwise.
void DrawArc(Painter& painter, vec2 middle, float radius, float thick, float share, Colour from, Colour to) {
    static std::vector<Corner> corners;
    static std::vector<uint32_t> triangles;
    corners.clear();
    triangles.clear();
    const float soft = 0.5f / painter.pixels, half = thick / 2;
    auto add = [&](vec2 place, Colour colour, float alpha) {
        colour.a *= alpha;
        corners.push_back({vec3(place, 0), vec4(0.5f), vec4(colour)});
    };
    const int parts = std::max(int(share * 96), 2);
    for (int i = 0; i <= parts; ++i) {
        const float angle = float(2 * M_PI) * share * float(i) / float(parts);
        const vec2 way(std::sin(angle), std::cos(angle));
        const Colour colour = Colour::Mix(from, to, float(i) / float(parts));
        add(middle + way * (radius - half - soft), colour, 0);
        add(middle + way * (radius - half + soft), colour, 1);
        add(middle + way * (radius + half - soft), colour, 1);
        add(middle + way * (radius + half + soft), colour, 0);
        if (i == 0) continue;
        const uint32_t now = uint32_t(i) * 4, before = now - 4;
        for (uint32_t j = 0; j < 3; ++j)
            for (uint32_t number : {before + j, before + j + 1, now + j + 1, before + j, now + j + 1, now + j})
                triangles.push_back(number);
    }
    painter.Shape(Texture::White(), corners, triangles);
    if (share >= 1) return;
    for (float end : {0.0f, share}) { // half a disc on each end
        const float angle = float(2 * M_PI) * end;
        const vec2 at = middle + radius * vec2(std::sin(angle), std::cos(angle));
        const vec2 ahead = vec2(std::cos(angle), -std::sin(angle)) * (end > 0 ? 1.0f : -1.0f), side(-ahead.y, ahead.x);
        corners.clear();
        triangles.clear();
        const Colour colour = end > 0 ? to : from;
        add(at, colour, 1);
        constexpr uint32_t steps = 10;
        for (uint32_t i = 0; i <= steps; ++i) {
            const float turn = float(M_PI) * float(i) / steps;
            const vec2 way = side * std::cos(turn) + ahead * std::sin(turn);
            add(at + way * (half - soft), colour, 1);
            add(at + way * (half + soft), colour, 0);
            if (i == 0) continue;
            const uint32_t now = i * 2 + 1;
            for (uint32_t number : {0u, now - 2, now, now - 2, now - 1, now + 1, now - 2, now + 1, now})
                triangles.push_back(number);
        }
        painter.Shape(Texture::White(), corners, triangles);
    }
}

} // namespace

void Progress::Draw(Painter& painter) const {
    const Area area = rect().area();
    const float share = glm::clamp(value, 0.0f, 1.0f);
    if (ring <= 0) return DrawBar(painter, area, share, fill, track, glow);
    const float radius = (std::min(area.size().x, area.size().y) - ring) / 2;
    DrawArc(painter, area.middle(), radius, ring, 1, track, track);
    if (share > 0) DrawArc(painter, area.middle(), radius, ring, share, fill.top, fill.bottom);
}

void Slider::Set(float next) {
    if (step > 0) next = low + std::round((next - low) / step) * step;
    next = glm::clamp(next, low, std::max(low, high));
    if (next == value) return;
    value = next;
    onChanged(value);
}

bool Slider::Takes(Pointer::Kind kind) const {
    return usable && (kind == Pointer::Press || kind == Pointer::DragBegin || kind == Pointer::Drag ||
                      kind == Pointer::DragEnd || kind == Pointer::Click);
}

void Slider::Take(const Pointer& pointer) {
    if (pointer.kind != Pointer::Press && pointer.kind != Pointer::Drag) return;
    const vec2 at(inverse(rect().ToCanvas()) * vec4(pointer.position, 0, 1));
    const Area area = rect().area();
    if (area.size().x > 0) Set(low + (at.x - area.low.x) / area.size().x * (high - low));
}

void Slider::Draw(Painter& painter) const {
    const Area area = rect().area();
    const float middle = area.middle().y;
    DrawBar(painter, {{area.low.x, middle - track / 2}, {area.high.x, middle + track / 2}}, share(), "progress",
            Style::Colour("off"), {});
    PanelKind look;
    look.radius = knob / 2;
    look.fill = Style::Colour("white");
    look.glow.down = 4;
    look.glow.blur = 16;
    look.glow.colour = Style::Colour("#07071A99");
    const vec2 place(area.low.x + area.size().x * share(), middle);
    DrawPanel(painter, {place - knob / 2, place + knob / 2}, look);
}
