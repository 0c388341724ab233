/*
 * Opens the SDL window with its OpenGL ES 3 context, shows finished frames, and can redirect
 * drawing into an image for captures or for a lower resolution. `current` is the shared state
 * behind this: `DrawInto` sets it, and `Size` then reports the image's size instead of the
 * window's, so drawing code works the same for both. `Open` has to succeed before the window's
 * state is queried or changed. If nothing is to be drawn, `undrawnSize` stands in for the window.
 */
#include "engine/render/Screen.h"

#include "engine/base/Log.h"
#include "engine/render/DrawList.h"

#include <GLES3/gl3.h>

#include <SDL.h>
#include <cstdlib>

namespace {

/// An image on the graphics card that can be drawn into.
struct Target {
    GLuint frame = 0, colour = 0, depth = 0;
    ivec2 size{0};

    // Leaves its own framebuffer bound without updating `current`, so a `DrawInto` should follow
    // before anything is drawn.
    explicit Target(ivec2 pixels) : size(pixels) {
        glGenFramebuffers(1, &frame);
        glGenRenderbuffers(1, &colour);
        glGenRenderbuffers(1, &depth);
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glBindRenderbuffer(GL_RENDERBUFFER, colour);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colour);
        glBindRenderbuffer(GL_RENDERBUFFER, depth);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
    }
    ~Target() {
        glDeleteFramebuffers(1, &frame);
        glDeleteRenderbuffers(1, &colour);
        glDeleteRenderbuffers(1, &depth);
    }
    // A copy would delete the same OpenGL objects a second time.
    Target(const Target&) = delete;
};

constexpr ivec2 smallestWindow{180, 320};

SDL_Window* window = nullptr;
bool hasAntialiasing = false;
ivec2 normalSize{0};             ///< the window's size before it became full screen or maximised
ivec2 undrawnSize{0};            ///< size of the screen while nothing is drawn; otherwise 0
const Target* current = nullptr; ///< the image being drawn; nullptr for the window

/// Redirects all drawing into a target while this object exists.
class DrawInto {
public:
    // `current` changes before `Bind` runs, because `Bind` reads it, also through `Size`.
    // Remembering the previous target allows nesting, such as `DrawScaled` inside `Capture`.
    explicit DrawInto(const Target& target) : before(std::exchange(current, &target)) { Bind(); }
    ~DrawInto() {
        current = before;
        Bind();
    }
    DrawInto(const DrawInto&) = delete;

private:
    static void Bind() {
        glBindFramebuffer(GL_FRAMEBUFFER, current ? current->frame : 0);
        glViewport(0, 0, Screen::Size().x, Screen::Size().y);
    }
    const Target* before;
};

} // namespace

Screen::Place Screen::FitOn(const Place& desktop, ivec2 requested) {
    constexpr float usualHeight = 0.8f, maxHeight = 0.92f; // fractions of the desktop's height
    const vec2 room(desktop.size), phone(9 / 16.0f, 1);
    vec2 size = requested.y > 0 ? vec2(max(requested, smallestWindow)) : phone * usualHeight * room.y;
    // Shrinks both sides by the same factor, so the proportions stay. On a 1920 × 1080 desktop, a
    // request for 1080 × 1920 is scaled by 0.5175 to 559 × 994. Without a request, the window gets
    // 486 × 864. On a small desktop, the result may be below `smallestWindow`.
    size *= std::min({1.0f, room.x / size.x, maxHeight * room.y / size.y});
    const ivec2 whole = max(ivec2(round(size)), ivec2(1));
    return {desktop.corner + (desktop.size - whole) / 2, whole};
}

static Screen::Place PlaceOnDesktop(ivec2 requested) {
    SDL_Rect free;
    if (SDL_GetDisplayUsableBounds(0, &free) != 0) return {ivec2(SDL_WINDOWPOS_CENTERED), requested};
    return Screen::FitOn({{free.x, free.y}, {free.w, free.h}}, requested);
}

