/*
 * Looks up settings with a fallback for missing rows, and unpacks the star task row into a list on
 * each load.
 */
#include "data/RemoteDataTable.h"

#include "data/PlayerAccount.h"
#include "data/ReadTable.h"
#include "engine/base/Log.h"

template class DataTableBase<RemoteValue, RemoteDataTable>;

int RemoteDataTable::Number(Row row, int fallback) {
    const auto* found = Find(row);
    return found ? found->DefaultHitSoundData : fallback;
}

int RemoteDataTable::StarsForCurrentTask() const {
    size_t task = size_t(PlayerAccount::StarTask());
    // An index past the list gives 0, such as 3 for no task when the list has three.
    return task < starsPerTask.size() ? starsPerTask[task] : 0;
}

void RemoteDataTable::OnLoaded() {
    starsPerTask.clear();
    const auto* tasks = Find(StarTasks);
    if (!tasks) return;
    for (const auto& part : ListCell::Texts(tasks->StrValue)) {
        const auto stars = Numbers::Read<int>(part);
        // Stops instead of skipping, so later numbers can't slip to an earlier task.
        if (!stars) return Log::Error("Table {}: star tasks end at \"{}\", which isn't a number", TableName(), part);
        starsPerTask.push_back(*stars);
    }
}
