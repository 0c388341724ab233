#pragma once
#include "data/DataTableBase.h"

/// Something that players are told at home for a while. Whoever serves the tables writes it, with its picture and text.
struct TimedNoticeData {
    enum Kind : int { Once, Daily };

    int id = 0;
    std::string startTime{}, endTime{}; ///< 2026-12-24 18:00:00 on the player's clock, or milliseconds since 1970
    Kind type = Once;
    int posX = 0, posY = 0;      ///< of the picture, from its usual place
    std::string imgNameStr{};    ///< a cover
    std::string txtContentStr{}; ///< a text's key
    int index = 0;               ///< the lowest one comes first
    FIELDS(id, startTime, endTime, type, posX, posY, imgNameStr, txtContentStr, index)

    int Key() const { return id; }
};
struct NoticeTable final : DataTableBase<TimedNoticeData, NoticeTable> {
    std::string TableName() const override { return "notices"; }
};
