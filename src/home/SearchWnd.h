#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextField.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"

/// Stands where songs would be: nothing was found, or there is nothing yet.
class SearchNothing final : public UIItemBase {
public:
    Ref<Image> mIcon;
    Ref<Text> mTitle, mInfo;
    FIELDS(mIcon, mTitle, mInfo)

    /// By itself it says that nothing was found.
    void Show(std::string_view icon = "search", const std::string& title = "@search_nothing",
              const std::string& info = "@search_nothing_info", Function<void()> press = {});
};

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
};
