/*
 * Turns a text into letters placed on lines: it takes out the colour tags, finds the reading order
 * and fonts, shapes the letters with HarfBuzz, and wraps, shrinks or cuts what is too wide.
 * `TextLayout` hands the untagged characters to a `Typesetter`, which makes a `Paragraph` for each
 * stretch between line feeds and appends the finished lines to the layout. A paragraph splits
 * itself into pieces once, in its constructor, and shapes them anew for each line it places.
 * `CachedTextLayout` looks for a finished layout in a table shared by the whole program before it
 * makes one. The reader's language affects shaping, so cached layouts made for another language no
 * longer suit.
 */
#include "engine/ui/TextLayout.h"

#include "engine/base/Letters.h"
#include "engine/ui/Fonts.h"

#include <algorithm>
#include <fribidi.h>
#include <hb.h>
#include <span>
#include <unordered_map>

namespace {

// `equalDigitWidth` is a fraction of the text's size: at size 50, a digit of an `equal` style
// takes 31 units, before any spacing.
constexpr float equalDigitWidth = 0.62f, minScale = 0.8f;
constexpr char32_t ellipsis = U'…';

hb_language_t readerLanguage = HB_LANGUAGE_INVALID;

struct Character {
    char32_t letter;
    // Index in the list of colours, or -1 for the text's own colour.
    int16_t colour;
};

/// Removes the colour tags from a text and collects their colours.
std::vector<Character> TakeOutColours(std::string_view text, std::vector<Colour>& colours) {
    constexpr std::string_view begins = "<color=", ends = "</color>";
    std::vector<Character> result;
    // A stack, so that tags can nest: a closing tag brings back the colour around it. The -1 at
    // the bottom is the text's own colour and stays there.
    std::vector<int16_t> open{-1};
    while (!text.empty()) {
        // Searching from 1 lets a `<` that begins no valid tag pass as a letter, and guarantees
        // progress. "a<b" is taken as "a" and then "<b".
        size_t next = text.find('<', 1);
        // A closing tag with nothing to close falls through and is shown as text.
        if (text.starts_with(ends) && open.size() > 1) {
            open.pop_back();
            text.remove_prefix(ends.size());
            continue;
        }
        size_t close = text.starts_with(begins) ? text.find('>') : text.npos;
        auto colour =
            close == text.npos ? std::nullopt : Colour::Parse(text.substr(begins.size(), close - begins.size()));
        if (colour) {
            open.push_back(int16_t(colours.size()));
            colours.push_back(*colour);
            text.remove_prefix(close + 1);
            continue;
        }
        for (char32_t letter : Letters::Characters(text.substr(0, next))) result.push_back({letter, open.back()});
        // In the last stretch `next` is npos, and `remove_prefix` must not go past the end.
        text.remove_prefix(std::min(next, text.size()));
    }
    return result;
}

bool IsDigit(char32_t letter) { return letter >= '0' && letter <= '9'; }
// The zero-width space U+200B counts too, so it allows a line break in a text without visible
// spaces.
bool IsBlank(char32_t letter) { return letter == ' ' || letter == '\t' || letter == 0x3000 || letter == 0x200b; }

/// True if a line can break before and after this character, as in Chinese and Japanese, but not in Korean.
bool BreaksAnywhere(char32_t letter) {
    // Hangul syllables, U+AC00 to U+D7A3, lie in the gap between the first two ranges.
    return (letter >= 0x2e80 && letter < 0xa000) || (letter >= 0xf900 && letter < 0xfb00) ||
           (letter >= 0xff00 && letter < 0xff65) || letter >= 0x20000;
}
bool NeverStartsLine(char32_t letter) {
    constexpr std::u32string_view closing = U"、。，．！？）」』】》〉：；・ー々…%ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    return closing.find(letter) != std::u32string_view::npos;
}
bool NeverEndsLine(char32_t letter) {
    return std::u32string_view(U"（「『【《〈").find(letter) != std::u32string_view::npos;
}

/// True if no line may break between these characters: accents stay with their letter, and some Thai vowels with the
/// next letter.
bool BelongTogether(char32_t before, char32_t after) {
    const auto kind = hb_unicode_general_category(hb_unicode_funcs_get_default(), after);
    return kind == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK || kind == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK ||
           (before >= 0x0e40 && before <= 0x0e44);
}

/// Letters from left to right, as they appear on the screen.
struct PlacedLine {
    std::vector<TextLayout::Letter> letters;
    float width = 0;
    bool isRightToLeft = false;
};

/// Breaks a paragraph into lines, and places the letters of each line.
class Paragraph {
public:
    // Keeps references to the text and the style, so both must outlive the paragraph. An empty
    // text gets no pieces, and is placed as a line without letters and with width 0.
    Paragraph(std::span<const Character> newText, const TextStyle& newStyle) : text(newText), style(newStyle) {
        if (text.empty()) return;
        const auto count = FriBidiStrIndex(text.size());
        std::vector<FriBidiChar> letters;
        for (const Character& one : text) letters.push_back(one.letter);
        std::vector<FriBidiCharType> types(text.size());
        std::vector<FriBidiBracketType> brackets(text.size());
        levels.resize(text.size());
        fribidi_get_bidi_types(letters.data(), count, types.data());
        fribidi_get_bracket_types(letters.data(), count, types.data(), brackets.data());
        // Leaves the direction to FriBidi, which takes it from the first letter that has one and
        // writes it back in the call below. That call returns 0 if it fails.
        FriBidiParType direction = FRIBIDI_PAR_ON;
        if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data()))
            throw std::bad_alloc();
        isRightToLeft = FRIBIDI_IS_RTL(direction);
        FindPieces();
    }

    enum Where { BetweenWords, Anywhere };

    /// Returns where to break a line that starts at `from`, so that it fits into the width.
    size_t Break(size_t from, float width, Where where = BetweenWords) {
        if (advances.empty()) Measure();
        float used = 0;
        // The last place where the line may break, or `from` if there is none yet. If each
        // character of "ab cd" is 30 wide and the width is 100, `best` becomes 3 at "c", which
        // brings the line to 120, so the line ends before "c".
        size_t best = from;
        for (size_t i = from; i < text.size(); ++i) {
            if (i > from && (where == Anywhere || MayBreak(i))) best = i;
            used += advances[i];
            // Blanks may stick out past the width, because `LastWordEnd` trims them from the line
            // anyway.
            if (used <= width || IsBlank(text[i].letter)) continue;
            if (best > from) return best;
            while (i > from && BelongTogether(text[i - 1].letter, text[i].letter)) --i;
            // A word wider than the whole line breaks inside. At least one character is taken,
            // even if it doesn't fit, or `Wrap` would never end.
            return std::max(i, from + 1);
        }
        return text.size();
    }

    /// Returns these characters as one line, in the order in which they are shown.
    PlacedLine PlaceLine(size_t from, size_t end, float size) const {
        std::vector<Piece> line;
        for (Piece piece : pieces) {
            piece.from = std::max(piece.from, from);
            piece.end = std::min(piece.end, end);
            if (piece.from < piece.end) line.push_back(piece);
        }
        // Pieces are in reading order, and this puts them in screen order: from the highest level
        // down to 1, every run of pieces at or above that level is reversed. Levels 1, 2, 1 (a
        // number between Hebrew words) first reverse the number alone, then all three, so the last
        // piece comes first on the left. The letters within a piece need no reversing, because
        // HarfBuzz returns them from left to right.
        FriBidiLevel highest = 0;
        for (const Piece& piece : line) highest = std::max(highest, piece.level);
        for (; highest > 0; --highest)
            for (auto first = line.begin(); first != line.end();) {
                first = std::find_if(first, line.end(), [&](auto& piece) { return piece.level >= highest; });
                auto last = std::find_if(first, line.end(), [&](auto& piece) { return piece.level < highest; });
                std::reverse(first, last);
                first = last;
            }
        PlacedLine placed;
        placed.isRightToLeft = isRightToLeft;
        for (const Piece& piece : line)
            Shape(piece, [&](const hb_glyph_info_t& info, vec2 shift, float advance) {
                // After shaping, `codepoint` holds the glyph's number in its font, and `cluster`
                // the index in `text` that `Shape` passed in. The height is still relative to the
                // baseline; `AddLine` adds the rest.
                placed.letters.push_back({piece.face->number, info.codepoint, vec2(placed.width, 0) + shift * size,
                                          text[info.cluster].colour});
                placed.width += advance * size;
            });
        return placed;
    }

