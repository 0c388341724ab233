/*
 * Reads style.json into one sheet of named colours, lengths and looks, and answers lookups by name
 * from it. The first lookup reads the whole file through TheSheet, and the sheet then stays until
 * Style::Reload drops it. Constructors that take an unknown name warn and use a default, whereas
 * the ReadValue functions return false and leave their target alone. The sheet's own entries are
 * read with these functions too, so reading calls back into TheSheet.
 */
#include "engine/ui/Style.h"

#include "engine/base/Log.h"
#include "engine/store/Files.h"

#include <map>

namespace {

template <class T>
using Entries = std::map<std::string, T, std::less<>>;

struct FontNames {
    std::string bold, plain;
    std::vector<std::string> fallback;
    FIELDS(bold, plain, fallback)
};

struct Sheet {
    FontNames fonts;
    Entries<Colour> colours;
    Entries<float> lengths;
    Entries<Fill> fills;
    Entries<TextStyle> texts;
    Entries<Halo> glows;
    Entries<PanelKind> panels;
    Entries<ButtonKind> buttons;
    Entries<Motion> motions;
};

std::unique_ptr<Sheet> sheet; ///< set before it is read completely, because entries can refer to earlier ones

// Reads each entry into the field whose name matches. An unknown field or a bad value is logged
// and the loop goes on, so one mistake doesn't cost the rest of the record.
template <class T>
void ReadRecord(const Node& from, T& to) {
    for (const Node& entry : from.items) {
        bool isKnown = false, fits = false;
        to.EachField([&](const char* name, auto& member) {
            if (!Names::Same(name, entry.key)) return;
            isKnown = true;
            fits = ReadValue(entry, member);
        });
        if (!isKnown) Log::Error("{}: unknown field \"{}\"", entry.where(), entry.key);
        if (isKnown && !fits) Log::Error("{}: \"{}\" can't have this value", entry.where(), entry.key);
    }
}

// Overload resolution prefers this to the template for a `Fill`. With "left", the second key must
// be "right"; without it, the pair is "top" and "bottom". So "left" with "bottom" is an error.
void ReadRecord(const Node& from, Fill& to) {
    const Node* left = from.Get("left");
    const Node *first = left ? left : from.Get("top"), *second = from.Get(left ? "right" : "bottom");
    to.isHorizontal = left;
    if (!first || !second || !ReadValue(*first, to.top) || !ReadValue(*second, to.bottom))
        Log::Error("{}: a fill needs two colours", from.where());
}

template <class T>
void ReadSection(const Node& whole, std::string_view name, Entries<T>& to) {
    const Node* section = whole.Get(name);
    if (!section) return;
    for (const Node& entry : section->items) {
        T value{};
        if constexpr (std::is_same_v<T, Colour> || std::is_same_v<T, float>) {
            if (!ReadValue(entry, value)) Log::Error("{}: \"{}\" can't have this value", entry.where(), entry.key);
        } else {
            ReadRecord(entry, value);
        }
        // If a name comes twice, the later value wins. An entry that couldn't be read is stored as
        // well, so its name counts as known.
        to.insert_or_assign(entry.key, std::move(value));
    }
}

Sheet& TheSheet() {
    if (sheet) return *sheet;
    // With `sheet` still null, the lookups made while reading would start to read the file again,
    // without end. It also stays set after a failure, so the error is logged once and not at each
    // lookup.
    sheet = std::make_unique<Sheet>();
    auto text = Files::Read(Files::Assets("style.json"));
    auto node = text ? Node::Parse(*text, "style.json") : std::nullopt;
    if (!node) {
        Log::Error("style.json: can't be read, so everything looks bare");
        return *sheet;
    }
    if (auto* fonts = node->Get("fonts")) ReadRecord(*fonts, sheet->fonts);
    ReadSection(*node, "colours", sheet->colours);
    // The four sections share one map, so a name in "spaces" replaces the same name from "radii".
    for (auto section : {"radii", "spaces", "sizes", "shares"}) ReadSection(*node, section, sheet->lengths);
    // The order matters: fills use colours, panels use fills and glows, and buttons use texts as
    // well.
    ReadSection(*node, "fills", sheet->fills);
    ReadSection(*node, "texts", sheet->texts);
    ReadSection(*node, "glows", sheet->glows);
    ReadSection(*node, "panels", sheet->panels);
    ReadSection(*node, "buttons", sheet->buttons);
    ReadSection(*node, "motions", sheet->motions);
    return *sheet;
}

template <class T>
std::optional<T> Find(const Entries<T>& in, std::string_view name) {
    auto found = in.find(name);
    return found == in.end() ? std::nullopt : std::optional(found->second);
}

std::optional<Colour> FindColour(std::string_view name) { return Find(TheSheet().colours, name); }
std::optional<float> FindLength(std::string_view name) {
    // NaN means an unset length, as in `ButtonKind::width`. This test comes first, so a sheet
    // entry called "none" is never found.
    if (name == "none") return std::numeric_limits<float>::quiet_NaN();
    return Find(TheSheet().lengths, name);
}

// A fill in the sheet wins over a colour of the same name. A colour becomes a `Fill` with two
// equal ends.
std::optional<Fill> FindFill(std::string_view name) {
    if (auto fill = Find(TheSheet().fills, name)) return fill;
    auto colour = Colour::Parse(name);
    if (!colour) colour = FindColour(name);
    return colour ? std::optional<Fill>(*colour) : std::nullopt;
}

template <class T>
T ValueOrDefault(std::optional<T> found, std::string_view name) {
    if (!found) Log::Warning("style.json: unknown name \"{}\"", name);
    return found.value_or(T());
}

template <class T>
bool Assign(std::optional<T> found, T& to) {
    if (found) to = *found;
    return found.has_value();
}

const bool isRegistered = [] {
    namedValues = {FindColour, FindLength};
    return true;
}();

} // namespace

