#pragma once
#include "engine/ui/Style.h"

#include <cstdint>

struct hb_font_t;
struct FT_FaceRec_;

/// The letters that the computer has. The game's own fonts come first; what they lack, a font that has it.
namespace Fonts {

struct Face {
    uint16_t number = 0;
    hb_font_t* shapes = nullptr; ///< in the font's own units
    FT_FaceRec_* outlines = nullptr;
    float units = 1000;            ///< that are as high as the text's size
    float ascent = 1, descent = 0; ///< from the base line, shares of the text's size

    bool Has(char32_t character) const;
};

const Face& Main(Font font);
/// The one that draws this character. `before` draws the one in front of it, and goes on where it can.
const Face& For(char32_t character, Font font, const Face& before);
const Face& Get(uint16_t number);

} // namespace Fonts