/// Returns true if there is no graphics card, which makes antialiasing slow.
static bool HasNoGraphicsCard() {
    // Needs a current context. Without a name, a graphics card is assumed.
    const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    const std::string_view card = name ? name : "";
    for (std::string_view one : {"llvmpipe", "softpipe", "SwiftShader"})
        if (card.find(one) != card.npos) return true;
    return false;
}

/// Returns true if SDL didn't find a screen. Drivers without a screen are fine if the player has chosen one in
/// SDL_VIDEODRIVER.
static bool HasNoScreen() {
    // SDL returns null here until its video part is running, so this may only be called after
    // `SDL_InitSubSystem` has succeeded.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return !std::getenv("SDL_VIDEODRIVER") && (driver == "offscreen" || driver == "dummy");
}

static void Close() {
    if (auto context = SDL_GL_GetCurrentContext()) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
    window = nullptr;
}

static bool CreateWindow(const std::string& title, const Screen::Place& place, int samples) {
    // SDL uses these attributes when it creates the window, so they can't be changed for an
    // existing one. That is why `Open` makes a new window to turn antialiasing off.
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
    window = SDL_CreateWindow(title.c_str(), place.corner.x, place.corner.y, place.size.x, place.size.y,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN);
    if (window && SDL_GL_CreateContext(window)) return true;
    // Removes a window that got no context, so that the next attempt starts from nothing.
    Close();
    return false;
}

/// Keeps the game running after X server errors, which would otherwise end it with a message that no player
/// understands. SDL notices these errors by itself.
static void IgnoreServerErrors() {
    using Handler = int (*)(void* display, void* error);
    // Loaded by name while running, so systems without this library simply skip the step.
    void* library = SDL_LoadObject("libX11.so.6");
    void* set = library ? SDL_LoadFunction(library, "XSetErrorHandler") : nullptr;
    if (set) reinterpret_cast<Handler (*)(Handler)>(set)([](void*, void*) { return 0; });
}

bool Screen::Open(const Options& options) {
    // Without drawing, the size is still noted for `Size`, and the result is false although
    // nothing went wrong.
    undrawnSize = options.draws ? ivec2(0) : options.size;
    if (!options.draws) return false;
    // A further call only resizes the existing window; the other options have no effect.
    if (window) {
        SDL_SetWindowSize(window, options.size.x, options.size.y);
        return true;
    }
    // SDL picks its driver during initialisation, so the hint has to come first.
    if (options.isHidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || (!options.isHidden && HasNoScreen())) {
        Log::Error("{} needs a screen, and there is none here.", options.title);
        return false;
    }
    if (!options.isHidden) IgnoreServerErrors();
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // lets the click that activates the window also press a button
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    const Place place = options.isHidden ? Place{ivec2(0), options.size} : PlaceOnDesktop(options.size);
    hasAntialiasing = !options.isHidden && CreateWindow(options.title, place, 4);
    // The name of the renderer is known only once a context exists, so the window is opened with
    // antialiasing first and replaced if it turns out to be drawn by software. It is still hidden
    // at this point, so the player doesn't see the change.
    if (hasAntialiasing && HasNoGraphicsCard()) {
        Close();
        hasAntialiasing = false;
    }
    if (!hasAntialiasing && !CreateWindow(options.title, place, 0)) {
        Log::Error("{} needs OpenGL ES 3, but the graphics driver doesn't support it: {}", options.title,
                   SDL_GetError());
        return false;
    }
    if (!options.isHidden) SDL_SetWindowMinimumSize(window, smallestWindow.x, smallestWindow.y);
    SDL_ShowWindow(window);
    // Must be set before the window is maximised or fills the screen, because `WindowSize` returns
    // this value from then on.
    normalSize = place.size;
    if (options.isMaximised) SDL_MaximizeWindow(window);
    if (options.isFullScreen) ToggleFullScreen();
    SDL_GL_SetSwapInterval(options.isHidden ? 0 : 1);
    return true;
}

bool Screen::IsOpen() { return window && undrawnSize == ivec2(0); }
SDL_Window* Screen::Window() { return window; }

