#pragma once
#include "engine/ui/Button.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"

/// Offers the songs that the player's diamonds are enough for, when there is one that they were not enough for before.
class GoldFillPopWnd final : public WindowBase<GoldFillPopWnd, WindowKind::Cover> {
public:
    Ref<Text> mDiamondText;
    Ref<InfiniteScroll> mListRoot;
    Ref<Button> mCloseButton;
    FIELDS(mDiamondText, mListRoot, mCloseButton)

    static bool IsDue();

protected:
    void OnOpen() override;
    void OnReturnClick() override;
    void ShowSample() override;

private:
    void Fill();
};
