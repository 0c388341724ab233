#pragma once
#include "engine/ui/Toggle.h"
#include "ui/UIItemBase.h"

/// The tab bar: songs, shop, settings. Windows ask for it by `WinStyle`.
class UIMainMenu final : public UIItemBase {
public:
    std::array<Ref<Toggle>, 3> mToggles;
    Ref<SceneObject> shopTag; ///< a dot: a ball can be had
    Ref<SceneObject> snow;
    FIELDS(mToggles, shopTag, snow)

    enum Page : int { Songs, Shop, Settings };
    /// Shows which page is open, and opens none.
    void Mark(Page page);

protected:
    void OnCreate() override;

private:
    void Open(Page page);
};
