/*
 * Draws the interface whenever a camera has drawn, and converts between pixels and canvas units.
 * `Draw` sets up a flat frame, lets `BuildFrame` walk the object tree to fill a draw list, and
 * then submits that list. Canvases enter a shared list when created and leave it when destroyed,
 * and `Walk::Canvases` picks the running ones in drawing order. The conversions all rest on the
 * last screen size that wasn't empty, so they stay usable while the window is minimised.
 */
#include "engine/ui/Canvas.h"

#include "engine/base/Global.h"
#include "engine/object/Register.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/time/Time.h"
#include "engine/ui/Glyphs.h"
#include "engine/ui/Walk.h"

#include <algorithm>

REGISTER(Canvas)
REGISTER(Group)

namespace {

constexpr vec2 minSize{1080, 1920};
constexpr float maxShadow = 120; ///< units that a shadow or glow can reach beyond its control

Global<std::vector<Canvas*>> canvases;

vec2 ScreenPixels() {
    static ivec2 last{720, 1280};
    const ivec2 size = Screen::Size(); // 0 while the window is minimised; the layout then stays as it was
    if (size.x > 0 && size.y > 0) last = size;
    return last;
}

/// Returns 1 for each side of the screen with an odd number of pixels. The canvas is drawn half a pixel further to the
/// lower left there, because its origin would otherwise be in the middle of a pixel.
vec2 OddPixels() { return ivec2(ScreenPixels()) % 2; }

void BuildFrame(DrawList& list, const Frame& frame) {
    list.Clear();
    const View view(frame);
    Painter painter(list, Canvas::PixelsPerUnit());
    Area clip;
    vec2 softEdges{0};
    Walk::Everything([&](const SceneObject& one, const Walk::Context& context) {
        const Rect* rect = Rect::Of(one);
        // An object without a Rect of its own, such as a model, is tested for visibility with its
        // parent's.
        const Rect* room = rect ? rect : Rect::Of(*one.parent());
        if (context.alpha <= 0 || !room) return;
        Area visible = Walk::BoundingBox(room->area(), context.place);
        visible = {visible.low - maxShadow, visible.high + maxShadow};
        if (!visible.Overlaps(context.clip)) return;
        // The clip is sent only when it differs from that of the last drawn object, so neighbours
        // with the same clip share it.
        if (context.clip != clip || context.softEdges != softEdges) {
            clip = context.clip;
            softEdges = context.softEdges;
            list.Clip(clip.low, clip.high, softEdges);
        }
        painter.place = context.place;
        painter.alpha = context.alpha;
        painter.grey = context.isGrey ? 1 : 0;
        list.alpha = context.alpha;
        painter.Begin();
        for (Component* part : one.components()) {
            if (!part->isRunning()) continue;
            if (const Control* control = part->AsControl()) {
                control->Draw(painter);
            } else if (auto* model = dynamic_cast<Renderer*>(part)) {
                list.StartModel();
                model->Append(list, view);
            }
        }
    });
}

void Draw() {
    static DrawList list(DrawList::Interface);
    Frame frame;
    frame.Flat(ScreenPixels() / Canvas::PixelsPerUnit());
    frame.camera[3] = vec4(OddPixels() / 2.0f / Canvas::PixelsPerUnit(), 0, 1);
    frame.time = float(Time::game);
    frame.surroundings = Surroundings::Now();
    BuildFrame(list, frame);
    // Emptying the glyphs makes the list just built out of date, so it is built again. The limit
    // of three more attempts keeps a screen with too many glyphs from looping forever.
    for (int more = 0; more < 3 && Glyphs::EmptyIfFull(); ++more) BuildFrame(list, frame);
    list.Draw(frame);
}

const auto subscription = Camera::OnDrawn().Add(&Draw);

} // namespace

void Canvas::OnCreate() {
    canvases->push_back(this);
    Walk::ListenForTouches();
}
// The list holds plain pointers, so an entry must not outlive its canvas.
void Canvas::OnDestroy() { std::erase(*canvases, this); }

vec2 Canvas::Size() { return (ScreenPixels() + OddPixels()) / PixelsPerUnit(); }

float Canvas::PixelsPerUnit() {
    const vec2 pixels = ScreenPixels(), scale = pixels / minSize;
    // The smaller ratio makes sure that 1080 x 1920 units fit. A screen of 720 x 1600 pixels gives
    // min(0.667, 0.833) = 0.667, so the canvas is 1080 x 2400 units.
    return std::min(scale.x, scale.y);
}

Area Canvas::Safe() {
    const vec2 half = Size() / 2.0f; // the whole screen, because computers have no notch
    return {-half, half};
}

// On a screen of 720 x 1280 pixels, the pixel position (0, 0) becomes (-540, -960) units.
vec2 Canvas::ToUnits(vec2 pixels) { return (pixels - ScreenPixels() / 2.0f) / PixelsPerUnit(); }
vec2 Canvas::ToPixels(vec2 units) { return units * PixelsPerUnit() + ScreenPixels() / 2.0f; }

// The returned vector is reused: the next call overwrites it, so callers must not hold on to it.
const std::vector<SceneObject*>& Walk::Canvases() {
    static std::vector<const Canvas*> shown;
    static std::vector<SceneObject*> objects;
    shown.clear();
    objects.clear();
    // `upper_bound` inserts behind canvases of equal order, which keeps them in order of creation.
    // Canvases A, B and C with orders 5, 0 and 5 come out as B, A, C.
    for (const Canvas* one : *canvases)
        if (one->isRunning()) shown.insert(std::ranges::upper_bound(shown, one->order, {}, &Canvas::order), one);
    for (const Canvas* one : shown) objects.push_back(&one->object());
    return objects;
}
