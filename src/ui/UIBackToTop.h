#pragma once
#include "engine/ui/Button.h"
#include "ui/InfiniteScroll.h"
#include "ui/UIItemBase.h"

/// Comes when the list beside it was scrolled far, and leads back to its top.
///
///     { "name": "festivalPage", "children": [ { "use": "SongPage" }, { "use": "UIBackToTop" } ] }
class UIBackToTop final : public UIItemBase {
public:
    Ref<Button> mButton;
    FIELDS(mButton)

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Ref<InfiniteScroll> List() const { return object().parent()->Below<InfiniteScroll>(); }
};
