#pragma once
#include "engine/ui/ScrollRect.h"
#include "shop/EquipGroup.h"
#include "shop/ShopStage.h"
#include "ui/UITabMenus.h"
#include "ui/WindowBase.h"

/// The shop: balls, block sets and ornaments, and diamonds and revive coins for videos. It is usually a page of the tab
/// bar. If a window without a tab bar opens it, such as PrepareWnd, the shop has a back button instead.
class ShopWnd final : public WindowBase<ShopWnd> {
public:
    Ref<SceneObject> pageRoot, randomRow, backBar, offersDot, snow;
    Ref<Group> night;
    Ref<UITabMenus> tabMenus;
    Ref<ScrollRect> list;
    Ref<ShopStage> stage;
    Ref<Button> btnRandom, btnFree, btnBack;
    Ref<Text> randomPrice, freeAmount;
    FIELDS(pageRoot, randomRow, backBar, offersDot, snow, night, tabMenus, list, stage, btnRandom, btnFree, btnBack,
           randomPrice, freeAmount)

    /// Opens the page that has this kind of reward.
    void OnValue(const Reward& wanted);

    /// Buys a random ball and shows it. Does nothing if the player has too few diamonds.
    static void BuySurprise();

protected:
    void OnOpen() override;
    void OnShow() override;
    void OnActive() override;
    void OnInactive() override;
    void ShowSample() override;

private:
    void PlaceBars();
    void ScrollTo(int ball);
    void ShowPage(ShopPage next);
    void AddBalls();
    void AddLooks();
    void AddOffers();
    void Refresh();
    void FadeToNight();
    template <class Group>
    EquipGroup& AddGroup(const char* title);

    struct Shown {
        ShopPage page;
        Ref<EquipGroup> group;
        bool areCharacters = false;
    };
    std::vector<Shown> groups;
    ShopPage page = ShopPage::Balls;
    bool isTab = true; ///< has the tab bar instead of a back button
};
