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

Stored<int>& BuffData::GetCurrentLevel() const { return Saved<int, "BuffLevel", 1>[Id]; }

std::vector<std::string> BuffData::GetLevelValue() const { return Parts(LevelValue); }
std::vector<std::string> BuffData::GetLevelInfo() const { return Parts(LevelInfo); }

int BuffData::GetLevelValueByLevel(int level) const {
    auto values = GetLevelValue();
    return level > 0 && size_t(level) <= values.size() ? Numbers::Read<int>(values[size_t(level) - 1]).value_or(0) : 0;
}

std::string BuffData::Text() const {
    const auto infos = GetLevelInfo();
    const auto level = size_t(GetCurrentLevel());
    return level > 0 && level <= infos.size() ? "@" + infos[level - 1] : "";
}

const BuffData* BuffTable::Of(std::string_view BuffList) { return GetItem(Numbers::Read<int>(BuffList).value_or(0)); }

bool BuffData::BuffUpLevel() const {
    if (IsMaxLevel()) return false;
    ++GetCurrentLevel();
    return !IsMaxLevel();
}
