#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Writing.h"

/// A text of the interface.
///
///     { "name": "songName", "is": "Text", "style": "title", "text": "@song_name", "top": 48 }
///
///     songName->text = song.name;
///     songName->colour.a = 0.5f;
///
/// `@key` is the text of that key in the player's language. Without a width it is as wide as its words.
class Text final : public Control, public TextStyle {
public:
    static constexpr bool allowsEmptyRefs = true;

    std::string text;
    TextStyle& style = *this; ///< all of its look at once: `label.style = "head"`

    enum Align : int { Start, Middle, End }; ///< Start is right for what is read from the right
    Align align = Start;
    enum Vertical : int { Top, Centre, Bottom };
    Vertical vertical = Centre;
    Writing::Long ifLong = Writing::Cut;
    Halo glow; ///< soft light behind the words
    FIELDS(style, text, font, size, line, spacing, colour, equal, align, vertical, ifLong, glow)

    float preferredWidth() const;  ///< on one line
    float preferredHeight() const; ///< at its own width

    void Draw(Painter& painter) const override;
    vec2 Wanted(float width) const override;

    /// How the game finds the texts of its language.
    static void TranslateWith(const std::string& (*translate)(std::string_view key));
    /// Words from outside the game: an @ in front of them makes no key.
    static std::string Plain(const std::string& words);
    /// What is shown for a text that may be a key.
    static const std::string& Translated(const std::string& text);

private:
    Written natural, laid;
};
