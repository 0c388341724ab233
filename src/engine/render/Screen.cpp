#include "engine/render/Screen.h"

#include "engine/base/Log.h"
#include "engine/render/DrawList.h"

#include <GLES3/gl3.h>

#include <SDL.h>
#include <cstdlib>

namespace {

/// A picture on the graphics card to draw into.
struct Target {
    GLuint frame = 0, colour = 0, depth = 0;
    ivec2 size{0};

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
    Target(const Target&) = delete;
};

constexpr ivec2 smallestWindow{180, 320};

SDL_Window* window = nullptr;
bool isSmooth = false;           ///< the window keeps several samples of each pixel
ivec2 sizeAsWindow{0};           ///< before it took the whole screen or desk
ivec2 pretended{0};              ///< the size of a screen that nobody draws on
const Target* current = nullptr; // nothing: the window

/// From here to its end everything is drawn into the target.
class Into {
public:
    explicit Into(const Target& target) : before(std::exchange(current, &target)) { Bind(); }
    ~Into() {
        current = before;
        Bind();
    }
    Into(const Into&) = delete;

private:
    static void Bind() {
        glBindFramebuffer(GL_FRAMEBUFFER, current ? current->frame : 0);
        glViewport(0, 0, Screen::Size().x, Screen::Size().y);
    }
    const Target* before;
};

} // namespace

/// A phone's screen is higher than many computers'.
Screen::Place Screen::PlaceOn(const Place& desk, ivec2 wished) {
    constexpr float usual = 0.8f, most = 0.92f; // of its height
    const vec2 room(desk.size), phone(9 / 16.0f, 1);
    vec2 size = wished.y > 0 ? vec2(max(wished, smallestWindow)) : phone * usual * room.y;
    size *= std::min({1.0f, room.x / size.x, most * room.y / size.y});
    const ivec2 whole = max(ivec2(round(size)), ivec2(1));
    return {desk.corner + (desk.size - whole) / 2, whole};
}

static Screen::Place OnThisDesk(ivec2 wished) {
    SDL_Rect free;
    if (SDL_GetDisplayUsableBounds(0, &free) != 0) return {ivec2(SDL_WINDOWPOS_CENTERED), wished};
    return Screen::PlaceOn({{free.x, free.y}, {free.w, free.h}}, wished);
}

/// Whether the processor draws, to whom smooth edges are dear, and not a graphics card.
static bool IsDrawnByProcessor() {
    const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    const std::string_view card = name ? name : "";
    for (std::string_view one : {"llvmpipe", "softpipe", "SwiftShader"})
        if (card.find(one) != card.npos) return true;
    return false;
}

/// In a shell without a screen the library draws where nobody looks, unless somebody asked for just that.
static bool IsUnseen() {
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return !std::getenv("SDL_VIDEODRIVER") && (driver == "offscreen" || driver == "dummy");
}

static void Close() {
    if (auto context = SDL_GL_GetCurrentContext()) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
    window = nullptr;
}

static bool Begin(const std::string& title, const Screen::Place& place, int samples) {
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
    window = SDL_CreateWindow(title.c_str(), place.corner.x, place.corner.y, place.size.x, place.size.y,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN);
    if (window && SDL_GL_CreateContext(window)) return true;
    Close();
    return false;
}

/// What an X server refuses would end the program, with words that no player understands. SDL notices it, too.
static void OutliveRefusals() {
    using Handler = int (*)(void* display, void* error);
    void* library = SDL_LoadObject("libX11.so.6");
    void* set = library ? SDL_LoadFunction(library, "XSetErrorHandler") : nullptr;
    if (set) reinterpret_cast<Handler (*)(Handler)>(set)([](void*, void*) { return 0; });
}

