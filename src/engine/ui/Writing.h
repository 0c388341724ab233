#pragma once
#include "engine/ui/Style.h"

#include <limits>
#include <memory>

/// Text turned into letters at their places: every script, both directions, cut or wrapped to its room.
///
///     Writing writing("Salt on the Dial", style, {.room = 400});
///     writing.size.x
///
/// `<color=#FFD54A>…</color>` colours a part; anything else shows as written.
struct Writing {
    /// What happens to a line that is longer than its room.
    enum Long : int {
        Cut,    ///< it ends in "…"
        Shrink, ///< it becomes smaller, down to 80 %, and only then ends in "…"
        Wrap,   ///< it goes on in the next line
    };
    struct Room {
        float width = std::numeric_limits<float>::infinity();
        Long ifLong = Cut;
        bool operator==(const Room&) const = default;
    };

    struct Letter {
        uint16_t face = 0;
        uint32_t glyph = 0;
        vec2 place{0};       ///< on the base line, to the right and down from the upper left corner
        int16_t colour = -1; ///< in `colours`; below 0: that of the text
    };
    struct Line {
        size_t first = 0, end = 0; ///< its letters
        float width = 0;
        bool toLeft = false; ///< it is read from the right
    };

    std::vector<Letter> letters;
    std::vector<Line> lines;
    std::vector<Colour> colours;
    vec2 size{0};
    float scale = 1; ///< below 1 when it had to shrink

    /// The reader's language, as "ja" or "zh-Hant": some signs look different in each.
    static void ReadIn(const std::string& language);

    Writing() = default;
    Writing(std::string_view text, const TextStyle& style, Room room);
};

/// Keeps what was written until something about it changes. Equal words are written once for all that show them.
class Written {
public:
    const Writing& Of(const std::string& text, const TextStyle& style, Writing::Room room = {}) const;

private:
    struct Words;
    mutable std::shared_ptr<const Words> words;
};
