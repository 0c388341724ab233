#pragma once
#include "engine/base/Maths.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

/// Pixels in memory, four bytes each, from the upper left corner.
///
///     if (auto cover = Picture::Decode(bytes)) song.cover = std::make_shared<Texture>(*cover);
struct Picture {
    ivec2 size{0};
    std::vector<uint8_t> pixels; ///< red, green, blue, alpha

    /// Reads a PNG, JPEG, WebP, GIF or BMP file, and turns photos upright. Returns nullopt for damaged files, other
    /// formats and images with more than 120 million pixels.
    static std::optional<Picture> Decode(std::span<const uint8_t> file);

    /// Returns the picture at half its size. Each pixel is the average of four, so a picture that was drawn at double
    /// size gets smooth edges.
    Picture Half() const;

    /// Returns a blurred picture. Each pixel is the average of its neighbours up to `reach` pixels away. Repeating this
    /// several `times` makes the blur softer.
    Picture Blurred(int reach, int times = 1) const;

    /// Writes a PNG file, and creates its folder if necessary. If that fails, logs it and returns false.
    bool Save(const std::string& path) const;
};
