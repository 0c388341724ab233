#include "engine/render/Picture.h"

#include "engine/base/Log.h"
#include "engine/store/Files.h"

#include <algorithm>
#include <cstdlib>

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
// Some damaged files refer to tables that they don't contain. The decoder would then read whatever is in its memory.
#define STBI_MALLOC(size) std::calloc(1, size)
#define STBI_REALLOC(memory, size) std::realloc(memory, size)
#define STBI_FREE(memory) std::free(memory)
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

namespace {

using Bytes = std::span<const uint8_t>;

constexpr unsigned upright = 1;

/// Reads a number. Bytes after the end count as 0.
unsigned Number(Bytes bytes, size_t at, size_t length, bool lowFirst = false) {
    unsigned number = 0;
    for (size_t i = 0; i < length; ++i) {
        const size_t place = at + (lowFirst ? length - 1 - i : i);
        number = number << 8 | (place < bytes.size() ? bytes[place] : 0u);
    }
    return number;
}

/// Returns the orientation of the camera, 1 to 8, from the photo's metadata.
unsigned OrientationIn(Bytes exif) {
    constexpr unsigned orientation = 0x112;
    if (Number(exif, 0, 4) != 0x45786966) return upright; // "Exif"
    const Bytes table = exif.subspan(std::min<size_t>(6, exif.size()));
    const bool lowFirst = Number(table, 0, 1) == 'I';
    const size_t first = Number(table, 4, 4, lowFirst), count = Number(table, first, 2, lowFirst);
    for (size_t at = first + 2; at < first + 2 + 12 * count; at += 12)
        if (Number(table, at, 2, lowFirst) == orientation) return Number(table, at + 8, 2, lowFirst);
    return upright;
}

/// Returns false if a Huffman table has more than 256 codes. The decoder doesn't check this.
bool AreCodesValid(Bytes file, size_t from, size_t to) {
    for (size_t at = from; at < to;) {
        unsigned codes = 0;
        for (size_t i = 1; i <= 16; ++i) codes += Number(file, at + i, 1);
        if (codes > 256) return false;
        at += 17 + codes;
    }
    return true;
}

/// Returns the orientation stored in a JPEG file, `upright` for other files, or nullopt if the file isn't safe to
/// decode.
std::optional<unsigned> OrientationOf(Bytes file) {
    constexpr unsigned codes = 0xC4, firstWithoutLength = 0xD0, end = 0xD9, exif = 0xE1;
    unsigned orientation = upright;
    if (Number(file, 0, 2) != 0xFFD8) return orientation;
    for (size_t at = 2; at + 4 <= file.size();) {
        const unsigned kind = file[at + 1];
        const bool isMark = file[at] == 0xFF && kind != 0 && kind != 0xFF;
        if (isMark && kind == end) break;
        if (!isMark || (kind >= firstWithoutLength && kind < end)) {
            ++at;
            continue;
        }
        const size_t from = at + 4, to = at + 2 + std::max(Number(file, at + 2, 2), 2u);
        if (kind == codes && !AreCodesValid(file, from, to)) return {};
        if (kind == exif && orientation == upright)
            orientation = OrientationIn(file.subspan(from, std::min(to, file.size()) - from));
        at = to;
    }
    return orientation;
}

Picture Rotated(Picture photo, unsigned orientation) {
    if (orientation <= upright || orientation > 8) return photo;
    const bool isTurned = orientation >= 5;
    const bool fromRight = orientation == 2 || orientation == 3 || orientation == 7 || orientation == 8;
    const bool fromBelow = orientation == 3 || orientation == 4 || orientation == 6 || orientation == 7;
    const ivec2 size = photo.size;
    Picture result{isTurned ? ivec2(size.y, size.x) : size, std::vector<uint8_t>(photo.pixels.size())};
    auto* to = result.pixels.data();
    for (int y = 0; y < result.size.y; ++y)
        for (int x = 0; x < result.size.x; ++x, to += 4) {
            const int across = isTurned ? y : x, down = isTurned ? x : y;
            const auto column = size_t(fromRight ? size.x - 1 - across : across);
            const auto row = size_t(fromBelow ? size.y - 1 - down : down);
            std::copy_n(&photo.pixels[(row * size_t(size.x) + column) * 4], 4, to);
        }
    return result;
}

} // namespace

std::optional<Picture> Picture::Decode(std::span<const uint8_t> file) {
    const auto orientation = OrientationOf(file);
    if (!orientation) return {};
    Picture picture;
    int channels = 0;
    auto* pixels = stbi_load_from_memory(file.data(), int(file.size()), &picture.size.x, &picture.size.y, &channels, 4);
    if (!pixels) return {};
    picture.pixels.assign(pixels, pixels + size_t(picture.size.x) * picture.size.y * 4);
    stbi_image_free(pixels);
    return Rotated(std::move(picture), *orientation);
}

Picture Picture::Half() const {
    Picture half{size / 2, {}};
    half.pixels.resize(size_t(half.size.x) * half.size.y * 4);
    auto* to = half.pixels.data();
    for (int y = 0; y < half.size.y; ++y)
        for (int x = 0; x < half.size.x; ++x) {
            auto* upper = &pixels[(size_t(2 * y) * size.x + 2 * x) * 4];
            auto* lower = upper + size_t(size.x) * 4;
            for (int i = 0; i < 4; ++i) *to++ = uint8_t((upper[i] + upper[i + 4] + lower[i] + lower[i + 4] + 2) / 4);
        }
    return half;
}

Picture Picture::Blurred(int reach, int times) const {
    Picture blurred = *this, before;
    // blurs all rows or all columns; `step` is the distance between the pixels of a line, `next` between two lines
    const auto blur = [&](int step, int length, int next, int count) {
        before.pixels = blurred.pixels;
        for (int line = 0; line < count; ++line)
            for (int i = 0; i < length; ++i) {
                const int from = std::max(i - reach, 0), to = std::min(i + reach, length - 1), many = to - from + 1;
                for (int colour = 0; colour < 4; ++colour) {
                    int sum = 0;
                    for (int k = from; k <= to; ++k)
                        sum += before.pixels[size_t((line * next + k * step) * 4 + colour)];
                    blurred.pixels[size_t((line * next + i * step) * 4 + colour)] = uint8_t((sum + many / 2) / many);
                }
            }
    };
    for (int i = 0; i < times && reach > 0; ++i) {
        blur(1, size.x, size.x, size.y);
        blur(size.x, size.y, 1, size.x);
    }
    return blurred;
}

bool Picture::Save(const std::string& path) const {
    std::string file;
    const auto append = [](void* to, void* bytes, int count) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(bytes), size_t(count));
    };
    if (size.x > 0 && size.y > 0 &&
        stbi_write_png_to_func(append, &file, size.x, size.y, 4, pixels.data(), size.x * 4) && Files::Write(path, file))
        return true;
    Log::Error("{}: can't save the image", path);
    return false;
}