private:
    /// Neighbouring characters with the same font, script and direction.
    struct Piece {
        size_t from, end;
        const Fonts::Face* face;
        hb_script_t script;
        FriBidiLevel level;
    };

    void FindPieces() {
        auto* unicode = hb_unicode_funcs_get_default();
        const Fonts::Face* face = &Fonts::Main(style.font);
        hb_script_t script = HB_SCRIPT_COMMON;
        for (size_t i = 0; i < text.size(); ++i) {
            const char32_t letter = text[i].letter;
            // Blanks keep the font of the letter before them, so that a space doesn't split a
            // piece.
            if (!IsBlank(letter)) face = &Fonts::FaceFor(letter, style.font, *face);
            hb_script_t own = hb_unicode_script(unicode, letter);
            bool isNeutral = own == HB_SCRIPT_COMMON || own == HB_SCRIPT_INHERITED;
            if (!isNeutral) script = own;
            // Digits and punctuation belong to no script, so they join whatever piece they follow.
            // A piece that starts with them takes the script of its first real letter: in "(Hi",
            // the bracket starts a common piece, and "H" makes it Latin.
            if (!pieces.empty() && pieces.back().face == face && pieces.back().level == levels[i] &&
                (isNeutral || pieces.back().script == script || pieces.back().script == HB_SCRIPT_COMMON)) {
                pieces.back().end = i + 1;
                if (!isNeutral) pieces.back().script = script;
            } else {
                pieces.push_back({i, i + 1, face, isNeutral ? HB_SCRIPT_COMMON : script, levels[i]});
            }
        }
    }

    /// Calls `each` with every glyph, its distance from the pen, and how far the pen moves. Both are fractions of the
    /// text's size.
    template <class Each>
    void Shape(const Piece& piece, Each&& each) const {
        // One buffer serves all calls, so `each` must not shape anything itself, and only one
        // thread at a time may lay out text.
        static hb_buffer_t* const buffer = hb_buffer_create();
        hb_buffer_clear_contents(buffer);
        // `hb_buffer_add` doesn't set the content type, and shaping needs it.
        hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
        // The whole paragraph's indices serve as clusters, so that glyphs can be traced back to
        // their character, even after ligatures or reordering.
        for (size_t i = piece.from; i < piece.end; ++i) hb_buffer_add(buffer, text[i].letter, unsigned(i));
        // Odd levels run from right to left.
        hb_buffer_set_direction(buffer, piece.level & 1 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        hb_buffer_set_script(buffer, piece.script);
        hb_buffer_set_language(buffer, readerLanguage);
        // Fills in only what is still unset, such as the language before the first `SetLanguage`.
        // The direction and the script from above stay.
        hb_buffer_guess_segment_properties(buffer);
        hb_shape(piece.face->shapes, buffer, nullptr, 0);
        unsigned count = 0;
        const auto* infos = hb_buffer_get_glyph_infos(buffer, &count);
        const auto* places = hb_buffer_get_glyph_positions(buffer, &count);
        // Extra spacing would tear joined letters apart, so right-to-left scripts and Devanagari
        // get none.
        const bool joins = hb_script_get_horizontal_direction(piece.script) == HB_DIRECTION_RTL ||
                           piece.script == HB_SCRIPT_DEVANAGARI;
        for (unsigned i = 0; i < count; ++i) {
            // HarfBuzz measures upwards, but a layout measures downwards.
            vec2 shift = vec2(places[i].x_offset, -places[i].y_offset) / piece.face->unitsPerEm;
            float advance = float(places[i].x_advance) / piece.face->unitsPerEm;
            // Centres the digit in its fixed width: one that is 0.5 wide moves right by 0.06 and
            // then takes up 0.62.
            if (style.equal && IsDigit(text[infos[i].cluster].letter)) {
                shift.x += (equalDigitWidth - advance) / 2;
                advance = equalDigitWidth;
            }
            // Accents usually have no advance of their own. Spacing them would push the next
            // letter away.
            if (advance > 0 && !joins) advance += style.spacing;
            each(infos[i], shift, advance);
        }
    }

    void Measure() {
        advances.resize(text.size());
        for (const Piece& piece : pieces)
            Shape(piece, [&](const hb_glyph_info_t& info, vec2, float advance) {
                // Several glyphs can share a character, so their widths add up. The width of a
                // ligature goes to its first character, and the others keep 0. These widths ignore
                // the layout's scale.
                advances[info.cluster] += advance * style.size;
            });
    }

    bool MayBreak(size_t i) const {
        const char32_t before = text[i - 1].letter, after = text[i].letter;
        // A break comes after the blanks, not before them, so the next line starts with a word.
        if (IsBlank(after)) return false;
        return IsBlank(before) || before == '-' || before == U'–' || before == U'—' ||
               ((BreaksAnywhere(before) || BreaksAnywhere(after)) && !NeverStartsLine(after) && !NeverEndsLine(before));
    }

    std::span<const Character> text;
    const TextStyle& style;
    bool isRightToLeft = false;
    std::vector<FriBidiLevel> levels;
    std::vector<Piece> pieces;
    std::vector<float> advances; ///< width of each character; only measured if the text wraps
};

