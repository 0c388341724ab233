#pragma once
#include "engine/ui/Button.h"
#include "ui/InfiniteScroll.h"
#include "ui/UIItemBase.h"

/// A button that scrolls the list next to it back to the top. It appears as soon as the header is out of sight.
///
///     { "name": "festivalPage", "children": [ { "use": "SongPage" }, { "use": "UIBackToTop" } ] }
class UIBackToTop final : public UIItemBase {
public:
    Ref<Button> btnToTop;
    FIELDS(btnToTop)

    float headerHeight = 0; ///< in units; the button appears once the list has scrolled this far

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Ref<InfiniteScroll> List() const { return object().parent()->Below<InfiniteScroll>(); }
};
