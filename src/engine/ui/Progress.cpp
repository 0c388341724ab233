/*
 * Draws progress bars, rings and sliders, and turns touches into slider values. Bars and the
 * slider's knob are made of panels, while rings are meshes of triangles whose alpha falls to 0 at
 * the edges. `Slider::Take` converts a touch into a value and hands it to `Set`, which rounds it,
 * limits it and reports a change. `Slider::Draw` uses the same knob size and travel as `Take`, so
 * both have to change together.
 */
#include "engine/ui/Progress.h"

#include "engine/object/Register.h"
#include "engine/ui/Panel.h"

REGISTER(Progress)
REGISTER(Slider)

namespace {

constexpr float knobSize = 52, trackHeight = 12;

void DrawBar(Painter& painter, const Area& area, float fraction, const Fill& fill, Colour background,
             const Halo& glow) {
    PanelKind look;
    look.radius = area.size().y / 2;
    look.fill = background;
    DrawPanel(painter, area, look);
    if (fraction <= 0) return;
    look.fill = fill;
    look.glow = glow;
    // Never shorter than it is high, so that the rounded ends keep their shape: 1% of an 840 by 20
    // bar would be 8.4 units, but is drawn 20 long.
    DrawPanel(painter, {area.low, {area.low.x + std::max(area.size().x * fraction, area.size().y), area.high.y}}, look);
}

/// Triangles with soft edges. Keeps its memory, because rings are drawn in every frame.
class SoftMesh {
public:
    void Add(vec2 place, Colour colour, float alpha) {
        colour.a *= alpha;
        corners.push_back({vec3(place, 0), vec4(0.5f), vec4(colour)});
    }
    // The numbers count the corners added since the last `Draw`, which empties the mesh.
    void Connect(std::initializer_list<uint32_t> numbers) { triangles.insert(triangles.end(), numbers); }
    void Draw(Painter& painter) {
        painter.Shape(Texture::White(), corners, triangles);
        corners.clear();
        triangles.clear();
    }

private:
    std::vector<Corner> corners;
    std::vector<uint32_t> triangles;
};

/// A part of a ring, clockwise from the top.
struct Arc {
    vec2 middle;
    float radius, thickness, fraction;
    Colour from, to;

    // `turn` is a share of the full circle: 0 points up and 0.25 to the right.
    static vec2 Direction(float turn) { return {std::sin(turn * 2 * float(M_PI)), std::cos(turn * 2 * float(M_PI))}; }
};

void DrawBand(Painter& painter, SoftMesh& mesh, const Arc& arc) {
    // Half a pixel in units. Each edge fades from half a pixel inside to half a pixel outside,
    // which smooths it without changing the thickness.
    const float soft = 0.5f / painter.pixelsPerUnit, inner = arc.radius - arc.thickness / 2,
                outer = arc.radius + arc.thickness / 2;
    // A full ring has 96 parts and a quarter 24; very short arcs still get 2.
    const uint32_t parts = std::max(uint32_t(arc.fraction * 96), 2u);
    for (uint32_t i = 0; i <= parts; ++i) {
        const float along = float(i) / float(parts);
        const vec2 direction = Arc::Direction(arc.fraction * along);
        const Colour colour = Colour::Mix(arc.from, arc.to, along);
        mesh.Add(arc.middle + direction * (inner - soft), colour, 0);
        mesh.Add(arc.middle + direction * (inner + soft), colour, 1);
        mesh.Add(arc.middle + direction * (outer - soft), colour, 1);
        mesh.Add(arc.middle + direction * (outer + soft), colour, 0);
        if (i == 0) continue;
        // Each step adds four points, from the inside out. Two triangles for each of the three
        // gaps join them to the previous four: a soft edge, the solid band and the other soft
        // edge.
        for (uint32_t now = i * 4; now < i * 4 + 3; ++now)
            mesh.Connect({now - 4, now - 3, now + 1, now - 4, now + 1, now});
    }
    mesh.Draw(painter);
}

/// Draws a rounded end: half a disc that points `ahead`.
void DrawEnd(Painter& painter, SoftMesh& mesh, vec2 at, vec2 ahead, float half, Colour colour) {
    constexpr uint32_t parts = 10;
    const float soft = 0.5f / painter.pixelsPerUnit;
    // `ahead` turned a quarter to the left. The half disc sweeps from `side` through `ahead` to
    // the opposite side, so `ahead` must have length 1.
    const vec2 side(-ahead.y, ahead.x);
    mesh.Add(at, colour, 1);
    for (uint32_t i = 0; i <= parts; ++i) {
        const float turn = float(M_PI) * float(i) / parts;
        const vec2 direction = side * std::cos(turn) + ahead * std::sin(turn);
        mesh.Add(at + direction * (half - soft), colour, 1);
        mesh.Add(at + direction * (half + soft), colour, 0);
        // Point 0 is the middle, and each step adds a solid point and a transparent one. The first
        // triangle fills the disc, the other two its soft edge.
        if (const uint32_t now = i * 2 + 1; i > 0)
            mesh.Connect({0, now - 2, now, now - 2, now - 1, now + 1, now - 2, now + 1, now});
    }
    mesh.Draw(painter);
}

void DrawArc(Painter& painter, const Arc& arc) {
    // Shared by all arcs to reuse its memory, so arcs must be drawn from one thread. `DrawBand`
    // and `DrawEnd` both leave it empty for the next one.
    static SoftMesh mesh;
    DrawBand(painter, mesh, arc);
    if (arc.fraction >= 1) return;
    const vec2 first = Arc::Direction(0), last = Arc::Direction(arc.fraction);
    // The first end points backwards, against the clock, and the last one forwards: at a quarter
    // turn, (1, 0) gives (0, -1), straight down.
    DrawEnd(painter, mesh, arc.middle + first * arc.radius, {-first.y, first.x}, arc.thickness / 2, arc.from);
    DrawEnd(painter, mesh, arc.middle + last * arc.radius, {last.y, -last.x}, arc.thickness / 2, arc.to);
}

} // namespace

