#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/InfiniteScroll.h"
#include "ui/SongSleeve.h"
#include "ui/WindowBase.h"

/// Popular songs; one video opens all of them that are locked.
class MoreHotSongsWnd final : public WindowBase<MoreHotSongsWnd, WindowKind::Cover> {
public:
    Ref<CoverFan> covers;
    Ref<Text> mTitleText;
    Ref<InfiniteScroll> mCardRoot;
    Ref<Button> mAdButton, mCloseButton;
    FIELDS(covers, mTitleText, mCardRoot, mAdButton, mCloseButton)

protected:
    void OnOpen() override;
};
