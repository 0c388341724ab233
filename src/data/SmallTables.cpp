/*
 * Generates the loading code of these tables here, where ReadTable.h makes the template
 * definitions visible, so other sources can use the tables through the lighter headers.
 */
#include "data/SmallTables.h"

#include "data/NoticeTable.h"
#include "data/ReadTable.h"

template class DataTableBase<WorldData, WorldTable>;
template class DataTableBase<LevelExpData, LevelExpTable>;
template class DataTableBase<TipData, TipTable>;
template class DataTableBase<GroupThemeData, GroupThemeTable>;
template class DataTableBase<TaskData, TaskTable>;
template class DataTableBase<XmasGiftData, XmasGiftTable>;
template class DataTableBase<RewardRowData, RewardTable>;
template class DataTableBase<TimedNoticeData, NoticeTable>;
