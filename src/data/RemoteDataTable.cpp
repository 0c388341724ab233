#include "data/RemoteDataTable.h"

#include "data/PlayerAccount.h"
#include "data/ReadTable.h"
#include "engine/base/Log.h"

template class DataTableBase<RemoteData1, RemoteDataTable>;

int RemoteDataTable::Number(Row row, int missing) {
    const auto* found = GetItem(row);
    return found ? found->DefaultHitSoundData : missing;
}

int RemoteDataTable::CurrentStarTaskNeedStar() const {
    size_t task = size_t(PlayerAccount::StarTask());
    return task < StarTaskArray.size() ? StarTaskArray[task] : 0;
}

void RemoteDataTable::OnLoaded() {
    StarTaskArray.clear();
    const auto* tasks = GetItem(StarTasks);
    if (!tasks) return;
    for (const auto& part : ArrayFieldParser::StringArray(tasks->StrValue)) {
        const auto stars = Numbers::Read<int>(part);
        if (!stars) return Log::Error("Table {}: star tasks end at \"{}\", which is no number", TableName(), part);
        StarTaskArray.push_back(*stars);
    }
}
