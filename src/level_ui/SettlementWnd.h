#pragma once
#include "engine/ui/Progress.h"
#include "level_ui/ResultPage.h"

/// An older form of the result: the way through the song is a ring around the score.
class SettlementWnd final : public WindowBase<SettlementWnd, WindowKind::Page, ResultPage> {
public:
    Ref<Progress> processFill;
    Ref<NumberText> processPercent;
    FIELDS_OF(ResultPage, processFill, processPercent)

private:
    void ShowForm() override;
};
