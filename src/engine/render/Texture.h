#pragma once
#include "engine/render/Picture.h"

#include <array>
#include <memory>
#include <string_view>

struct Node;

/// A picture that can be drawn.
///
///     Texture bars({64, 1}, Texture::Hard);
///     bars.Write(spectrum);               // as often as every frame
///
/// It reaches the graphics card when it is first drawn, so it can be made without one.
class Texture {
public:
    enum Filter { Smooth, Hard };

    /// The asset of that name, such as "icons/home". Each is loaded once; for a missing one the log has a line and a
    /// plain white picture comes instead.
    static std::shared_ptr<const Texture> Named(std::string_view name);
    /// Lets go of those that nobody uses.
    static void Trim();

    explicit Texture(const Picture& picture, Filter filter = Smooth);
    explicit Texture(ivec2 size, Filter filter = Smooth); ///< clear, to be written
    virtual ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    const ivec2 size;
    std::string name{}; ///< of an asset
    bool repeats = false;

    /// New pixels for the whole picture, or for a part of it counted from the upper left. Colours without alpha
    /// multiplied in, as in files.
    void Write(std::span<const uint8_t> pixels) { Write({0, 0}, size, pixels); }
    void Write(ivec2 corner, ivec2 part, std::span<const uint8_t> pixels);

    /// For drawing: the graphics card's number of it.
    virtual uint32_t Handle() const;

    /// One white pixel: what is drawn where no picture is set.
    static const Texture& White();

private:
    Filter filter;
    mutable std::vector<uint8_t> waiting; ///< all pixels, until it is first drawn
    mutable std::array<uint32_t, 3> handles{};
    mutable size_t current = 0;
};

/// In files: its name.
bool ReadValue(const Node& from, std::shared_ptr<const Texture>& to);
