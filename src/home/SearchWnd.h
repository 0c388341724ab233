#pragma once
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"

/// Stands where songs would be: nothing was found.
class SearchNothing final : public UIItemBase {};

/// Finds songs while the player types, and always shows some that many play.
class SearchWnd final : public WindowBase<SearchWnd> {
public:
    Ref<TextField> mInputField;
    Ref<Button> mClearButton, mBtnClose;
    Ref<InfiniteScroll> scroll;
    FIELDS(mInputField, mClearButton, mBtnClose, scroll)

    void Search(const std::string& query);

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void PlayTheOnlyOne();

    SongList found, own; ///< songs of the game, and the player's
};
