#pragma once
#include "data/SongTable.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/Record.h"

/// Shows one of the player's best runs, or an empty row.
class BestResult final : public UIItemBase {
public:
    Ref<Text> place, songName, date, score;
    Ref<Image> mode;
    Ref<Record> record;
    FIELDS(place, songName, date, score, mode, record)

    void ShowEmpty(int number);
    /// `modeIcon` is "crown" for the hard road, "endless" for an endless run, "medal" for a full combo, or empty.
    void Show(int number, const SongData& song, const std::string& day, int total, const std::string& modeIcon = "");
};