/// Fills a layout with the lines of a text.
class Typesetter {
public:
    Typesetter(TextLayout& newLayout, const TextStyle& newStyle, const TextLayout::Room& newRoom)
        : layout(newLayout), style(newStyle), room(newRoom) {}

    /// Returns false if the text had to shrink. In that case, call it again, because all lines share one scale.
    bool Fill(std::span<const Character> text) {
        // `scale` and `colours` are left alone: the scale has to survive from one attempt to the
        // next, and the colours were collected before the first.
        layout.letters.clear();
        layout.lines.clear();
        layout.size = vec2(0);
        // Ends only after a paragraph that no line feed follows. An empty text therefore still
        // gives one empty line, and a final line feed adds another.
        for (auto begin = text.begin();;) {
            const auto end = std::ranges::find(begin, text.end(), U'\n', &Character::letter);
            if (!Add({begin, end})) return false;
            if (end == text.end()) return true;
            begin = end + 1;
        }
    }

private:
    /// Adds a paragraph. If it has to shrink, changes only the scale and returns false.
    bool Add(std::span<const Character> text) {
        Paragraph paragraph(text, style);
        // Relies on the order of `Overflow`: `Wrap` and `WrapOnce` come last.
        if (room.ifLong >= TextLayout::Wrap && !std::isinf(room.width)) {
            Wrap(paragraph, text);
            return true;
        }
        const PlacedLine line = paragraph.PlaceLine(0, text.size(), style.size * layout.scale);
        // Half a unit of tolerance, so that a line shrunk to exactly the room isn't found too long
        // again because of rounding.
        const bool isTooLong = line.width > room.width + 0.5f;
        if (isTooLong && room.ifLong == TextLayout::Shrink && layout.scale > minScale) {
            // A line of 500 in a room of 450 gives a scale of 0.9. In a room of 300 it would be
            // 0.6, so it stops at 0.8, and the next attempt cuts the line off. The scale falls
            // with each attempt and has a lower limit, so the attempts come to an end.
            layout.scale = std::max(layout.scale * room.width / line.width, minScale);
            return false;
        }
        AddLine(isTooLong ? CutOff(paragraph, text) : line);
        return true;
    }

