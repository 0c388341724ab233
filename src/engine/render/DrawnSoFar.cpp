/*
 * Copies the current framebuffer into a texture each time its handle is requested, creating the
 * texture on the first request.
 */
#include "engine/render/DrawnSoFar.h"

#include "engine/render/Screen.h"

#include <GLES3/gl3.h>

DrawnSoFar::~DrawnSoFar() { glDeleteTextures(1, &handle); }

uint32_t DrawnSoFar::Handle() const {
    const ivec2 now = Screen::Size();
    if (!handle) glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    // copiedSize starts at zero, so the first copy also gets its storage here; afterwards only a
    // new screen size reallocates it.
    if (copiedSize != now) {
        copiedSize = now;
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGB8, now.x, now.y, 0, GL_RGB, GL_UNSIGNED_BYTE, nullptr);
        for (auto which : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, which, GL_LINEAR);
        for (auto which : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, which, GL_CLAMP_TO_EDGE);
    }
    glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, now.x, now.y);
    return handle;
}
