/*
 * Draws a sprite or an icon into the object's rectangle. `Draw` hands icons straight to `Glyphs`.
 * For a sprite, it picks an outline (a slice, a rounded box or a plain rectangle) and the part of
 * the texture to show, and `DrawInside` turns both into triangles. The outline's points must run
 * counterclockwise, with the whole shape visible from the first one, because `DrawInside` derives
 * the outward direction and its triangles from that.
 */
#include "engine/ui/Image.h"

#include "engine/object/Register.h"
#include "engine/ui/Glyphs.h"

REGISTER(Image)

namespace {

void AddRoundedBox(const Area& area, float radius, std::vector<vec2>& outline) {
    constexpr int parts = 8;
    for (int corner = 0; corner < 4; ++corner) {
        const vec2 side(corner == 0 || corner == 3 ? 1 : -1, corner < 2 ? 1 : -1);
        // `radius` must not exceed half the shorter side, or the centres of the arcs would cross
        // over; `Draw` limits it. The arcs run counterclockwise from the upper right corner, with
        // 9 points each.
        const vec2 middle = area.middle() + side * (area.size() / 2.0f - radius);
        for (int i = 0; i <= parts; ++i) {
            const float angle = float(M_PI_2) * (float(corner) + float(i) / parts);
            outline.push_back(middle + radius * vec2(std::cos(angle), std::sin(angle)));
        }
    }
}

/// Adds the outline of a slice, clockwise from the top, like the part that a clock's hand has passed.
void AddSlice(const Area& area, float fraction, std::vector<vec2>& outline) {
    const vec2 half = area.size() / 2.0f;
    outline.push_back(area.middle());
    const int parts = std::max(int(std::ceil(fraction * 64)), 1);
    // Angles grow clockwise from the top, so counting down makes the points run counterclockwise.
    // For a quarter, 17 points go from 90 degrees back to 0.
    for (int i = parts; i >= 0; --i) {
        const float angle = float(2 * M_PI) * fraction * float(i) / float(parts);
        const vec2 direction(std::sin(angle), std::cos(angle));
        // Stretches the direction until it meets the nearer edge of the rectangle. The lower limit
        // avoids a division by zero when it is parallel to an edge.
        outline.push_back(area.middle() + direction * std::min(half.x / std::max(std::abs(direction.x), 1e-6f),
                                                               half.y / std::max(std::abs(direction.y), 1e-6f)));
    }
}

/// Returns the part of an area that is visible if only `fraction` of it is shown, starting at one side.
Area VisiblePart(Area area, float fraction, Image::From from) {
    const vec2 hidden = area.size() * (1 - fraction);
    if (from == Image::Left) area.high.x -= hidden.x;
    if (from == Image::Right) area.low.x += hidden.x;
    if (from == Image::Bottom) area.high.y -= hidden.y;
    if (from == Image::Top) area.low.y += hidden.y;
    return area;
}

/// Returns the part of an image that fills the room without being stretched.
TexturePart PartThatFills(vec2 picture, vec2 room, vec2 focus) {
    // The larger ratio is the scale that covers the room. A 200 x 100 picture in a 100 x 100 room
    // gives 0.5 and 1, so half its width is seen: from 0.25 to 0.75 if the focus is in the middle.
    const vec2 fraction = room / picture, seen = fraction / std::max(fraction.x, fraction.y);
    const vec2 low = (1.0f - seen) * focus;
    return {low, low + seen};
}

/// Draws the part of an image that is inside an outline. Outlines with more than four corners get soft edges, one pixel
/// wide.
void DrawInside(Painter& painter, std::span<const vec2> outline, const Area& area, const Texture& picture,
                const TexturePart& part, Colour colour) {
    static std::vector<Corner> corners;
    static std::vector<uint32_t> triangles;
    corners.clear();
    triangles.clear();
    const auto add = [&](vec2 place, float alpha) {
        // Measured against the full area, not the outline, so that a partly filled image is cut
        // off rather than squeezed.
        const vec2 fraction = (place - area.low) / area.size();
        const vec2 uv = mix(part.low, part.high, vec2(fraction.x, 1 - fraction.y));
        corners.push_back({vec3(place, 0), vec4(uv, 0, 0), vec4(colour.WithAlpha(colour.a * alpha))});
    };
    const bool isSoft = outline.size() > 4;
    const float reach = isSoft ? 0.5f / painter.pixelsPerUnit : 0;
    const auto count = uint32_t(outline.size());
    for (uint32_t i = 0; i < count; ++i) {
        const vec2 along = outline[(i + 1) % count] - outline[(i + count - 1) % count];
        const float far = length(along);
        const vec2 out = far > 0 ? vec2(along.y, -along.x) / far * reach : vec2(0);
        add(outline[i] - out, 1);
        if (isSoft) add(outline[i] + out, 0);
    }
    const uint32_t step = isSoft ? 2 : 1;
    // Soft outlines have two corners per point, an inner one and a transparent outer one, hence
    // the step of 2.
    for (uint32_t i = 2; i < count; ++i)
        for (uint32_t number : {0u, i - 1, i}) triangles.push_back(number * step);
    for (uint32_t i = 0; isSoft && i < count; ++i) {
        const uint32_t a = i * 2, b = (i + 1) % count * 2;
        for (uint32_t number : {a, a + 1, b + 1, a, b + 1, b}) triangles.push_back(number);
    }
    painter.Shape(picture, corners, triangles);
}

} // namespace

vec2 Image::ContentSize(float width) const {
    if (!icon.empty()) return vec2(std::isnan(width) ? 48 : width);
    if (!sprite) return vec2(Rect::unset);
    const vec2 own(sprite->size);
    return std::isnan(width) || own.x <= 0 ? own : vec2(width, own.y * width / own.x);
}

void Image::Draw(Painter& painter) const {
    if (colour.a <= 0) return;
    const Area area = rect().area();
    const vec2 size = area.size();
    if (!icon.empty()) return Glyphs::DrawIcon(painter, icon, area.middle(), std::min(size.x, size.y), colour);
    if (!sprite || size.x <= 0 || size.y <= 0) return;

    const float shown = glm::clamp(fill, 0.0f, 1.0f), round = std::min({radius, size.x / 2, size.y / 2});
    if (shown <= 0) return;
    static std::vector<vec2> outline;
    outline.clear();
    if (fillFrom == Clockwise && shown < 1) {
        AddSlice(area, shown, outline);
    } else if (round > 0 && shown == 1) {
        // Rounding applies only to a fully shown image; partial ones ignore `radius`.
        AddRoundedBox(area, round, outline);
    } else {
        const Area seen = VisiblePart(area, shown, fillFrom);
        outline = {seen.low, {seen.high.x, seen.low.y}, seen.high, {seen.low.x, seen.high.y}};
    }
    const TexturePart part = keepsShape ? PartThatFills(sprite->size, size, focus) : TexturePart();
    DrawInside(painter, outline, area, *sprite, part, colour);
}