    void Wrap(Paragraph& paragraph, std::span<const Character> text) {
        size_t from = 0;
        // Runs at least once, so that an empty paragraph still takes up a line.
        do {
            const size_t next = paragraph.Break(from, room.width);
            // This is the second line, and the text goes on after it. `CutOff` measures from the
            // start of its paragraph, so the rest needs a paragraph of its own.
            if (room.ifLong == TextLayout::WrapOnce && from > 0 && next < text.size()) {
                const auto rest = text.subspan(from);
                Paragraph lastLine(rest, style);
                return AddLine(CutOff(lastLine, rest));
            }
            AddLine(paragraph.PlaceLine(from, LastWordEnd(text, from, next), style.size));
            from = next;
        } while (from < text.size());
    }

    /// Returns as much of the text as fits, with "…" at the end.
    PlacedLine CutOff(Paragraph& paragraph, std::span<const Character> text) const {
        // `Break` measures at full size, so the room is enlarged instead: 300 at a scale of 0.8
        // becomes 375. This first guess ignores the "…", so characters are dropped until the line
        // fits with it.
        for (size_t end = paragraph.Break(0, room.width / layout.scale, Paragraph::Anywhere);; --end) {
            end = LastWordEnd(text, 0, end);
            std::vector<Character> kept(text.begin(), text.begin() + ptrdiff_t(end));
            // The "…" takes the colour of the letter before it.
            kept.push_back({ellipsis, end > 0 ? kept.back().colour : int16_t(-1)});
            PlacedLine line = Paragraph(kept, style).PlaceLine(0, kept.size(), style.size * layout.scale);
            // With no characters left, the "…" is returned even if it is too wide itself.
            if (line.width <= room.width || end == 0) return line;
        }
    }