Colour Style::Colour(std::string_view name) {
    auto colour = ::Colour::Parse(name);
    // Without a leading #, the sheet alone decides, even if Parse accepts the word.
    return colour && name.starts_with('#') ? *colour : ValueOrDefault(FindColour(name), name);
}
float Style::Length(std::string_view name) { return ValueOrDefault(FindLength(name), name); }
std::string Style::FontFile(Font font) { return font == Font::Bold ? TheSheet().fonts.bold : TheSheet().fonts.plain; }
// The list belongs to the sheet, so the reference is valid only until `Reload`.
const std::vector<std::string>& Style::FallbackFonts() { return TheSheet().fonts.fallback; }
void Style::Reload() { sheet.reset(); }

Fill::Fill(const char* name) : Fill(ValueOrDefault(FindFill(name), name)) {}
Halo::Halo(const char* name) : Halo(ValueOrDefault(Find(TheSheet().glows, name), name)) {}
TextStyle::TextStyle(const char* name) : TextStyle(ValueOrDefault(Find(TheSheet().texts, name), name)) {}
PanelKind::PanelKind(const char* name) : PanelKind(ValueOrDefault(Find(TheSheet().panels, name), name)) {}
ButtonKind::ButtonKind(const char* name) : ButtonKind(ValueOrDefault(Find(TheSheet().buttons, name), name)) {}
Motion::Motion(const char* name) : Motion(ValueOrDefault(Find(TheSheet().motions, name), name)) {}

bool ReadValue(const Node& from, Fill& to) { return Assign(FindFill(from.text), to); }
bool ReadValue(const Node& from, Halo& to) { return Assign(Find(TheSheet().glows, from.text), to); }
bool ReadValue(const Node& from, TextStyle& to) { return Assign(Find(TheSheet().texts, from.text), to); }
bool ReadValue(const Node& from, PanelKind& to) { return Assign(Find(TheSheet().panels, from.text), to); }
bool ReadValue(const Node& from, ButtonKind& to) { return Assign(Find(TheSheet().buttons, from.text), to); }
bool ReadValue(const Node& from, Motion& to) { return Assign(Find(TheSheet().motions, from.text), to); }
