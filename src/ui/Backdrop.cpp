/*
 * Stretches its rect over the whole screen and, in late frames, chooses which part of an oversized
 * image stays visible.
 */
#include "ui/Backdrop.h"

#include "engine/object/Register.h"
#include "engine/ui/Image.h"
#include "ui/WindowBase.h"

REGISTER(Backdrop)

void Backdrop::OnCreate() {
    Rect& whole = rect();
    whole.room = Rect::Screen;
    whole.left = whole.right = whole.top = whole.bottom = 0;
    whole.blocks = true;
    if (auto window = object().Above<Window>()) window->group().covers = true;
}

/// Keeps the image's horizon 500 units from the top, even on wide screens.
void Backdrop::OnLateFrame() {
    constexpr float horizon = 500;
    auto image = object().Get<Image>();
    if (!image || !image->sprite) return SetEnabled(false);
    const vec2 size = rect().size(), picture(image->sprite->size);
    const float scale = std::max(size.x / picture.x, size.y / picture.y), hidden = picture.y * scale - size.y;
    // focus.y is the share of the hidden height that is cut off at the top. At scale 1.2 the
    // horizon would sit at 600, so 100 of 400 hidden units go there: 0.25.
    image->focus.y = hidden > 0 ? std::min(horizon * (scale - 1) / hidden, 1.0f) : 0;
}
