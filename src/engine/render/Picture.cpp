#include "engine/render/Picture.h"

#include "engine/base/Log.h"

#include <filesystem>

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

std::optional<Picture> Picture::Decode(std::span<const uint8_t> file) {
    Picture picture;
    int channels = 0;
    auto* pixels = stbi_load_from_memory(file.data(), int(file.size()), &picture.size.x, &picture.size.y, &channels, 4);
    if (!pixels) return {};
    picture.pixels.assign(pixels, pixels + size_t(picture.size.x) * picture.size.y * 4);
    stbi_image_free(pixels);
    return picture;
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
    // first along the rows, then along the columns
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
    std::error_code error;
    const auto folder = std::filesystem::path(path).parent_path();
    if (!folder.empty()) std::filesystem::create_directories(folder, error);
    if (size.x > 0 && size.y > 0 && stbi_write_png(path.c_str(), size.x, size.y, 4, pixels.data(), size.x * 4))
        return true;
    Log::Error("{}: the picture cannot be saved", path);
    return false;
}
