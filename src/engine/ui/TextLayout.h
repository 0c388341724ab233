#pragma once
#include "engine/ui/Style.h"

#include <limits>
#include <memory>

/// A text as a list of placed letters. Handles every script and both directions, and cuts or wraps long lines.
///
///     TextLayout layout("Salt on the Dial", style, {.width = 400});
///     layout.size.x
///
/// `<color=#FFD54A>…</color>` colours a part of the text. Anything else in angle brackets is shown as it is.
struct TextLayout {
    /// What happens to lines that are too long.
    enum Overflow : int {
        Cut,      ///< ends with "…"
        Shrink,   ///< shrinks, but not below 80%, then ends with "…"
        Wrap,     ///< continues on the next line
        WrapOnce, ///< continues on a second line, which ends with "…" if it is too long
    };
    struct Room {
        float width = std::numeric_limits<float>::infinity();
        Overflow ifLong = Cut;
        bool operator==(const Room&) const = default;
    };

    struct Letter {
        uint16_t face = 0;
        uint32_t glyph = 0;
        vec2 place{0};       ///< its start on the baseline, measured right and down from the text's upper left corner
        int16_t colour = -1; ///< index in `colours`; negative: the text's own colour
    };
    struct Line {
        size_t first = 0, end = 0; ///< indices in `letters`
        float width = 0;
        bool isRightToLeft = false;
    };

    std::vector<Letter> letters;
    std::vector<Line> lines;
    std::vector<Colour> colours;
    vec2 size{0};
    float scale = 1; ///< less than 1 if the text had to shrink

    /// Sets the player's language, such as "ja" or "zh-Hant". Some characters look different in different languages.
    static void SetLanguage(const std::string& language);

    TextLayout() = default;
    TextLayout(std::string_view text, const TextStyle& style, Room room);
};

/// Keeps a layout until its text, style or room changes. Controls that show the same words share one.
class CachedTextLayout {
public:
    const TextLayout& Of(const std::string& text, const TextStyle& style, TextLayout::Room room = {}) const;

private:
    struct Entry;
    mutable std::shared_ptr<const Entry> entry;
};