void Progress::Draw(Painter& painter) const {
    const Area area = rect().area();
    const float fraction = glm::clamp(value, 0.0f, 1.0f);
    if (ring <= 0) return DrawBar(painter, area, fraction, fill, track, glow);
    // Measured to the middle of the band, so that its outer edge touches the shorter side: 392
    // units and a ring of 22 give 185.
    const float radius = (std::min(area.size().x, area.size().y) - ring) / 2;
    DrawArc(painter, {area.middle(), radius, ring, 1, track, track});
    if (fraction > 0) DrawArc(painter, {area.middle(), radius, ring, fraction, fill.top, fill.bottom});
}

void Slider::Set(float next) {
    // Steps count from `low`, not from 0: with `low` -200 and step 5, 13 becomes 15.
    if (step > 0) next = low + std::round((next - low) / step) * step;
    // Comes after the rounding, which can overshoot: from 0 to 10 in steps of 4, 10 rounds to 12
    // and returns to 10. The inner `max` keeps the limits in order if `high` is below `low`.
    next = glm::clamp(next, low, std::max(low, high));
    if (next == value) return;
    value = next;
    onChanged(value);
}

bool Slider::Takes(Pointer::Kind kind) const {
    // `Take` ignores some of these kinds, but claiming them keeps them from going to a parent,
    // such as a list that would start scrolling.
    return usable && (kind == Pointer::Press || kind == Pointer::DragBegin || kind == Pointer::Drag ||
                      kind == Pointer::DragEnd || kind == Pointer::Click);
}

void Slider::Take(const Pointer& pointer) {
    if (pointer.kind != Pointer::Press && pointer.kind != Pointer::Drag) return;
    // From canvas units into the slider's own, so that it also works when turned or scaled.
    const vec2 at(inverse(rect().ToCanvas()) * vec4(pointer.position, 0, 1));
    const Area area = rect().area();
    // The knob's middle stays half a knob away from both ends. In a slider 452 wide it travels 400
    // units, and a touch 126 from the left gives a quarter of the range.
    const float travel = area.size().x - knobSize;
    if (travel > 0) Set(low + (at.x - area.low.x - knobSize / 2) / travel * (high - low));
}

void Slider::Draw(Painter& painter) const {
    const Area area = rect().area();
    const vec2 place(area.low.x + knobSize / 2 + (area.size().x - knobSize) * fraction(), area.middle().y);
    DrawBar(painter, {{area.low.x, place.y - trackHeight / 2}, {area.high.x, place.y + trackHeight / 2}},
            (place.x - area.low.x) / area.size().x, "progress", Style::Colour("off"), {});
    PanelKind look;
    look.radius = knobSize / 2;
    look.fill = Style::Colour("white");
    look.glow.down = 4;
    look.glow.blur = 16;
    look.glow.colour = Style::Colour("#07071A99");
    DrawPanel(painter, {place - knobSize / 2, place + knobSize / 2}, look);
}
