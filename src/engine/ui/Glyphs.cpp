#include "engine/ui/Glyphs.h"

#include "engine/base/Log.h"
#include "engine/store/Files.h"
#include "engine/time/Time.h"
#include "engine/ui/Fonts.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <ft2build.h>
#include <map>
#include <memory_resource>
#include <unordered_map>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace {

constexpr int firstAtlasSize = 1024, maxAtlasSize = 4096;
constexpr uint64_t minFramesUntilFull = 60; ///< a texture that fills up sooner is replaced by a larger one
constexpr int gap = 1, stepsPerPixel = 4;   ///< letters can start at any quarter of a pixel

struct Glyph {
    TexturePart part;
    ivec2 size{0};
    ivec2 corner{0}; ///< from the pen to the upper left corner; y points up
};

/// The texture with all letters and icons, filled row by row. When it is full, an empty one replaces it, because most
/// of its letters are no longer shown. If that one is soon full as well, the next one is larger.
class Atlas {
public:
    explicit Atlas(int size) : side(size), picture(std::make_unique<Texture>(ivec2(side))) {
        pixels.reserve(256 * 1024);
    }

    const Texture& texture() const { return *picture; }

    template <class Make>
    const Glyph& Get(uint64_t key, Make&& make) {
        auto [place, isNew] = known.try_emplace(key);
        if (isNew) place->second = make();
        return place->second;
    }

    /// Adds a white image with these alpha values.
    Glyph Add(ivec2 size, const uint8_t* values, int pitch) {
        if (size.x <= 0 || size.y <= 0 || std::max(size.x, size.y) > maxAtlasSize / 2) return {};
        if (next.x + size.x + gap > side) {
            next = {gap, next.y + rowHeight + gap};
            rowHeight = 0;
        }
        if (next.y + size.y + gap > side || size.x + 2 * gap > side) {
            isFull = true;
            return {};
        }
        pixels.assign(size_t(size.x) * size_t(size.y) * 4, 255);
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x) pixels[size_t(y * size.x + x) * 4 + 3] = values[y * pitch + x];
        picture->Write(next, size, pixels);
        const vec2 low = vec2(next) / float(side), high = vec2(next + size) / float(side);
        next.x += size.x + gap;
        rowHeight = std::max(rowHeight, size.y);
        return {.part = {low, high}, .size = size, .corner = {0, 0}};
    }

    const int side;
    const uint64_t firstFrame = Time::frame;
    bool isFull = false;

private:
    std::unique_ptr<Texture> picture;
    /// Allocates large blocks, so that new letters rarely need more memory while a song plays.
    std::pmr::monotonic_buffer_resource memory{256 * 1024};
    std::pmr::unordered_map<uint64_t, Glyph> known{4096, &memory};
    std::vector<uint8_t> pixels;
    ivec2 next{gap, gap};
    int rowHeight = 0;
};

std::unique_ptr<Atlas>& TheAtlas() {
    static auto& one = *new auto(std::make_unique<Atlas>(firstAtlasSize));
    return one;
}
Atlas& atlas() { return *TheAtlas(); }

Glyph MakeLetter(uint16_t faceNumber, uint32_t index, float pixels, int step) {
    FT_Face face = Fonts::Get(faceNumber).outlines;
    FT_Set_Char_Size(face, 0, FT_F26Dot6(std::lround(pixels * 64)), 72, 72);
    if (FT_Load_Glyph(face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
    if (face->glyph->format == FT_GLYPH_FORMAT_OUTLINE)
        FT_Outline_Translate(&face->glyph->outline, step * 64 / stepsPerPixel, 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0) return {};
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    Glyph glyph = atlas().Add({int(bitmap.width), int(bitmap.rows)}, bitmap.buffer, bitmap.pitch);
    glyph.corner = {face->glyph->bitmap_left, face->glyph->bitmap_top};
    return glyph;
}

struct IconImage {
    ivec2 size{0};
    std::vector<uint8_t> alpha;
};

const IconImage& FindIcon(std::string_view name) {
    static auto& known = *new std::map<std::string, IconImage, std::less<>>;
    if (auto found = known.find(name); found != known.end()) return found->second;
    IconImage drawing;
    auto file = Files::Read(Files::Assets(fmt::format("icons/{}.png", name)));
    auto picture =
        file ? Picture::Decode(std::span(reinterpret_cast<const uint8_t*>(file->data()), file->size())) : std::nullopt;
    if (picture) {
        drawing.size = picture->size;
        for (size_t i = 3; i < picture->pixels.size(); i += 4) drawing.alpha.push_back(picture->pixels[i]);
    } else {
        Log::Warning("{}: the icon is missing", name);
    }
    return known.emplace(name, std::move(drawing)).first->second;
}

/// Shrinks an icon. Each new pixel is the average of all pixels that it replaces, so that small icons stay clear.
Glyph MakeIcon(const IconImage& from, int size) {
    static std::vector<float> across;
    static std::vector<uint8_t> result;
    const auto addPixels = [](int length, int to, int pixel, auto&& add) {
        const float step = float(length) / float(to), low = float(pixel) * step, high = low + step;
        for (int i = int(low); i < std::min(int(std::ceil(high)), length); ++i)
            add(i, (std::min(high, float(i + 1)) - std::max(low, float(i))) / step);
    };
    across.assign(size_t(size) * size_t(from.size.y), 0);
    result.assign(size_t(size) * size_t(size), 0);
    for (int y = 0; y < from.size.y; ++y)
        for (int x = 0; x < size; ++x)
            addPixels(from.size.x, size, x, [&](int i, float fraction) {
                across[size_t(y * size + x)] += fraction * float(from.alpha[size_t(y * from.size.x + i)]);
            });
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            float sum = 0;
            addPixels(from.size.y, size, y,
                      [&](int i, float fraction) { sum += fraction * across[size_t(i * size + x)]; });
            result[size_t(y * size + x)] = uint8_t(std::lround(sum));
        }
    return atlas().Add({size, size}, result.data(), size);
}

/// Rounds a scale to one of a few steps. Otherwise, a pulsing text would fill the texture with a new size in every
/// frame. Large letters and icons get fewer steps, because they need more room and stretching is less visible.
float SteadyScale(float scaledBy, float pixels) {
    const float sizesPerDoubling = pixels * scaledBy > 100 ? 2 : 8;
    return std::abs(scaledBy - 1) < 0.002f
               ? scaledBy
               : std::exp2(std::round(std::log2(scaledBy) * sizesPerDoubling) / sizesPerDoubling);
}

/// True if the axes match the screen's, so that positions can be rounded to whole pixels.
bool IsAligned(const mat4& place) { return std::abs(place[0].y) + std::abs(place[1].x) < 1e-5f; }

} // namespace

