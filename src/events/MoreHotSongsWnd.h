#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/InfiniteScroll.h"
#include "ui/SongSleeve.h"
#include "ui/WindowBase.h"

/// Shows popular songs. One video unlocks them all. Only the workshop opens this window.
class MoreHotSongsWnd final : public WindowBase<MoreHotSongsWnd, WindowKind::Cover> {
public:
    Ref<CoverFan> covers;
    Ref<Text> title;
    Ref<InfiniteScroll> list;
    Ref<Button> btnOpenAll, btnClose;
    FIELDS(covers, title, list, btnOpenAll, btnClose)

protected:
    void OnOpen() override;
};