bool Screen::Open(const Options& options) {
    pretended = options.draws ? ivec2(0) : options.size;
    if (!options.draws) return false;
    if (window) {
        SDL_SetWindowSize(window, options.size.x, options.size.y);
        return true;
    }
    if (options.hidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || (!options.hidden && IsUnseen())) {
        Log::Error("{} needs a screen, and there is none here.", options.title);
        return false;
    }
    if (!options.hidden) OutliveRefusals();
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    const Place place = options.hidden ? Place{ivec2(0), options.size} : OnThisDesk(options.size);
    isSmooth = !options.hidden && Begin(options.title, place, 4);
    if (isSmooth && IsDrawnByProcessor()) Close(), isSmooth = false;
    if (!isSmooth && !Begin(options.title, place, 0)) {
        Log::Error("{} needs OpenGL ES 3, which the graphics driver does not offer: {}", options.title, SDL_GetError());
        return false;
    }
    if (!options.hidden) SDL_SetWindowMinimumSize(window, smallestWindow.x, smallestWindow.y);
    SDL_ShowWindow(window);
    sizeAsWindow = place.size;
    if (options.maximised) SDL_MaximizeWindow(window);
    if (options.full) ToggleFullScreen();
    SDL_GL_SetSwapInterval(options.hidden ? 0 : 1);
    return true;
}

bool Screen::IsOpen() { return window && pretended == ivec2(0); }
SDL_Window* Screen::Window() { return window; }

ivec2 Screen::Size() {
    if (current) return current->size;
    ivec2 size = pretended;
    if (window && size == ivec2(0) && !(SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED))
        SDL_GL_GetDrawableSize(window, &size.x, &size.y);
    return size;
}

bool Screen::IsFullScreen() { return SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN; }
bool Screen::IsMaximised() { return SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED; }

void Screen::ToggleFullScreen() {
    const ivec2 size = WindowSize();
    SDL_SetWindowFullscreen(window, IsFullScreen() ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    sizeAsWindow = size;
}

ivec2 Screen::WindowSize() {
    const bool isOwnSize = !IsFullScreen() && !IsMaximised();
    if (isOwnSize) SDL_GetWindowSize(window, &sizeAsWindow.x, &sizeAsWindow.y);
    return sizeAsWindow;
}

void Screen::Show() {
    if (!IsOpen()) return;
    SDL_GL_SwapWindow(window);
    // One picture may be on its way while the next is made. More would pile up, and the finger feel late.
    static GLsync before = nullptr;
    if (before) {
        glClientWaitSync(before, GL_SYNC_FLUSH_COMMANDS_BIT, 1'000'000'000);
        glDeleteSync(before);
    }
    before = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    ivec2 size = Size();
    glViewport(0, 0, size.x, size.y);
}

void Screen::ShowPointer(bool shown) {
    if (!window) return;
    SDL_ShowCursor(shown ? SDL_ENABLE : SDL_DISABLE);
    SDL_CaptureMouse(shown ? SDL_FALSE : SDL_TRUE);
}

Picture Screen::Capture(ivec2 size, Function<void()> draw) {
    if (!IsOpen() || size.x <= 0 || size.y <= 0) return {};
    Target target(size * 2);
    Into into(target);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    draw();
    Picture upsideDown{target.size, std::vector<uint8_t>(size_t(target.size.x) * target.size.y * 4)},
        picture = upsideDown;
    glReadPixels(0, 0, target.size.x, target.size.y, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.pixels.data());
    const size_t row = size_t(target.size.x) * 4;
    for (size_t y = 0; y < size_t(target.size.y); ++y)
        std::copy_n(&upsideDown.pixels[(size_t(target.size.y) - 1 - y) * row], row, &picture.pixels[y * row]);
    return picture.Half();
}

void Screen::Smaller(float share, Function<void()> draw) {
    if (isSmooth && !current) return draw(); // nothing can be stretched over several samples
    static std::unique_ptr<Target> smaller;
    ivec2 whole = Size(), size = max(ivec2(vec2(whole) * share), ivec2(1));
    if (!smaller || smaller->size != size) smaller = std::make_unique<Target>(size);
    {
        Into into(*smaller);
        draw();
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, smaller->frame);
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, whole.x, whole.y, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, current ? current->frame : 0);
}
