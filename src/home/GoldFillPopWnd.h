#pragma once
#include "engine/ui/Button.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"

/// Lists the songs that the player can afford. Opens by itself if one of them was still too expensive when the window
/// last opened.
class GoldFillPopWnd final : public WindowBase<GoldFillPopWnd, WindowKind::Cover> {
public:
    Ref<Text> diamondText;
    Ref<InfiniteScroll> list;
    Ref<Button> btnClose;
    FIELDS(diamondText, list, btnClose)

    static bool IsDue();

protected:
    void OnOpen() override;
    void OnBack() override;
    void ShowSample() override;

private:
    void Fill();
};
