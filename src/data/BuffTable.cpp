/*
 * Splits a buff's comma-separated lists into entries per level and picks one by the player's
 * level, which is saved under the buff's id, not in the row.
 */
#include "data/BuffTable.h"

#include "data/ReadTable.h"
#include "data/SavedOf.h"
#include "data/TableParser.h"

template class DataTableBase<BuffData, BuffTable>;

namespace {

std::vector<std::string> Parts(std::string_view list) {
    auto parts = TableParser::Split(list, ",", true);
    return {parts.begin(), parts.end()};
}

} // namespace

// The level lives outside the row, so even const methods can raise it.
Stored<int>& BuffData::level() const { return Saved<int, "BuffLevel", 1>[Id]; }

std::vector<std::string> BuffData::Values() const { return Parts(LevelValue); }
std::vector<std::string> BuffData::Texts() const { return Parts(LevelInfo); }

int BuffData::ValueAt(int level) const {
    auto values = Values();
    // With "10,20", level 2 gives 20 and level 3 gives 0.
    return level > 0 && size_t(level) <= values.size() ? Numbers::Read<int>(values[size_t(level) - 1]).value_or(0) : 0;
}

std::string BuffData::Description() const {
    const auto texts = Texts();
    // A negative level turns into a huge number here, so the range check below rejects it.
    const auto current = size_t(level());
    return current > 0 && current <= texts.size() ? "@" + texts[current - 1] : "";
}

const BuffData* BuffTable::OfBall(std::string_view buffList) { return Find(Numbers::Read<int>(buffList).value_or(0)); }

void BuffData::RaiseLevel() const {
    if (!IsAtMaxLevel()) ++level();
}
