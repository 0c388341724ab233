/*
 * Measures and draws a button, and turns pointer events into a press animation and a callback.
 * Presses and releases go through `Take` to `SetPressed`, while a click goes to `Click`, which
 * does nothing unless the button is usable. The scale at rest is remembered when a press begins,
 * so that a release or a sudden disabling can return to it.
 */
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
    // Only a press depends on `usable`. A button that becomes unusable while held down still gets
    // its release animation.
    SetPressed(pointer.kind == Pointer::Press && usable);
}

void Button::Click() {
    if (!usable) return;
    ReportUse();
    onClick();
}

void Button::SetPressed(bool down) {
    if (isPressed == down) return;
    // While a tween is running, the current scale lies somewhere in between. Remembering that one
    // would change the button's resting size a little with each quick tap.
    if (down && !scaling) unpressedScale = object().scale;
    isPressed = down;
    scaling->Kill();
    const Motion motion(down ? "press" : "release");
    if (!motion.scale.empty() && !motion.time.empty())
        (scaling = object().ScaleTo(unpressedScale * motion.scale.back(), motion.time[0]))->Use(motion.ease);
}

void Button::OnDisable() {
    // If the button is neither pressed nor moving, its scale is left alone. Otherwise it jumps
    // back at once, so that it doesn't reappear half pressed.
    if (!std::exchange(isPressed, false) && !scaling) return;
    scaling->Kill();
    object().scale = unpressedScale;
}

void Button::ChangeLook(Look& look) const {
    if (!usable) look.alpha *= Style::Length("disabled");
}

vec2 Button::ContentSize(float) const {
    vec2 wanted(ButtonKind::width, ButtonKind::height);
    // A NaN width means that the content decides. With a padding of 40, a text 120.3 wide, an icon
    // of 48 and a gap of 12, the result is 80 + 121 + 48 + 12 = 261.
    if (std::isnan(wanted.x) && (!text.empty() || !icon.empty())) {
        wanted.x = 2 * padding;
        if (!text.empty()) wanted.x += std::ceil(unlimited.Of(Text::Translated(text), letters).size.x);
        if (!icon.empty()) wanted.x += iconSize;
        if (!text.empty() && !icon.empty()) wanted.x += gap;
    }
    return wanted;
}

float Button::IconWidth() const { return icon.empty() ? 0 : iconSize + (text.empty() ? 0 : gap); }

float Button::roomForText() const {
    // A button sized by its content may lend part of its padding to the text, but keeps up to 24
    // units a side if its corners are round. With a width of 300 and a padding of 40, that leaves
    // 252 before the icon is taken off.
    const float minPadding = std::isnan(ButtonKind::width) ? std::min(padding, radius > 0 ? 24.0f : 0.0f) : 0;
    return rect().size().x - 2 * minPadding - (upright ? 0 : IconWidth());
}

void Button::Draw(Painter& painter) const {
    const Area area = rect().area();
    const float brightness = isPressed ? Style::Length("pressed") : 1;
    DrawPanel(painter, area, *this, brightness);
    if (text.empty() && icon.empty()) return;

    const Colour lit{colour.r * brightness, colour.g * brightness, colour.b * brightness, colour.a};
    const float iconRoom = IconWidth();
    const TextLayout& label = fitted.Of(Text::Translated(text), letters, {roomForText(), TextLayout::Shrink});
    const vec2 textSize = text.empty() ? vec2(0) : label.size, middle = area.middle();
    if (upright) {
        // Icon and text are centred as one block, with y pointing up. For an icon room of 60 and a
        // text 40 high, the block starts 50 above the middle and the text 10 below it.
        const float top = middle.y + (iconRoom + textSize.y) / 2;
        if (!icon.empty()) Glyphs::DrawIcon(painter, icon, {middle.x, top - iconSize / 2}, iconSize, lit);
        Glyphs::DrawText(painter, label, letters, {middle.x - textSize.x / 2, top - iconRoom}, textSize.x, 0.5f,
                         letters.colour);
    } else {
        const float left = middle.x - (iconRoom + textSize.x) / 2;
        if (!icon.empty()) Glyphs::DrawIcon(painter, icon, {left + iconSize / 2, middle.y}, iconSize, lit);
        Glyphs::DrawText(painter, label, letters, {left + iconRoom, middle.y + textSize.y / 2}, textSize.x, 0.5f, lit);
    }
}
