#pragma once
#include "engine/render/Picture.h"

#include <array>
#include <memory>
#include <string_view>

struct Node;

/// An image that can be drawn.
///
///     Texture bars({64, 1}, Texture::Hard);
///     bars.Write(spectrum);               // can change every frame
///
/// It is copied to the graphics card when it is first drawn, so it can be created without one.
class Texture {
public:
    enum Filter { Smooth, Hard };

    /// Returns an image from the assets, such as "icons/home". Each one is loaded once. A missing one is logged and
    /// replaced by a plain white one.
    static std::shared_ptr<const Texture> Named(std::string_view name);

    explicit Texture(const Picture& picture, Filter filter = Smooth);
    explicit Texture(ivec2 size, Filter filter = Smooth); ///< transparent at first
    virtual ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    const ivec2 size;
    std::string name{};   ///< name of the asset; empty for other images
    bool repeats = false; ///< the image repeats beyond its edges; set this before it is first drawn

    /// Replaces all pixels, or a part with its upper left corner at `corner`. Expects colours that aren't
    /// premultiplied.
    void Write(std::span<const uint8_t> pixels) { Write({0, 0}, size, pixels); }
    void Write(ivec2 corner, ivec2 part, std::span<const uint8_t> pixels);

    /// For drawing: returns its OpenGL name.
    virtual uint32_t Handle() const;

    /// Returns a single white pixel, for materials without a texture.
    static const Texture& White();

private:
    Filter filter;
    mutable std::vector<uint8_t> pending;      ///< pixels that aren't on the graphics card yet
    mutable std::array<uint32_t, 3> handles{}; ///< used in turn, so that a change needn't wait for earlier frames
    mutable size_t current = 0;                ///< index in `handles`
};

/// Reads the name of an image in the assets, and sets `to` to its texture.
bool ReadValue(const Node& from, std::shared_ptr<const Texture>& to);
