#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/TextLayout.h"

/// Shows a text, or for `@key`, the text with that key in the player's language.
///
///     { "is": "Text", "style": "body", "text": "@best", "top": 48 }
///     { "name": "songName", "is": "Text", "style": "title", "top": 120 }
///
///     songName->text = song.name;
///     songName->colour.a = 0.5f;
///
/// Without a width, a text is as wide as its words.
class Text final : public Control, public TextStyle {
public:
    static constexpr bool allowsEmptyRefs = true;

    std::string text;
    TextStyle& style = *this; ///< sets the whole look at once: `label.style = "head"`

    /// `Start` is at the left in every language. The lines of an Arabic text are still aligned on the right.
    enum Align : int { Start, Middle, End };
    Align align = Start;
    enum Vertical : int { Top, Centre, Bottom };
    Vertical vertical = Centre;
    TextLayout::Overflow ifLong = TextLayout::Cut;
    Halo glow; ///< soft light behind the words
    FIELDS(style, text, font, size, line, spacing, colour, equal, align, vertical, ifLong, glow)

    float preferredWidth() const;  ///< width of the text on a single line
    float preferredHeight() const; ///< height of the text at its current width
    bool isRightToLeft() const;    ///< true for Arabic texts

    void Draw(Painter& painter) const override;
    vec2 ContentSize(float width) const override;

    /// Sets the function that finds texts in the player's language.
    static void TranslateWith(const std::string& (*translate)(std::string_view key));
    /// Protects words from outside the game, so that an @ at their start doesn't make them a key.
    static std::string Plain(const std::string& words);
    /// Returns a text as it is shown: `@key` becomes the text in the player's language.
    static const std::string& Translated(const std::string& text);

private:
    CachedTextLayout unlimited, fitted; ///< the text at its full width, and in the available room
};
