/*
 * Changes or adds to what a control draws, working through the shared `Painter`. The gradient and
 * the outline rewrite the colours of the corners that `Drawn` returns, so the order of an object's
 * components decides what they affect. `UIGradient::Draw` gives each corner a place between 0 and
 * 1, asks `At` for the gradient's colour there and mixes it in with `Blended`; with no corners to
 * recolour, it draws a shape of its own. `Outline` calls `Draw` of the component right after it,
 * then paints those copies in one colour. `Underline` only adds a box, measured from the object's
 * `Text`.
 */
#include "engine/ui/MeshEffects.h"

#include "engine/object/Register.h"
#include "engine/ui/Text.h"

REGISTER(UIGradient)
REGISTER(Outline)
REGISTER(Underline)

Colour UIGradient::At(vec2 place, float widthByHeight) const {
    // `place` runs from 0 to 1 on both axes, so 0.5 is the middle. Subtracting `offset` moves
    // colours towards the end: with 0.3, the colour for 0.2 appears at 0.5.
    const vec2 fromMiddle = place - 0.5f;
    vec2 direction(std::sin(glm::radians(angle)), std::cos(glm::radians(angle)));
    // Stretches the direction like the rectangle. At 45 degrees and twice as wide as high, (0.71,
    // 0.71) becomes about (0.89, 0.45).
    if (trueAngle) direction = normalize(direction * vec2(widthByHeight, 1));
    switch (shape) {
    case Horizontal: return gradient.At(place.x - offset);
    case Vertical: return gradient.At(place.y - offset);
    // Doubled, so that the middle of an edge, 0.5 away from the centre, gives 1. The corners give
    // about 1.41 here and 2 for `Diamond`.
    case Radial: return gradient.At(2 * length(fromMiddle) - offset);
    case Diamond: return gradient.At(2 * (std::abs(fromMiddle.x) + std::abs(fromMiddle.y)) - offset);
    case Angle: return gradient.At(dot(direction, fromMiddle) + 0.5f - offset);
    case Corners:
        // `corners` runs clockwise from the upper left, so 3 and 2 are the lower left and right.
        // They come first because `place.y` is 0 at the bottom.
        return Colour::Mix(Colour::Mix(corners[3], corners[2], place.x), Colour::Mix(corners[0], corners[1], place.x),
                           place.y);
    }
    return {};
}

static float BlendChannel(float below, float own, UIGradient::Blend how) {
    constexpr float half = 128 / 255.0f;
    // `dark` multiplies and `light` screens, both scaled to give nearly the same result at `half`.
    // `Overlay` chooses between them by the colour below, `HardLight` by the gradient's own.
    const float light = 1 - (1 - own) * (1 - below) / half, dark = own * below / half;
    switch (how) {
    case UIGradient::Override: return own;
    case UIGradient::Add: return below + own;
    case UIGradient::Multiply: return below * own;
    case UIGradient::Screen: return 1 - (1 - own) * (1 - below);
    case UIGradient::Overlay: return below <= half ? dark : light;
    case UIGradient::HardLight: return own <= half ? dark : light;
    case UIGradient::SoftLight:
        return own <= half ? (1 - 2 * own) * below * below + dark
                           : (2 * own - 1) * std::sqrt(below) + (1 - own) * below / half;
    case UIGradient::VividLight:
        // Spreads each half of `own` over the whole range: 0.25 burns with 0.5, and 0.75 dodges
        // with 0.5.
        return own <= half ? BlendChannel(below, 2 * own, UIGradient::ColorBurn)
                           : BlendChannel(below, 2 * own - 1, UIGradient::ColorDodge);
    // The conditions here and in `ColorBurn` avoid dividing by zero; at that limit the colour
    // below stays as it is.
    case UIGradient::ColorDodge: return own < 1 ? below / (1 - own) : below;
    case UIGradient::ColorBurn: return own > 0 ? below - (1 - own) * (1 - below) / own : below;
    case UIGradient::LinearBurn: return own + below - 1;
    }
    return own;
}

Colour UIGradient::Blended(Colour below, Colour own, Blend how) {
    // Clamped because several modes leave the range: `Add` can reach 2, and `LinearBurn` can fall
    // to -1.
    const auto mix = [how](float a, float b) { return glm::clamp(BlendChannel(a, b, how), 0.0f, 1.0f); };
    return {mix(below.r, own.r), mix(below.g, own.g), mix(below.b, own.b), mix(below.a, own.a)};
}

