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

constexpr int firstSheet = 1024, largestSheet = 4096;
constexpr uint64_t soon = 60;     ///< frames
constexpr int gap = 1, steps = 4; ///< letters are drawn at quarters of a pixel

struct Glyph {
    TexturePart part;
    ivec2 size{0};
    ivec2 corner{0}; ///< upper left corner, measured from the pen: right and up
};

/// The texture, filled row by row. When it is full, a new one starts empty, because most letters were only seen for a
/// moment. If that one is soon full as well, the next one is larger.
class Sheet {
public:
    explicit Sheet(int sideways) : side(sideways), picture(std::make_unique<Texture>(ivec2(side))) {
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
        if (size.x <= 0 || size.y <= 0 || std::max(size.x, size.y) > largestSheet / 2) return {};
        if (next.x + size.x + gap > side) next = {gap, next.y + high + gap}, high = 0;
        if (next.y + size.y + gap > side || size.x + 2 * gap > side) {
            full = true;
            return {};
        }
        pixels.assign(size_t(size.x) * size_t(size.y) * 4, 255);
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x) pixels[size_t(y * size.x + x) * 4 + 3] = values[y * pitch + x];
        picture->Write(next, size, pixels);
        const vec2 low = vec2(next) / float(side), high2 = vec2(next + size) / float(side);
        next.x += size.x + gap;
        high = std::max(high, size.y);
        return {.part = {low, high2}, .size = size, .corner = {0, 0}};
    }

    const int side;
    const uint64_t begun = Time::frame;
    bool full = false;

private:
    std::unique_ptr<Texture> picture;
    std::pmr::monotonic_buffer_resource memory{
        256 * 1024}; ///< allocated in large blocks, because new sizes also appear while a song plays
    std::pmr::unordered_map<uint64_t, Glyph> known{4096, &memory};
    std::vector<uint8_t> pixels;
    ivec2 next{gap, gap};
    int high = 0;
};

std::unique_ptr<Sheet>& TheSheet() {
    static auto& one = *new auto(std::make_unique<Sheet>(firstSheet));
    return one;
}
Sheet& sheet() { return *TheSheet(); }

Glyph MakeLetter(uint16_t faceNumber, uint32_t index, float pixels, int step) {
    FT_Face face = Fonts::Get(faceNumber).outlines;
    FT_Set_Char_Size(face, 0, FT_F26Dot6(std::lround(pixels * 64)), 72, 72);
    if (FT_Load_Glyph(face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
    if (face->glyph->format == FT_GLYPH_FORMAT_OUTLINE)
        FT_Outline_Translate(&face->glyph->outline, step * 64 / steps, 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0) return {};
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    Glyph glyph = sheet().Add({int(bitmap.width), int(bitmap.rows)}, bitmap.buffer, bitmap.pitch);
    glyph.corner = {face->glyph->bitmap_left, face->glyph->bitmap_top};
    return glyph;
}

struct Drawing {
    ivec2 size{0};
    std::vector<uint8_t> alpha;
};

const Drawing& IconNamed(std::string_view name) {
    static auto& known = *new std::map<std::string, Drawing, std::less<>>;
    if (auto found = known.find(name); found != known.end()) return found->second;
    Drawing drawing;
    auto file = Files::Read(Files::Assets(fmt::format("icons/{}.png", name)));
    auto picture =
        file ? Picture::Decode(std::span(reinterpret_cast<const uint8_t*>(file->data()), file->size())) : std::nullopt;
    if (picture) {
        drawing.size = picture->size;
        for (size_t i = 3; i < picture->pixels.size(); i += 4) drawing.alpha.push_back(picture->pixels[i]);
    } else {
        Log::Warning("There is no icon \"{}\"", name);
    }
    return known.emplace(name, std::move(drawing)).first->second;
}

/// Shrinks an icon by averaging all pixels that a new one covers, so that small icons stay clear.
Glyph MakeIcon(const Drawing& from, int size) {
    static std::vector<float> across;
    static std::vector<uint8_t> result;
    const auto weigh = [](int length, int to, int pixel, auto&& add) {
        const float step = float(length) / float(to), low = float(pixel) * step, high = low + step;
        for (int i = int(low); i < std::min(int(std::ceil(high)), length); ++i)
            add(i, (std::min(high, float(i + 1)) - std::max(low, float(i))) / step);
    };
    across.assign(size_t(size) * size_t(from.size.y), 0);
    result.assign(size_t(size) * size_t(size), 0);
    for (int y = 0; y < from.size.y; ++y)
        for (int x = 0; x < size; ++x)
            weigh(from.size.x, size, x, [&](int i, float share) {
                across[size_t(y * size + x)] += share * float(from.alpha[size_t(y * from.size.x + i)]);
            });
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            float sum = 0;
            weigh(from.size.y, size, y, [&](int i, float share) { sum += share * across[size_t(i * size + x)]; });
            result[size_t(y * size + x)] = uint8_t(std::lround(sum));
        }
    return sheet().Add({size, size}, result.data(), size);
}

/// Returns the scale at which to render something that has grown by this factor. Pulsing texts and icons use a few
/// sizes and are stretched in between, because a new size in every frame would soon fill the texture. Large ones get
/// the fewest sizes: they need the most room, and stretching shows least.
float Steady(float grown, float pixels) {
    const float sizesADoubling = pixels * grown > 100 ? 2 : 8;
    return std::abs(grown - 1) < 0.002f ? grown
                                        : std::exp2(std::round(std::log2(grown) * sizesADoubling) / sizesADoubling);
}

/// True if the axes match the screen's, so that positions can be rounded to whole pixels.
bool IsUpright(const mat4& place) { return std::abs(place[0].y) + std::abs(place[1].x) < 1e-5f; }

} // namespace

