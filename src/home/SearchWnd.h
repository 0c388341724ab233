#pragma once
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"

/// Says that a search has found no songs.
class SearchNothing final : public UIItemBase {};

/// Finds songs while the player types. Popular songs are always listed below.
class SearchWnd final : public WindowBase<SearchWnd> {
public:
    Ref<TextField> input;
    Ref<Button> btnClear, btnClose;
    Ref<InfiniteScroll> scroll;
    FIELDS(input, btnClear, btnClose, scroll)

    void Search(const std::string& query);

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void PlayOnlyMatch();

    SongList gameSongs, ownSongs; ///< songs that match the text
};
