#pragma once
#include "engine/base/Ease.h"
#include "engine/base/Fields.h"
#include "engine/object/Read.h"

#include <string>

enum class Font { Plain, Bold };

/// The style sheet, assets/style.json, gives names to colours, lengths and looks. Code uses these names, and templates
/// may write "gold" for any colour and "edge" for any length.
///
///     panel.fill = "lit";
///     label.style = "title";
///     label.colour = Style::Colour("mint");
namespace Style {

::Colour Colour(std::string_view name);
float Length(std::string_view name); ///< a radius, space or size in canvas units, or a fraction such as "disabled"

std::string FontFile(Font font);
/// Returns font families for characters that the game's fonts lack, best first.
const std::vector<std::string>& FallbackFonts();

/// Reads the sheet again when it is next needed. Existing controls keep their look.
void Reload();

} // namespace Style

/// One colour, or a gradient between two.
struct Fill {
    Colour top{0, 0, 0, 0}, bottom{0, 0, 0, 0};
    bool isHorizontal = false; ///< from left to right; `top` is the left colour

    Fill() = default;
    Fill(Colour both) : top(both), bottom(both) {}
    Fill(Colour upper, Colour lower) : top(upper), bottom(lower) {}
    Fill(const char* name);

    bool isVisible() const { return top.a > 0 || bottom.a > 0; }
};

/// A shadow or glow behind a shape.
struct Halo {
    float down = 0, blur = 0; ///< how far it is shifted down, and how far its edge fades out, in units
    Colour colour{0, 0, 0, 0};
    FIELDS(down, blur, colour)

    Halo() = default;
    Halo(const char* name);
};

/// How letters look. `line` is the height of a line. `spacing` is extra room between letters, as a fraction of their
/// size.
struct TextStyle {
    Font font = Font::Plain;
    float size = 38, line = 54, spacing = 0;
    Colour colour;
    bool equal = false; ///< gives all digits the same width, so that changing numbers don't wobble
    FIELDS(font, size, line, spacing, colour, equal)

    /// True if nothing but the colour differs.
    bool HasSameLayout(const TextStyle& other) const {
        return font == other.font && size == other.size && line == other.line && spacing == other.spacing &&
               equal == other.equal;
    }

    TextStyle() = default;
    TextStyle(const char* name);
};

/// How a rounded shape looks, such as a card, a pill or a bar.
struct PanelKind {
    float radius = 0; ///< corner radius; at most half the shorter side
    Fill fill;
    Colour edge{0, 0, 0, 0};
    float edgeWidth = 2;
    Halo glow;
    FIELDS(radius, fill, edge, edgeWidth, glow)

    PanelKind() = default;
    PanelKind(const char* name);
};

struct ButtonKind : PanelKind {
    float width = std::numeric_limits<float>::quiet_NaN(), height = width; ///< used if the template sets no size
    float padding = 44, gap = 16; ///< space at both ends, and between icon and text
    TextStyle letters;
    Colour colour;
    float iconSize = 48;
    bool upright = false; ///< puts the icon above the text
    FIELDS_OF(PanelKind, width, height, padding, gap, letters, colour, iconSize, upright)

    ButtonKind() = default;
    ButtonKind(const char* name);
};

/// An animation. `scale`, `alpha`, `up` and `colour` list the values that it goes through, and `time` the seconds for
/// each step.
struct Motion {
    std::vector<float> scale, alpha, up, time; ///< `up` is in units
    std::vector<Colour> colour;
    Ease::Kind ease = Ease::OutQuad;
    float hold = 0;  ///< seconds it stays before it fades out
    float out = 0;   ///< seconds it takes to fade out
    float every = 0; ///< seconds between objects that play it in turn
    bool loop = false;
    FIELDS(scale, alpha, up, time, colour, ease, hold, out, every, loop)

    Motion() = default;
    Motion(const char* name);
};

// In templates, values of these types are names from the style sheet. A fill may also be a colour.
bool ReadValue(const Node& from, Fill& to);
bool ReadValue(const Node& from, Halo& to);
bool ReadValue(const Node& from, TextStyle& to);
bool ReadValue(const Node& from, PanelKind& to);
bool ReadValue(const Node& from, ButtonKind& to);
bool ReadValue(const Node& from, Motion& to);
