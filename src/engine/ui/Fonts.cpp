/*
 * Chooses a font face for a character and opens font files on demand. `FaceFor` tries the main
 * font, then the face given as `before`, then remembered answers, the fallback families of the
 * style sheet, and last a slow search of the system. Opened faces go into one deque, and a face's
 * number is its index there, which is how `Get` finds it again.
 */
#include "engine/ui/Fonts.h"

#include "engine/base/Log.h"
#include "engine/store/Files.h"

#include <fontconfig/fontconfig.h>

#include <algorithm>
#include <deque>
#include <ft2build.h>
#include <hb-ot.h>
#include <map>
#include <memory>
#include <unordered_map>
#include FT_FREETYPE_H

namespace {

using Fonts::Face;

// Faces are never freed, because letters may still refer to them.
std::deque<Face>& Faces() {
    // A deque leaves its elements in place when it grows at the end, so the pointers handed out
    // stay valid. A vector would move them.
    static auto* faces = new std::deque<Face>;
    return *faces;
}

FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

const Face* OpenFace(const std::string& file, int index) {
    static auto& known = *new std::map<std::pair<std::string, int>, const Face*>;
    auto [place, isNew] = known.try_emplace({file, index}, nullptr);
    FT_Face outlines = nullptr;
    // A file that can't be opened stays in the map as nullptr, so later calls return at once
    // instead of trying it again.
    if (!isNew || FT_New_Face(Library(), file.c_str(), index, &outlines) != 0) return place->second;
    hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
    hb_face_t* shapes = hb_face_create(blob, unsigned(index));
    // HarfBuzz counts references: the face keeps the blob and the font keeps the face. Only our
    // own references are given up here and below.
    hb_blob_destroy(blob);
    Face face;
    // Must be read before the face is added, while the size still equals its future index.
    face.number = uint16_t(Faces().size());
    face.shapes = hb_font_create(shapes);
    hb_face_destroy(shapes);
    face.outlines = outlines;
    face.unitsPerEm = std::max<float>(outlines->units_per_EM, 1);
    face.ascent = float(outlines->ascender) / face.unitsPerEm;
    // FreeType gives the descender as a negative number below the baseline. With 1000 units per
    // em, -200 becomes a descent of 0.2.
    face.descent = -float(outlines->descender) / face.unitsPerEm;
    return place->second = &Faces().emplace_back(face);
}

/// Asks the system for a font of this family, or for any font that has the character. This is slow.
const Face* AskSystem(const char* family, char32_t character, Font font) {
    std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)> wanted(FcPatternCreate(), FcPatternDestroy);
    if (family) FcPatternAddString(wanted.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>(family));
    FcPatternAddInteger(wanted.get(), FC_WEIGHT, font == Font::Bold ? FC_WEIGHT_BOLD : FC_WEIGHT_MEDIUM);
    FcPatternAddBool(wanted.get(), FC_OUTLINE, FcTrue);
    if (character) {
        FcCharSet* characters = FcCharSetCreate();
        FcCharSetAddChar(characters, character);
        FcPatternAddCharSet(wanted.get(), FC_CHARSET, characters);
        FcCharSetDestroy(characters);
    }
    // Fontconfig expects both substitutions before a match: the first applies the user's
    // configuration, the second fills in what is still unset.
    FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result{};
    std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)> found(FcFontMatch(nullptr, wanted.get(), &result),
                                                                  FcPatternDestroy);
    FcChar8* file = nullptr;
    int index = 0;
    // The match is only the closest font, which may lack the wanted family or character. A caller
    // that depends on the character has to check it with `Has`. The file name belongs to `found`
    // and is valid only as long as that is.
    if (!found || FcPatternGetString(found.get(), FC_FILE, 0, &file) != FcResultMatch) return nullptr;
    FcPatternGetInteger(found.get(), FC_INDEX, 0, &index);
    // The low 16 bits number the face within the file. The higher ones select a named instance of
    // a variable font, which is not used here.
    return OpenFace(reinterpret_cast<const char*>(file), index & 0xffff);
}

const std::vector<const Face*>& Fallbacks(Font font) {
    static auto& known = *new std::array<std::vector<const Face*>, 2>;
    auto& faces = known[font == Font::Bold];
    if (faces.empty())
        for (const std::string& family : Style::FallbackFonts())
            if (auto* face = AskSystem(family.c_str(), 0, font)) faces.push_back(face);
    return faces;
}

const Face& OpenMainFont(Font font) {
    const std::string file = Style::FontFile(font);
    if (auto* own = OpenFace(Files::Assets("fonts/" + file).string(), 0)) return *own;
    Log::Error("{}: the font is missing", file);
    // Any font with the letter a will do, so that text stays readable without the game's own file.
    if (auto* other = AskSystem(nullptr, 'a', font)) return *other;
    throw std::runtime_error("this computer has no font at all");
}

} // namespace

bool Face::Has(char32_t character) const { return FT_Get_Char_Index(outlines, character) != 0; }

const Face& Fonts::Main(Font font) {
    static const Face* mains[2]{};
    auto& main = mains[font == Font::Bold];
    if (!main) main = &OpenMainFont(font);
    return *main;
}

const Face& Fonts::FaceFor(char32_t character, Font font, const Face& before) {
    const Face& main = Main(font);
    if (main.Has(character)) return main;
    // This comes ahead of the remembered answers, because it depends on the neighbouring text and
    // they must not.
    if (before.Has(character)) return before;
    static auto& known = *new std::unordered_map<uint32_t, const Face*>;
    // The key holds the character and the weight: A is 65, so its keys are 130, and 131 for bold.
    // The entry starts out as the main font, so a character that no font has is remembered too,
    // and the slow search runs only once for it.
    auto [place, isNew] = known.try_emplace(uint32_t(character) << 1 | (font == Font::Bold), &main);
    if (!isNew) return *place->second;
    for (const Face* face : Fallbacks(font))
        if (face->Has(character)) return *(place->second = face);
    if (auto* any = AskSystem(nullptr, character, font); any && any->Has(character)) place->second = any;
    return *place->second;
}

const Face& Fonts::Get(uint16_t number) { return Faces()[number]; }
