#pragma once
#include "data/DataTableBase.h"

/// A notice that the home screen shows for a limited time. The content server provides its row, image and text.
struct TimedNoticeData {
    enum Kind : int { Once, Daily };

    int id = 0;
    std::string startTime{}, endTime{}; ///< 2026-12-24 18:00:00 on the player's clock, or milliseconds since 1970
    Kind type = Once;
    int posX = 0, posY = 0;      ///< units between the image and its usual position
    std::string imgNameStr{};    ///< name of a cover
    std::string txtContentStr{}; ///< key of a text
    int index = 0;               ///< notices with a lower number come first
    FIELDS(id, startTime, endTime, type, posX, posY, imgNameStr, txtContentStr, index)

    int Key() const { return id; }
};
struct NoticeTable final : DataTableBase<TimedNoticeData, NoticeTable> {
    std::string TableName() const override { return "notices"; }
};