bool Glyphs::EmptyIfFull() {
    if (!sheet().full) return false;
    const bool isSmall = Time::frame - sheet().begun < soon;
    TheSheet() = std::make_unique<Sheet>(isSmall ? std::min(sheet().side * 2, largestSheet) : sheet().side);
    return true;
}

void Glyphs::DrawText(Painter& painter, const TextLayout& writing, const TextStyle& style, vec2 corner, float width,
                      float align, Colour colour) {
    const mat4& place = painter.place;
    const float usual = style.size * writing.scale, grown = length(vec3(place[1]));
    const float scale = painter.pixels * Steady(grown, usual * painter.pixels);
    const float size = std::round(usual * scale * 4) / 4;
    if (!(size >= 1 && size <= 700)) return;
    const bool upright = IsUpright(place) && scale == painter.pixels * grown;
    const vec2 zero(place[3]), stretch(place[0].x, place[1].y);
    for (const TextLayout::Line& line : writing.lines) {
        // layouts aren't mirrored for languages read from the right: the text stays in place, only its lines start at
        // the right
        const float inside = line.isRightToLeft && align == 0 ? 1 : align;
        const float left = corner.x + (width - writing.size.x) * align + (writing.size.x - line.width) * inside;
        for (size_t i = line.first; i < line.end; ++i) {
            const TextLayout::Letter& letter = writing.letters[i];
            vec2 pen(left + letter.place.x, corner.y - letter.place.y);
            int step = 0;
            if (upright) { // rounds the pen to quarters of a pixel, and the baseline to whole ones
                const vec2 pixel = (zero + stretch * pen) * painter.pixels;
                const float x = std::floor(pixel.x * steps + 0.5f) / steps;
                step = int((x - std::floor(x)) * steps);
                pen = (vec2(std::floor(x), std::floor(pixel.y + 0.5f)) / painter.pixels - zero) / stretch;
            }
            const uint64_t key =
                uint64_t(letter.face) << 48 | uint64_t(letter.glyph) << 24 | uint64_t(size * 4) << 4 | uint64_t(step);
            const Glyph& glyph = sheet().Get(key, [&] { return MakeLetter(letter.face, letter.glyph, size, step); });
            if (glyph.size.x == 0) continue;
            const vec2 low = pen + vec2(glyph.corner.x, glyph.corner.y - glyph.size.y) / scale;
            Colour shown = colour;
            if (letter.colour >= 0) shown = writing.colours[size_t(letter.colour)].WithAlpha(colour.a);
            painter.Image(low, low + vec2(glyph.size) / scale, sheet().texture(), glyph.part, shown);
        }
    }
}

void Glyphs::DrawIcon(Painter& painter, std::string_view name, vec2 middle, float size, Colour colour) {
    const Drawing& drawing = IconNamed(name);
    const float scale = painter.pixels * Steady(length(vec3(painter.place[1])), size * painter.pixels);
    const int pixels = std::min(int(std::lround(size * scale)), 512);
    if (pixels < 1 || drawing.alpha.empty()) return;
    const uint64_t key = 1ull << 63 | (reinterpret_cast<uint64_t>(&drawing) & 0xffffffffffff) << 12 | uint64_t(pixels);
    const Glyph& glyph = sheet().Get(key, [&] { return MakeIcon(drawing, pixels); });
    vec2 low = middle - size / 2;
    if (IsUpright(painter.place)) {
        const vec2 zero(painter.place[3]), stretch(painter.place[0].x, painter.place[1].y);
        low = (round((zero + stretch * low) * painter.pixels) / painter.pixels - zero) / stretch;
    }
    painter.Image(low, low + vec2(glyph.size) / scale, sheet().texture(), glyph.part, colour);
}
