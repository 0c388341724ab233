/*
 * Turns boxes, images and free shapes in flat coordinates into corners on the draw list. At
 * applies place, alpha and grey to each corner. Box chooses radius and softness, then has Grid
 * draw the fill and the edge line on top; Image and Shape share a second material.
 */
#include "engine/render/Painter.h"

#include <algorithm>

static Material Flat(std::string_view shader) {
    Material material(shader);
    material.blend = Material::Over;
    material.isTwoSided = true;
    return material;
}

static const Material& Boxes() {
    static const Material boxes = Flat("box");
    return boxes;
}

static const Material& Images() {
    static const Material images = Flat("picture");
    return images;
}

Corner Painter::At(vec2 point, vec4 uv, vec4 colour) const {
    const vec3 at(place * vec4(point, 0, 1));
    // Colours leave here multiplied by their alpha. Pure red with alpha 0.5, in a painter with
    // grey 1 and alpha 1, becomes 0.1495 in each channel and 0.5 in the fourth.
    const float strength = colour.w * alpha;
    const float light = dot(vec3(colour), vec3(0.299f, 0.587f, 0.114f));
    colour = vec4(mix(vec3(colour), vec3(light), grey), colour.w);
    return {at, uv, vec4(vec3(colour) * strength, strength)};
}

// Draws a box as 3 × 3 parts. The shader rounds the corners, so a few triangles are enough.
void Painter::Grid(vec2 low, vec2 high, float radius, float reach, float line, const BoxStyle& style, bool isFilled) {
    const float xs[] = {low.x - reach, low.x + radius, high.x - radius, high.x + reach};
    const float ys[] = {low.y - reach, low.y + radius, high.y - radius, high.y + reach};
    // uv is 0 at the inner columns and rows, 1 on the box's outline and more beyond it; sharp is
    // the inverse of the soft edge's width in uv. Radius 10 and reach 0.5 give outer 1.05 and
    // sharp 10.
    const float sharp = radius / (2 * reach), outer = 1 + reach / radius, uvs[] = {outer, 0, 0, outer};
    std::array<Corner, 16> corners;
    for (size_t y = 0; y < 4; ++y)
        for (size_t x = 0; x < 4; ++x) {
            float fraction =
                style.isHorizontal ? (high.x - xs[x]) / (high.x - low.x) : (ys[y] - low.y) / (high.y - low.y);
            vec4 colour = isFilled ? glm::mix(vec4(style.bottom), vec4(style.top), glm::clamp(fraction, 0.0f, 1.0f))
                                   : vec4(style.edgeColour);
            corners[y * 4 + x] = At({xs[x], ys[y]}, {uvs[x], uvs[y], line, sharp}, colour);
            // The colour is already multiplied by alpha, so clearing alpha keeps its light but
            // hides nothing behind it.
            if (style.adds) corners[y * 4 + x].colour.w = 0;
        }
    std::array<uint32_t, 9 * 6> triangles;
    size_t count = 0;
    for (uint32_t y = 0; y < 3; ++y)
        for (uint32_t x = 0; x < 3; ++x) {
            // Leaves out middle parts that have no size because the radius fills half the side,
            // and the centre of an edge line.
            if ((x == 1 && xs[2] <= xs[1]) || (y == 1 && ys[2] <= ys[1]) || (!isFilled && x == 1 && y == 1)) continue;
            uint32_t from = y * 4 + x;
            for (uint32_t number : {from, from + 1, from + 5, from, from + 5, from + 4}) triangles[count++] = number;
        }
    list.Add(Boxes(), nullptr, corners, std::span(triangles).first(count));
}

void Painter::Box(vec2 low, vec2 high, const BoxStyle& style) {
    const vec2 size = high - low;
    if (size.x <= 0 || size.y <= 0) return;
    const float pixel = 1 / (pixelsPerUnit * length(vec3(place[0]))), maxRadius = std::min(size.x, size.y) / 2;
    // At least half a pixel, which softens hard edges and keeps Grid from dividing by zero.
    const float reach = std::max(style.blur, pixel / 2);
    // soft edges and lines have to fit inside the corner radius
    const float radius = std::min(std::max({style.radius, reach, style.edge > 0 ? style.edge + pixel : 0}), maxRadius);
    Grid(low, high, radius, reach, 0, style, true);
    // Passes the middle of the line in uv: edge 2 with radius 10 covers 0.8 to 1, so 0.9.
    if (style.edge > 0 && style.edgeColour.a > 0)
        Grid(low, high, radius, reach, 1 - style.edge / (2 * radius), style, false);
}

void Painter::Image(vec2 low, vec2 high, const Texture& texture, const TexturePart& part, Colour colour) {
    // The part's y is swapped, so its low.y ends up at high.y. Grey travels along in uv, because
    // At changes only the tint, not the texture.
    const std::array<Corner, 4> corners{At(low, {part.low.x, part.high.y, grey, 0}, colour),
                                        At({high.x, low.y}, {part.high.x, part.high.y, grey, 0}, colour),
                                        At(high, {part.high.x, part.low.y, grey, 0}, colour),
                                        At({low.x, high.y}, {part.low.x, part.low.y, grey, 0}, colour)};
    list.AddQuads(Images(), &texture, corners);
}

void Painter::Shape(const Texture& texture, std::span<const Corner> corners, std::span<const uint32_t> triangles) {
    static std::vector<Corner> ready;
    ready.clear();
    for (auto& corner : corners) ready.push_back(At(corner.place, {corner.uv.x, corner.uv.y, grey, 0}, corner.colour));
    list.Add(Images(), &texture, ready, triangles);
}
