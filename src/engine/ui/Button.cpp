#include "engine/ui/Button.h"

#include "engine/object/Register.h"
#include "engine/ui/Glyphs.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"

REGISTER(Button)

bool Button::Takes(Pointer::Kind event) const {
    return event == Pointer::Press || event == Pointer::Release || event == Pointer::Click;
}

void Button::Take(const Pointer& pointer) {
    if (pointer.kind == Pointer::Click) return Click();
    Press(pointer.kind == Pointer::Press && usable);
}

void Button::Click() {
    if (!usable) return;
    ReportUse();
    onClick();
}

void Button::Press(bool down) {
    if (pressed == down) return;
    if (down && !moving) rest = object().scale;
    pressed = down;
    moving->Kill();
    const Motion motion(down ? "press" : "release");
    if (!motion.scale.empty() && !motion.time.empty())
        (moving = object().ScaleTo(rest * motion.scale.back(), motion.time[0]))->Use(motion.ease);
}

void Button::OnDisable() {
    if (!std::exchange(pressed, false) && !moving) return;
    moving->Kill();
    object().scale = rest;
}

void Button::ChangeLook(Look& look) const {
    if (!usable) look.alpha *= Style::Length("disabled");
}

vec2 Button::ContentSize(float) const {
    vec2 wanted(ButtonKind::width, ButtonKind::height);
    if (std::isnan(wanted.x) && (!text.empty() || !icon.empty())) {
        wanted.x = 2 * padding;
        if (!text.empty()) wanted.x += std::ceil(natural.Of(Text::Translated(text), letters).size.x);
        if (!icon.empty()) wanted.x += iconSize;
        if (!text.empty() && !icon.empty()) wanted.x += gap;
    }
    return wanted;
}

float Button::RoomOfIcon() const { return icon.empty() ? 0 : iconSize + (text.empty() ? 0 : gap); }

float Button::roomForText() const {
    const float least = std::isnan(ButtonKind::width) ? std::min(padding, radius > 0 ? 24.0f : 0.0f) : 0;
    return rect().size().x - 2 * least - (upright ? 0 : RoomOfIcon());
}

void Button::Draw(Painter& painter) const {
    const Area area = rect().area();
    const float bright = pressed ? Style::Length("pressed") : 1;
    DrawPanel(painter, area, *this, bright);
    if (text.empty() && icon.empty()) return;

    const Colour lit{colour.r * bright, colour.g * bright, colour.b * bright, colour.a};
    const float iconRoom = RoomOfIcon();
    const TextLayout& label = laid.Of(Text::Translated(text), letters, {roomForText(), TextLayout::Shrink});
    const vec2 words = text.empty() ? vec2(0) : label.size, middle = area.middle();
    if (upright) {
        const float top = middle.y + (iconRoom + words.y) / 2;
        if (!icon.empty()) Glyphs::DrawIcon(painter, icon, {middle.x, top - iconSize / 2}, iconSize, lit);
        Glyphs::DrawText(painter, label, letters, {middle.x - words.x / 2, top - iconRoom}, words.x, 0.5f,
                         letters.colour);
    } else {
        const float left = middle.x - (iconRoom + words.x) / 2;
        if (!icon.empty()) Glyphs::DrawIcon(painter, icon, {left + iconSize / 2, middle.y}, iconSize, lit);
        Glyphs::DrawText(painter, label, letters, {left + iconRoom, middle.y + words.y / 2}, words.x, 0.5f, lit);
    }
}
