#pragma once
#include "engine/ui/Style.h"

#include <cstdint>

struct hb_font_t;
struct FT_FaceRec_;

/// Finds a font for every character. The game's own fonts come first, then the system's.
namespace Fonts {

struct Face {
    uint16_t number = 0;
    hb_font_t* shapes = nullptr; ///< for placing letters; measures in the font's own units
    FT_FaceRec_* outlines = nullptr;
    float unitsPerEm = 1000;
    float ascent = 1, descent = 0; ///< distance from the baseline, as a fraction of the text's size

    bool Has(char32_t character) const;
};

const Face& Main(Font font);
/// Returns the face that draws this character. Tries the main font first, then `before` (the face of the previous
/// character), then all others.
const Face& FaceFor(char32_t character, Font font, const Face& before);
const Face& Get(uint16_t number);

} // namespace Fonts
