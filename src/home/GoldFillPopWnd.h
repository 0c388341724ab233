#pragma once
#include "engine/ui/Button.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"

/// Lists the songs that the player's diamonds can buy. It opens when players can afford a song for the first time.
class GoldFillPopWnd final : public WindowBase<GoldFillPopWnd, WindowKind::Cover> {
public:
    Ref<Text> mDiamondText;
    Ref<InfiniteScroll> mListRoot;
    Ref<Button> mCloseButton;
    FIELDS(mDiamondText, mListRoot, mCloseButton)

    static bool IsDue();

protected:
    void OnOpen() override;
    void OnBack() override;
    void ShowSample() override;

private:
    void Fill();
};
