#pragma once
#include "engine/base/Maths.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

/// Pixels in memory, four bytes each from the upper left on.
///
///     if (auto cover = Picture::Decode(bytes)) song.cover = std::make_shared<Texture>(*cover);
struct Picture {
    ivec2 size{0};
    std::vector<uint8_t> pixels; ///< red, green, blue, alpha

    /// From the bytes of a PNG or JPEG file. Nothing for any other bytes.
    static std::optional<Picture> Decode(std::span<const uint8_t> file);

    /// Half as wide and high, each pixel the mean of four: smooth edges for pictures drawn at double size.
    Picture Half() const;

    /// Each pixel is the mean of those up to `reach` away; several times make it soft.
    Picture Blurred(int reach, int times = 1) const;

    /// Writes a PNG file; false when that failed.
    bool Save(const std::string& path) const;
};
