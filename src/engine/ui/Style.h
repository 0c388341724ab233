#pragma once
#include "engine/base/Ease.h"
#include "engine/base/Fields.h"
#include "engine/object/Read.h"

#include <string>

enum class Font { Plain, Bold };

/// The style sheet, assets/style.json: colours, lengths and looks by name. Templates and code use these names; a file
/// may write a colour as "gold" and a length as "edge" wherever it may write one out.
///
///     panel.fill = "lit";
///     label.style = "title";
///     label.colour = Style::Colour("mint");
namespace Style {

::Colour Colour(std::string_view name);
float Length(std::string_view name); ///< of radii, spaces and sizes

std::string File(Font font);                 ///< of its letters
const std::vector<std::string>& Fallbacks(); ///< families for what these lack, the first one first

/// Read the sheet again: it has changed. What was made before keeps its looks.
void Forget();

} // namespace Style

/// One colour, or two with a soft change between them.
struct Fill {
    Colour top{0, 0, 0, 0}, bottom{0, 0, 0, 0};
    bool sideways = false; ///< `top` is the left one

    Fill() = default;
    Fill(Colour both) : top(both), bottom(both) {}
    Fill(Colour upper, Colour lower) : top(upper), bottom(lower) {}
    Fill(const char* name);

    bool seen() const { return top.a > 0 || bottom.a > 0; }
};

/// A shadow or a glow below a shape.
struct Halo {
    float down = 0, blur = 0;
    Colour colour{0, 0, 0, 0};
    FIELDS(down, blur, colour)

    Halo() = default;
    Halo(const char* name);
};

/// How letters look. Distances between letters are a share of their size.
struct TextStyle {
    Font font = Font::Plain;
    float size = 38, line = 54, spacing = 0;
    Colour colour;
    bool equal = false; ///< digits of one width, so that a running number doesn't tremble
    FIELDS(font, size, line, spacing, colour, equal)

    /// Whether words take the same room in both.
    bool Measures(const TextStyle& other) const {
        return font == other.font && size == other.size && line == other.line && spacing == other.spacing &&
               equal == other.equal;
    }

    TextStyle() = default;
    TextStyle(const char* name);
};

/// How a rounded shape looks: cards, pills, bars.
struct PanelKind {
    float radius = 0; ///< at most half of the shorter side
    Fill fill;
    Colour edge{0, 0, 0, 0};
    float edgeWidth = 2;
    Halo glow;
    FIELDS(radius, fill, edge, edgeWidth, glow)

    PanelKind() = default;
    PanelKind(const char* name);
};

/// How a button looks.
struct ButtonKind : PanelKind {
    float width = std::numeric_limits<float>::quiet_NaN(), height = width; ///< where its template gives none
    float padding = 44, gap = 16;                                          ///< beside and between icon and text
    TextStyle letters;
    Colour colour;
    float iconSize = 48;
    bool upright = false; ///< the icon stands above the text
    FIELDS_OF(PanelKind, width, height, padding, gap, letters, colour, iconSize, upright)

    ButtonKind() = default;
    ButtonKind(const char* name);
};

/// How something moves: from value to value, each way with its time.
struct Motion {
    std::vector<float> scale, alpha, up, time;
    std::vector<Colour> colour;
    Ease::Kind ease = Ease::OutQuad;
    float hold = 0, out = 0, every = 0;
    bool loop = false;
    FIELDS(scale, alpha, up, time, colour, ease, hold, out, every, loop)

    Motion() = default;
    Motion(const char* name);
};

// In files all of these are names of the sheet; a fill may also be a colour.
bool ReadValue(const Node& from, Fill& to);
bool ReadValue(const Node& from, Halo& to);
bool ReadValue(const Node& from, TextStyle& to);
bool ReadValue(const Node& from, PanelKind& to);
bool ReadValue(const Node& from, ButtonKind& to);
bool ReadValue(const Node& from, Motion& to);
