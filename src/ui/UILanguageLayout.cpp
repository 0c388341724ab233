/*
 * Applies the rows of the positions table to the window that this component sits on. On creation
 * and after each language change, `Apply` first undoes the earlier changes, then picks the rows
 * for the window and language, and notes each part's original values in `moved` before it changes
 * them. `RowsOf` works the other way and writes the current layout as rows of the same table.
 */
#include "ui/UILanguageLayout.h"

#include "content/Languages.h"
#include "data/DataTableBase.h"
#include "data/ReadTable.h"
#include "engine/base/Log.h"
#include "engine/object/Register.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

#include <fmt/format.h>

#include <cmath>

REGISTER(UILanguageLayout)

namespace {

struct ItemPosition {
    std::string Window, Item, Language;
    float X = 0, Y = 0;
    float Letters = 0, Width = 0, Height = 0; ///< `Letters` is the text size; 0 changes nothing
    FIELDS(Window, Item, Language, X, Y, Letters, Width, Height)

    int Key() const { return 0; }
};
struct ItemPositionStore final : DataTableBase<ItemPosition, ItemPositionStore> {
    std::string TableName() const override { return "positions"; }
};

} // namespace

bool UILanguageLayout::HasRowsFor(std::string_view window) {
    return std::ranges::count(ItemPositionStore::Instance().Rows(), window, &ItemPosition::Window) > 0;
}

// The columns follow the order of the fields in `ItemPosition`, so both must change together. A
// width or height that is NaN becomes 0, which `Apply` takes as "leave it alone".
std::string UILanguageLayout::RowsOf(const SceneObject& window) {
    const auto orZero = [](float length) { return std::isnan(length) ? 0 : length; };
    std::string rows;
    for (const auto& rect : window.AllBelow<Rect>(true)) {
        const SceneObject& part = rect->object();
        const auto text = part.Get<Text>();
        if (!part.name.empty() && (text || part.Get<Image>()))
            rows += fmt::format("{}\t{}\t{}\t{:g}\t{:g}\t{:g}\t{:g}\t{:g}\n", window.name, part.name,
                                *Languages::current, part.position.x, part.position.y, text ? text->size : 0,
                                orZero(rect->width), orZero(rect->height));
    }
    return rows;
}

void UILanguageLayout::OnCreate() {
    Languages::Changed().Add(*this, [this] { Apply(); });
    Apply();
}

void UILanguageLayout::Apply() {
    // Without this, `moved` would record the previous language's values as the originals, and
    // parts that have no row in the new language would stay where the old one put them.
    Restore();
    const auto rowsFor = [this](std::string_view language) {
        return ItemPositionStore::Instance().All(
            [&](auto& row) { return row.Window == object().name && row.Language == language; });
    };
    auto rows = rowsFor(*Languages::current);
    // English steps in only for the window as a whole. A language with a single row for this
    // window gets just that row, not the English ones for the other parts.
    if (rows.empty()) rows = rowsFor("English");
    for (auto* row : rows) {
        auto part = object().Find(row->Item);
        if (!part) {
            Log::Warning("positions.txt: {} has no part named \"{}\"", row->Window, row->Item);
            continue;
        }
        auto text = part->Get<Text>();
        auto rect = part->Get<Rect>();
        moved.emplace_back(part, part->position, text->size, rect->width, rect->height);
        // X and Y have no "unchanged" value: a row with 0 and 0 moves the part to 0, 0. Only the
        // depth is kept.
        part->position = {row->X, row->Y, part->position.z};
        if (row->Letters > 0) text->size = row->Letters;
        if (row->Width > 0) rect->width = row->Width;
        if (row->Height > 0) rect->height = row->Height;
    }
}

void UILanguageLayout::Restore() {
    // The exchange empties `moved` before the loop, so `Apply` starts with a fresh list.
    for (auto& one : std::exchange(moved, {})) {
        if (!one.part) continue;
        one.part->position = one.position;
        one.part->Get<Text>()->size = one.textSize;
        one.part->Get<Rect>()->width = one.width;
        one.part->Get<Rect>()->height = one.height;
    }
}