void UIGradient::Draw(Painter& painter) const {
    const std::span<Corner> drawn = painter.Drawn();
    if (drawn.empty()) return DrawAlone(painter);
    // Starts inside out, so that the first corner sets both ends.
    vec2 low(1e9f), high(-1e9f);
    for (const Corner& corner : drawn) {
        low = min(low, vec2(corner.place));
        high = max(high, vec2(corner.place));
    }
    // The minimum avoids dividing by zero when all corners lie on one line.
    const vec2 size = max(high - low, vec2(1e-3f));
    // With `each`, every four corners in a row count as one letter, starting at the lower left and
    // going anticlockwise.
    constexpr vec2 letterCorners[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    for (size_t i = 0; i < drawn.size(); ++i) {
        vec4& colour = drawn[i].colour; // premultiplied by its alpha
        if (colour.w <= 0) continue;
        const Colour own = At(each ? letterCorners[i % 4] : (vec2(drawn[i].place) - low) / size, size.x / size.y);
        // Undoes the premultiplication, so that blending sees the real colour: 0.3 stored with
        // alpha 0.5 is 0.6. Invisible corners were skipped above, because this would divide by
        // zero.
        const Colour below{colour.x / colour.w, colour.y / colour.w, colour.z / colour.w, 1};
        const Colour mixed = Blended(below, own, blend);
        // `Add` keeps the alpha that was drawn. The other modes multiply it by the gradient's, so
        // 0.5 and 0.5 leave 0.25. The new colour is then premultiplied again.
        const float alpha = colour.w * (blend == Add ? 1 : own.a);
        colour = vec4(vec3(vec4(mixed)) * alpha, alpha);
    }
}

void UIGradient::DrawAlone(Painter& painter) const {
    constexpr uint32_t pointCount = 64;
    const Area area = rect().area();
    std::array<Corner, pointCount + 1> fan;
    std::array<uint32_t, pointCount * 3> triangles;
    const auto add = [&](uint32_t i, vec2 place) {
        fan[i] = {vec3(mix(area.low, area.high, place), 0), {}, At(place, area.size().x / area.size().y)};
    };
    // The middle comes after the 64 points of the rim, and every triangle shares it.
    add(pointCount, vec2(0.5f));
    for (uint32_t i = 0; i < pointCount; ++i) {
        const float turn = 2 * glm::pi<float>() * (float(i) + 0.5f) / pointCount;
        vec2 out(std::cos(turn), std::sin(turn));
        // Scales the point on the circle until its coordinates add up to 1, which puts it on the
        // diamond. The next line moves it to the edge of a square instead; `Radial` keeps the
        // circle.
        if (shape == Diamond) out /= std::abs(out.x) + std::abs(out.y);
        if (shape != Diamond && shape != Radial) out /= std::max(std::abs(out.x), std::abs(out.y));
        add(i, 0.5f + out * 0.5f);
        triangles[i * 3] = i;
        // The remainder joins the last point to the first and closes the rim.
        triangles[i * 3 + 1] = (i + 1) % pointCount;
        triangles[i * 3 + 2] = pointCount;
    }
    painter.Shape(Texture::White(), fan, triangles);
}

void Outline::Draw(Painter& painter) const {
    constexpr float diagonal = 0.707f;
    constexpr vec2 directions[] = {{-diagonal, -diagonal},
                                   {-diagonal, diagonal},
                                   {diagonal, -diagonal},
                                   {diagonal, diagonal},
                                   {-1, 0},
                                   {1, 0},
                                   {0, -1},
                                   {0, 1}};
    const auto parts = object().components();
    // If the outline is the last component, this is the end of the list and there is nothing to
    // draw.
    const auto following = std::ranges::find(parts, this) + 1;
    const Control* next = following < parts.end() ? (*following)->AsControl() : nullptr;
    if (!next || !next->isRunning()) return;
    const mat4 unshifted = painter.place;
    for (const vec2& direction : directions) {
        // Starts from the unshifted matrix each time, so that the shifts don't add up. A reach of
        // 2 gives about 1.41 on both axes for a diagonal, which is again 2 units long.
        painter.place = translate(unshifted, vec3(direction * reach, 0));
        next->Draw(painter);
    }
    painter.place = unshifted;
    for (Corner& corner : painter.Drawn()) {
        // With `fades`, a corner at alpha 0.5 halves the outline's alpha. Otherwise visible
        // corners only follow the painter's alpha, and invisible ones stay invisible.
        const float alpha = outline.a * (fades ? corner.colour.w : corner.colour.w > 0 ? painter.alpha : 0);
        corner.colour = vec4(vec3(vec4(outline)) * alpha, alpha);
    }
    painter.Begin(); // so that later effects leave the outline alone
}

void Underline::Draw(Painter& painter) const {
    // The object needs a `Text`: the line takes its width, alignment, size and colour from it.
    const auto text = object().Get<Text>();
    const Area area = rect().area();
    const float width = std::min(text->preferredWidth(), area.size().x);
    // Alignment 0, 1 or 2 puts none, half or all of the free width on the left.
    const float left = area.low.x + (area.size().x - width) * float(text->align) / 2;
    const float top = area.middle().y - text->size / 2 - below;
    painter.Box({left, top - thickness}, {left + width, top}, {.top = text->colour, .bottom = text->colour});
}