// A target comes first, then the size without drawing, then the window's size in real pixels,
// which can be larger than `WindowSize` on dense screens. A minimised window gives 0 × 0.
ivec2 Screen::Size() {
    if (current) return current->size;
    ivec2 size = undrawnSize;
    if (window && size == ivec2(0) && !(SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED))
        SDL_GL_GetDrawableSize(window, &size.x, &size.y);
    return size;
}

bool Screen::IsFullScreen() { return SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN; }
bool Screen::IsMaximised() { return SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED; }

void Screen::ToggleFullScreen() {
    // Read before switching, as the window has the size of the desktop afterwards.
    const ivec2 size = WindowSize();
    SDL_SetWindowFullscreen(window, IsFullScreen() ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    normalSize = size;
}

// Updates `normalSize` while the window has a size of its own. In full screen or maximised, it
// returns the last such size.
ivec2 Screen::WindowSize() {
    const bool isOwnSize = !IsFullScreen() && !IsMaximised();
    if (isOwnSize) SDL_GetWindowSize(window, &normalSize.x, &normalSize.y);
    return normalSize;
}

void Screen::Show() {
    if (!IsOpen()) return;
    SDL_GL_SwapWindow(window);
    // Only one frame may wait for the screen while the next one is drawn. With more, steering would feel slow.
    static GLsync before = nullptr;
    if (before) {
        // Waits until the graphics card has finished the previous frame, but for one second at
        // most, so a stuck driver can't block the game for good. The flag makes sure that the
        // fence has been sent to the card.
        glClientWaitSync(before, GL_SYNC_FLUSH_COMMANDS_BIT, 1'000'000'000);
        glDeleteSync(before);
    }
    before = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    // The window may have been resized since the last frame.
    ivec2 size = Size();
    glViewport(0, 0, size.x, size.y);
}

void Screen::ShowPointer(bool isShown) {
    if (!window) return;
    SDL_ShowCursor(isShown ? SDL_ENABLE : SDL_DISABLE);
    // While the pointer is hidden, the mouse is captured, so its movements still arrive when it
    // leaves the window.
    SDL_CaptureMouse(isShown ? SDL_FALSE : SDL_TRUE);
}

Picture Screen::Capture(ivec2 size, Function<void()> draw) {
    if (!IsOpen() || size.x <= 0 || size.y <= 0) return {};
    // A target has no antialiasing, so the image is drawn at double size and `Half` smooths it:
    // for 100 × 50, `draw` sees a screen of 200 × 100.
    Target target(size * 2);
    // Declared after `target`, so it is destroyed first, and the earlier target is bound again
    // before this one is deleted.
    DrawInto into(target);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    draw();
    Picture upsideDown{target.size, std::vector<uint8_t>(size_t(target.size.x) * target.size.y * 4)},
        picture = upsideDown;
    glReadPixels(0, 0, target.size.x, target.size.y, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.pixels.data());
    const size_t row = size_t(target.size.x) * 4;
    // OpenGL delivers the lowest row first, but a `Picture` starts with the upper one.
    for (size_t y = 0; y < size_t(target.size.y); ++y)
        std::copy_n(&upsideDown.pixels[(size_t(target.size.y) - 1 - y) * row], row, &picture.pixels[y * row]);
    return picture.Half();
}

void Screen::DrawScaled(float fraction, Function<void()> draw) {
    // OpenGL can't copy a stretched image into a window with antialiasing.
    if (hasAntialiasing && !current) return draw();
    // Kept between calls, and replaced only when the size changes, because creating a target for
    // every frame would be slow.
    static std::unique_ptr<Target> smaller;
    ivec2 whole = Size(), size = max(ivec2(vec2(whole) * fraction), ivec2(1));
    if (!smaller || smaller->size != size) smaller = std::make_unique<Target>(size);
    {
        // The inner block ends the redirection before the copy, so that the stretched image lands
        // in the window or the outer target.
        DrawInto into(*smaller);
        draw();
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, smaller->frame);
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, whole.x, whole.y, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    // `DrawInto` binds reading and drawing together, and the copy changed only reading. Without
    // this line, a surrounding `Capture` would read its pixels from the small image.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, current ? current->frame : 0);
}
