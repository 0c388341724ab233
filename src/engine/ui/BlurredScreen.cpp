/*
 * Draws the screen again into a small image while its own window is transparent, then blurs the
 * image and keeps it as a texture to draw later.
 */
#include "engine/ui/BlurredScreen.h"

#include "engine/Loop.h"
#include "engine/object/Register.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"

REGISTER(BlurredScreen)

void BlurredScreen::Capture() {
    Ref<SceneObject> window = object();
    while (window->parent()->parent() && !window->parent()->parent()->Get<Canvas>()) window = window->parent();
    float& alpha = window->GetOrAdd<Group>().alpha;
    const float before = std::exchange(alpha, 0);
    const ivec2 size = max(Screen::Size() / std::max(reduction, 1), ivec2(1));
    const Picture shot = Screen::Capture(size, [] { Loop::OnDraw()(); });
    alpha = before;
    if (shot.size.x <= 0) return;
    // The blur is a percentage of the image's height: 2 on an image 240 pixels high gives 4.8,
    // rounded to 5.
    const float reach = glm::clamp(blur, 0.0f, 4.0f) * float(size.y) / 100;
    screenshot = std::make_shared<Texture>(shot.Blurred(int(std::lround(reach)), iterations));
}

void BlurredScreen::Draw(Painter& painter) const {
    if (screenshot) painter.Image(rect().area().low, rect().area().high, *screenshot, {}, colour);
}
