#pragma once
#include "engine/ui/Progress.h"
#include "level_ui/ResultPage.h"

/// An older result window, with the progress as a ring around the score. Only the workshop opens it.
class SettlementWnd final : public WindowBase<SettlementWnd, WindowKind::Page, ResultPage> {
public:
    Ref<Progress> progressFill;
    Ref<NumberText> progressPercent;
    FIELDS_OF(ResultPage, progressFill, progressPercent)

private:
    void ShowExtras() override;
    void ShowNewStars(bool atOnce) override;
    SongList MoreSongs() override;
};
