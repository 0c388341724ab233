/*
 * Holds images that reach the graphics card as late as possible. New pixels wait in `pending`,
 * already premultiplied, until Handle uploads them and creates the OpenGL texture if necessary.
 * After that, writing a part changes the card's texture directly, while replacing the whole image
 * fills `pending` again and moves on to the next handle. An empty `pending` therefore means that
 * the current handle is up to date.
 */
#include "engine/render/Texture.h"

#include "engine/base/Log.h"
#include "engine/object/Node.h"
#include "engine/render/Named.h"
#include "engine/store/Files.h"

#include <GLES3/gl3.h>

// Blending and smoothing need premultiplied colours.
static void Premultiply(std::span<const uint8_t> from, uint8_t* to) {
    for (size_t i = 0; i + 3 < from.size(); i += 4) {
        int alpha = from[i + 3];
        // Adding 127 rounds to the nearest value: 201 at alpha 128 is 100.9, and becomes 101
        // instead of 100.
        for (size_t j = 0; j < 3; ++j) to[i + j] = uint8_t((from[i + j] * alpha + 127) / 255);
        to[i + 3] = uint8_t(alpha);
    }
}

Texture::Texture(const Picture& picture, Filter kind) : Texture(picture.size, kind) { Write(picture.pixels); }

// `pending` starts full of zeros, so even an image that is never written gets uploaded, as
// transparent pixels.
Texture::Texture(ivec2 pixels, Filter kind)
    : size(pixels), filter(kind), pending(size_t(pixels.x) * size_t(pixels.y) * 4) {}

// Handles that were never used are 0, which OpenGL ignores here.
Texture::~Texture() { glDeleteTextures(GLsizei(handles.size()), handles.data()); }

void Texture::Write(ivec2 corner, ivec2 part, std::span<const uint8_t> pixels) {
    // A part that is empty, reaches beyond the image or comes with too few pixels is ignored
    // without a message.
    if (part.x <= 0 || part.y <= 0 || corner.x < 0 || corner.y < 0 || corner.x + part.x > size.x ||
        corner.y + part.y > size.y || pixels.size() < size_t(part.x) * part.y * 4)
        return;
    // If the last change hasn't been uploaded yet, it is simply overwritten, so several changes
    // before a draw use up only one handle.
    if (pending.empty() && part == size) {
        // writes to another texture, because the graphics card may still be drawing earlier frames with this one
        current = (current + 1) % handles.size();
        pending.resize(size_t(size.x) * size.y * 4);
    }
    const size_t row = size_t(part.x) * 4;
    // Copies row by row, because the rows of a part aren't adjacent in the whole image. In an
    // image 8 pixels wide, a part at (2, 3) starts at byte (3 * 8 + 2) * 4 = 104.
    if (!pending.empty()) {
        for (int y = 0; y < part.y; ++y)
            Premultiply(pixels.subspan(size_t(y) * row, row), &pending[(size_t(corner.y + y) * size.x + corner.x) * 4]);
        return;
    }
    // This buffer is kept, so that new letters don't need more memory while a song plays.
    static std::vector<uint8_t> premultiplied(256 * 1024);
    premultiplied.resize(row * part.y);
    Premultiply(pixels.first(premultiplied.size()), premultiplied.data());
    // This handle exists by now, because `pending` is only emptied by Handle, which creates it.
    glBindTexture(GL_TEXTURE_2D, handles[current]);
    glTexSubImage2D(GL_TEXTURE_2D, 0, corner.x, corner.y, part.x, part.y, GL_RGBA, GL_UNSIGNED_BYTE,
                    premultiplied.data());
}

uint32_t Texture::Handle() const {
    auto& handle = handles[current];
    if (pending.empty()) return handle;
    bool isNew = !handle;
    if (isNew) glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    if (isNew) {
        // This kind of storage can't change its size later, so new pixels can be uploaded into it
        // but it is never allocated again.
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, size.x, size.y);
        for (auto which : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, which, filter == Hard ? GL_NEAREST : GL_LINEAR);
        for (auto which : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, which, repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    }
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, pending.data());
    pending.clear();
    // small textures keep their memory, because they may change every frame
    if (pending.capacity() > 4096) pending.shrink_to_fit();
    return handle;
}

static std::shared_ptr<const Texture> WithName(const Picture& picture, const std::string& name) {
    auto texture = std::make_shared<Texture>(picture);
    texture->name = name;
    return texture;
}

// A file that can't be decoded doesn't end the search: a damaged .png still lets the .jpg be
// tried.
static std::shared_ptr<const Texture> Load(const std::string& name) {
    for (auto* ending : {".png", ".jpg"})
        if (auto file = Files::Read(Files::Assets(name + ending)))
            if (auto picture = Picture::Decode({reinterpret_cast<const uint8_t*>(file->data()), file->size()}))
                return WithName(*picture, name);
    Log::Error("{}: the image is missing or damaged", name);
    return WithName({{1, 1}, {255, 255, 255, 255}}, name);
}

std::shared_ptr<const Texture> Texture::Named(std::string_view name) {
    static ::Named<const Texture> loaded;
    return loaded.Get(name, Load);
}

// Returns false and leaves `to` alone if the node isn't text.
bool ReadValue(const Node& from, std::shared_ptr<const Texture>& to) {
    if (from.kind == Node::Text) to = Texture::Named(from.text);
    return from.kind == Node::Text;
}

const Texture& Texture::White() {
    static const Texture white(Picture{{1, 1}, {255, 255, 255, 255}});
    return white;
}
