/*
 * Switches and tabs that animate between on and off, and groups that let one toggle be on and
 * slide a pill to it. A click goes through `Take` to `Set`, which changes `on` and calls the
 * listeners at once. The pictures follow later: `OnFrame` moves the knob or the pill a step
 * towards the current state, and `Draw` turns that linear progress into an eased one. A group
 * isn't told about changes, but compares `chosen` with the toggle it marked last in every frame.
 */
#include "engine/ui/Toggle.h"

#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "engine/ui/Glyphs.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"

REGISTER(Toggle)
REGISTER(ToggleGroup)

namespace {

// Time for a full slide, of the knob as well as the pill.
constexpr float slideSeconds = 0.22f;
constexpr float iconSize = 48, iconGap = 2, iconRoom = 66;

} // namespace

void Toggle::Set(bool next) {
    // Setting the same value again calls no listeners, so a listener may safely repeat it.
    if (next == on) return;
    auto group = object().Above<ToggleGroup>();
    if (!group) {
        on = next;
        onChanged(on);
        return;
    }
    if (!next) return; // one toggle of a group is always on
    // Set before the others are told, so that their listeners already find the new toggle on. Its
    // own listeners come last, when the others are off.
    on = true;
    for (auto& other : group->object().AllBelow<Toggle>(true))
        if (other && other != this && other->on && other->object().Above<ToggleGroup>() == group) {
            other->on = false;
            other->onChanged(false);
        }
    onChanged(true);
}

void Toggle::Take(const Pointer&) {
    // Only stops the player; code can still call `Set`.
    if (!usable) return;
    ReportUse();
    Set(!on);
}

void Toggle::ChangeLook(Look& look) const {
    if (!usable) look.alpha *= Style::Length("disabled");
}

void Toggle::OnFrame() {
    const float step = Time::delta / slideSeconds;
    // A frame of 0.022 seconds moves the knob by a tenth. If the toggle changes halfway, the knob
    // turns back from where it is.
    knobPosition = on ? std::min(knobPosition + step, 1.0f) : std::max(knobPosition - step, 0.0f);
    if (lit) lit->SetActive(on);
    if (unlit) unlit->SetActive(!on);
}

vec2 Toggle::ContentSize(float) const {
    if (looks == Switch) return {112, 64};
    if (looks == Plain || !icon.empty()) return vec2(Rect::unset);
    // A tab without an icon is as wide as its words, with 20 units to spare on each side.
    return {std::ceil(layout.Of(Text::Translated(text), letters).size.x) + 40, Rect::unset};
}

void Toggle::Draw(Painter& painter) const {
    const Area area = rect().area();
    const vec2 middle = area.middle();
    if (looks == Switch) {
        PanelKind track("chosen");
        const Fill off(Style::Colour("off"));
        const float fraction = Ease::At(Ease::OutCubic, knobPosition);
        track.fill = {Colour::Mix(off.top, track.fill.top, fraction),
                      Colour::Mix(off.bottom, track.fill.bottom, fraction)};
        const vec2 half(56, 32);
        DrawPanel(painter, {middle - half, middle + half}, track);
        PanelKind round;
        round.radius = 24;
        round.fill = Fill(Colour::Mix(Style::Colour("mist"), Style::Colour("white"), fraction));
        round.glow.down = 3;
        round.glow.blur = 10;
        round.glow.colour = Style::Colour("#07071A66");
        // The knob's middle moves from 24 left to 24 right of the centre. With its radius of 24 in
        // a track of 112 by 64, that leaves a margin of 8 at either end, above and below.
        const vec2 place = middle + vec2(-24 + 48 * fraction, 0);
        DrawPanel(painter, {place - 24.0f, place + 24.0f}, round);
    } else if (looks == Tab) {
        const float fraction = Ease::At(Ease::OutCubic, knobPosition);
        const TextLayout& words = layout.Of(Text::Translated(text), letters, {area.size().x, TextLayout::Shrink});
        Colour colour = letters.colour;
        float top = middle.y + words.size.y / 2;
        if (icon.empty()) {
            colour.a *= glm::mix(Style::Length("unchosen"), 1.0f, fraction);
        } else {
            colour = Colour::Mix(Style::Colour("mist"), Style::Colour("white"), fraction);
            // Centres icon and words as one block; up is positive. Words 34 high make a block of
            // 66 + 2 + 34 = 102, so it starts 51 above the middle, the icon's middle is 18 above,
            // and the words start 17 below.
            top = middle.y + (iconRoom + iconGap + words.size.y) / 2;
            Glyphs::DrawIcon(painter, icon, {middle.x, top - iconRoom / 2}, iconSize, colour);
            top -= iconRoom + iconGap;
        }
        Glyphs::DrawText(painter, words, letters, {area.low.x, top}, area.size().x, 0.5f, colour);
    }
}

Ref<Toggle> ToggleGroup::chosen() const {
    for (auto& one : object().AllBelow<Toggle>(true))
        if (one->on) return one;
    return {};
}

Area ToggleGroup::MarkArea(const Toggle& toggle) const {
    Area area = toggle.rect().inParent();
    // An unset size is NaN, which doesn't even equal itself, hence `isnan`. Each axis is decided
    // alone, so a pill can have a fixed height and the toggle's width.
    const vec2 size(std::isnan(markSize.x) ? area.size().x : markSize.x,
                    std::isnan(markSize.y) ? area.size().y : markSize.y);
    const vec2 middle = area.middle() + markPlace;
    return {middle - size / 2.0f, middle + size / 2.0f};
}

void ToggleGroup::OnFrame() {
    slideProgress = std::min(slideProgress + Time::delta / slideSeconds, 1.0f);
    auto now = chosen();
    if (now == marked) return;
    // Without an earlier toggle there is nothing to slide from, so the first pill appears in its
    // place.
    if (marked) {
        from = MarkArea(*marked);
        slideProgress = 0;
    }
    marked = now;
}

void ToggleGroup::Draw(Painter& painter) const {
    if (!marked || !marked->isShown()) return;
    // Worked out again for each drawing, so the pill still arrives correctly if the toggle moves
    // meanwhile.
    const Area to = MarkArea(*marked);
    const float fraction = slideProgress < 1 ? Ease::At(Ease::OutCubic, slideProgress) : 1;
    DrawPanel(painter, {mix(from.low, to.low, fraction), mix(from.high, to.high, fraction)}, mark);
}
