#pragma once
#include "engine/ui/Toggle.h"
#include "ui/UIItemBase.h"

/// The tab bar: songs, shop and settings. Windows show it with `sharedBars`.
class UIMainMenu final : public UIItemBase {
public:
    std::array<Ref<Toggle>, 3> toggles;
    Ref<SceneObject> shopTag; ///< dot that appears when the player can take or buy a new ball
    Ref<SceneObject> snow;
    FIELDS(toggles, shopTag, snow)

    enum Page : int { Songs, Shop, Settings };
    /// Highlights the page's tab without opening the page.
    void Highlight(Page page);

protected:
    void OnCreate() override;

private:
    void Open(Page page);

    bool hasShownSongs = false;
};
