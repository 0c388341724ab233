#include "data/RemoteDataTable.h"

#include "data/PlayerAccount.h"

int RemoteDataTable::Number(int id, int missing) {
    auto* row = GetItem(id);
    return row ? row->DefaultHitSoundData : missing;
}

int RemoteDataTable::CurrentStarTaskNeedStar() const {
    size_t task = size_t(PlayerAccount::StarTask());
    return task < StarTaskArray.size() ? StarTaskArray[task] : 0;
}

void RemoteDataTable::OnLoaded() {
    auto* tasks = GetItem(10);
    StarTaskArray = tasks ? ArrayFieldParser::IntArray(tasks->StrValue) : std::vector<int>();
}