    static size_t LastWordEnd(std::span<const Character> text, size_t from, size_t end) {
        while (end > from && IsBlank(text[end - 1].letter)) --end;
        return end;
    }

    void AddLine(const PlacedLine& line) {
        // The main font sets the baseline even if other fonts supply the letters, so lines stay
        // evenly spaced.
        const Fonts::Face& main = Fonts::Main(style.font);
        const float middle = (float(layout.lines.size()) + 0.5f) * style.line;
        // With a line height of 40, a size of 30, an ascent of 0.9 and a descent of 0.3, the first
        // baseline is at 20 + 0.6 * 30 / 2 = 29. Shrinking moves the baseline, but not the line
        // height.
        const float base = middle + (main.ascent - main.descent) * style.size * layout.scale / 2;
        const size_t first = layout.letters.size();
        for (TextLayout::Letter letter : line.letters) {
            letter.place.y += base;
            layout.letters.push_back(letter);
        }
        layout.lines.push_back({first, layout.letters.size(), line.width, line.isRightToLeft});
        layout.size = {std::max(layout.size.x, line.width), float(layout.lines.size()) * style.line};
    }

    TextLayout& layout;
    const TextStyle& style;
    const TextLayout::Room& room;
};

} // namespace

void TextLayout::SetLanguage(const std::string& language) {
    // HarfBuzz returns the same pointer for the same language, so `Suits` can compare pointers.
    // Layouts made earlier stay as they are until `Of` is next called.
    readerLanguage = hb_language_from_string(language.c_str(), -1);
}

TextLayout::TextLayout(std::string_view source, const TextStyle& style, Room room) {
    const std::vector<Character> all = TakeOutColours(source, colours);
    Typesetter typesetter(*this, style, room);
    while (!typesetter.Fill(all)) {
    }
}

/// A layout, and the text it was made from.
struct CachedTextLayout::Entry {
    std::string text;
    TextStyle style;
    TextLayout::Room room;
    TextLayout layout;
    hb_language_t language = readerLanguage;

    /// True if this layout is also right for the given text, style and room.
    bool Suits(const std::string& newText, const TextStyle& newStyle, const TextLayout::Room& newRoom) const {
        // A layout made without a limit also serves any room that it fits into, whatever `ifLong`
        // says: one that is 180 wide suits a room of 200.
        const bool fits = std::isinf(room.width) && layout.size.x <= newRoom.width;
        return (room == newRoom || fits) && style.HasSameLayout(newStyle) && text == newText &&
               language == readerLanguage;
    }

    static std::shared_ptr<const Entry> Find(const std::string& text, const TextStyle& style,
                                             const TextLayout::Room& room);
};

std::shared_ptr<const CachedTextLayout::Entry>
CachedTextLayout::Entry::Find(const std::string& text, const TextStyle& style, const TextLayout::Room& room) {
    // Never destroyed, so it can still be used while the program exits. One key can have several
    // entries, for other styles and rooms or for texts with the same hash.
    static auto& known = *new std::unordered_multimap<size_t, std::shared_ptr<const Entry>>;
    static size_t maxEntries = 2000;
    const size_t key = std::hash<std::string>()(text);
    for (auto [one, end] = known.equal_range(key); one != end; ++one)
        if (one->second->Suits(text, style, room)) return one->second;
    if (known.size() >= maxEntries) {
        // Drops the layouts that nobody but this table holds.
        std::erase_if(known, [](auto& one) { return one.second.use_count() == 1; });
        // If 1500 entries are still in use, the next clean-up waits until there are 3000.
        // Otherwise, a table full of used entries would be searched for every new text.
        maxEntries = std::max(maxEntries, known.size() * 2);
    }
    // Calls itself only once, because the inner call has no limit on the width.
    if (!std::isinf(room.width)) // most texts fit, and then look the same as without a limit
        if (auto free = Find(text, style, {}); free->Suits(text, style, room)) return free;
    return known.emplace(key, std::make_shared<Entry>(text, style, room, TextLayout(text, style, room)))->second;
}

const TextLayout& CachedTextLayout::Of(const std::string& text, const TextStyle& style, TextLayout::Room room) const {
    // Most calls end with this comparison if the text stays the same. The returned reference holds
    // until a later call replaces the entry.
    if (!entry || !entry->Suits(text, style, room)) entry = Entry::Find(text, style, room);
    return entry->layout;
}
