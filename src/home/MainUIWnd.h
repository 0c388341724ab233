#pragma once
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"

/// The home screen: every song, ready to be heard, opened and played.
class MainUIWnd final : public WindowBase<MainUIWnd> {
public:
    Ref<InfiniteScroll> songs;
    FIELDS(songs)

protected:
    void OnOpen() override;
};
