/*
 * Measures, aligns and draws a text. `@key` is looked up each time the text is measured or drawn,
 * through the function given to TranslateWith, so `text` itself keeps the key.
 */
#include "engine/ui/Text.h"

#include "engine/base/Global.h"
#include "engine/object/Register.h"
#include "engine/ui/Glyphs.h"

REGISTER(Text)

static Global<const std::string& (*)(std::string_view key)> translation;

void Text::TranslateWith(const std::string& (*translate)(std::string_view key)) { *translation = translate; }

std::string Text::Plain(const std::string& words) {
    constexpr const char* unseen = "\u2060";
    return words.starts_with('@') ? unseen + words : words;
}

// Returns either `text` itself or the translator's string, so the argument must outlive the
// result. Until a translator is set, "@best" is shown as it is.
const std::string& Text::Translated(const std::string& text) {
    return text.starts_with('@') && *translation ? (*translation)(std::string_view(text).substr(1)) : text;
}

float Text::preferredWidth() const { return ContentSize(Rect::unset).x; }
float Text::preferredHeight() const { return ContentSize(rect().size().x).y; }

bool Text::isRightToLeft() const {
    const auto& lines = unlimited.Of(Translated(text), *this).lines;
    return !lines.empty() && lines[0].isRightToLeft;
}

// The width is that of a single line even if the text wraps; only the height depends on `width`. A
// line of 280.4 units gives 281, so it still fits on one line in a rectangle of that width.
vec2 Text::ContentSize(float width) const {
    const std::string& words = Translated(text);
    const TextLayout& oneLine = unlimited.Of(words, *this);
    if (std::isnan(width) || ifLong < TextLayout::Wrap || oneLine.size.x <= width)
        return {std::ceil(oneLine.size.x), oneLine.size.y};
    return {std::ceil(oneLine.size.x), fitted.Of(words, *this, {width, ifLong}).size.y};
}

void Text::Draw(Painter& painter) const {
    if (text.empty() || colour.a <= 0) return;
    const Area area = rect().area();
    const TextLayout& layout = fitted.Of(Translated(text), *this, {area.size().x, ifLong});
    const float free = area.size().y - layout.size.y;
    // y points up, so the free room is taken off the top edge: with 40 units free, `Centre` starts
    // 20 lower and `Bottom` 40.
    const float top = area.high.y - free * (vertical == Top ? 0 : vertical == Centre ? 0.5f : 1);
    if (glow.colour.a > 0 && !layout.lines.empty()) {
        const float left = area.low.x + (area.size().x - layout.size.x) * float(align) / 2;
        const vec2 middle(left + layout.size.x / 2, top - layout.size.y / 2), half(layout.size.x / 2, size * 0.3f);
        painter.Box(middle - half, middle + half,
                    {.radius = half.y, .top = glow.colour, .bottom = glow.colour, .blur = glow.blur});
    }
    Glyphs::DrawText(painter, layout, *this, {area.low.x, top}, area.size().x, float(align) / 2, colour);
}