bool Glyphs::EmptyIfFull() {
    if (!atlas().isFull) return false;
    const bool isSmall = Time::frame - atlas().firstFrame < minFramesUntilFull;
    TheAtlas() = std::make_unique<Atlas>(isSmall ? std::min(atlas().side * 2, maxAtlasSize) : atlas().side);
    return true;
}

void Glyphs::DrawText(Painter& painter, const TextLayout& layout, const TextStyle& style, vec2 corner, float width,
                      float align, Colour colour) {
    const mat4& place = painter.place;
    const float unscaled = style.size * layout.scale, scaledBy = length(vec3(place[1]));
    const float scale = painter.pixelsPerUnit * SteadyScale(scaledBy, unscaled * painter.pixelsPerUnit);
    const float size = std::round(unscaled * scale * 4) / 4;
    if (!(size >= 1 && size <= 700)) return;
    const bool isAligned = IsAligned(place) && scale == painter.pixelsPerUnit * scaledBy;
    const vec2 zero(place[3]), stretch(place[0].x, place[1].y);
    for (const TextLayout::Line& line : layout.lines) {
        // layouts aren't mirrored for right-to-left languages: the text stays in place, but its lines start at the
        // right
        const float inside = line.isRightToLeft && align == 0 ? 1 : align;
        const float left = corner.x + (width - layout.size.x) * align + (layout.size.x - line.width) * inside;
        for (size_t i = line.first; i < line.end; ++i) {
            const TextLayout::Letter& letter = layout.letters[i];
            vec2 pen(left + letter.place.x, corner.y - letter.place.y);
            int step = 0;
            if (isAligned) { // rounds the pen to quarters of a pixel, and the baseline to whole ones
                const vec2 pixel = (zero + stretch * pen) * painter.pixelsPerUnit;
                const float x = std::floor(pixel.x * stepsPerPixel + 0.5f) / stepsPerPixel;
                step = int((x - std::floor(x)) * stepsPerPixel);
                pen = (vec2(std::floor(x), std::floor(pixel.y + 0.5f)) / painter.pixelsPerUnit - zero) / stretch;
            }
            const uint64_t key =
                uint64_t(letter.face) << 48 | uint64_t(letter.glyph) << 24 | uint64_t(size * 4) << 4 | uint64_t(step);
            const Glyph& glyph = atlas().Get(key, [&] { return MakeLetter(letter.face, letter.glyph, size, step); });
            if (glyph.size.x == 0) continue;
            const vec2 low = pen + vec2(glyph.corner.x, glyph.corner.y - glyph.size.y) / scale;
            Colour shown = colour;
            if (letter.colour >= 0) shown = layout.colours[size_t(letter.colour)].WithAlpha(colour.a);
            painter.Image(low, low + vec2(glyph.size) / scale, atlas().texture(), glyph.part, shown);
        }
    }
}

void Glyphs::DrawIcon(Painter& painter, std::string_view name, vec2 middle, float size, Colour colour) {
    const IconImage& drawing = FindIcon(name);
    const float scale =
        painter.pixelsPerUnit * SteadyScale(length(vec3(painter.place[1])), size * painter.pixelsPerUnit);
    const int pixels = std::min(int(std::lround(size * scale)), 512);
    if (pixels < 1 || drawing.alpha.empty()) return;
    const uint64_t key = 1ull << 63 | (reinterpret_cast<uint64_t>(&drawing) & 0xffffffffffff) << 12 | uint64_t(pixels);
    const Glyph& glyph = atlas().Get(key, [&] { return MakeIcon(drawing, pixels); });
    vec2 low = middle - size / 2;
    if (IsAligned(painter.place)) {
        const vec2 zero(painter.place[3]), stretch(painter.place[0].x, painter.place[1].y);
        low = (round((zero + stretch * low) * painter.pixelsPerUnit) / painter.pixelsPerUnit - zero) / stretch;
    }
    painter.Image(low, low + vec2(glyph.size) / scale, atlas().texture(), glyph.part, colour);
}
