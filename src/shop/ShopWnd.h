#pragma once
#include "engine/ui/ScrollRect.h"
#include "shop/EquipGroup.h"
#include "shop/ShopStage.h"
#include "ui/UITabMenus.h"
#include "ui/WindowBase.h"

/// All that can be collected, and what videos bring. A page of the tab bar; from anywhere else, above all from the
/// window before a run, a way leads back there.
class ShopWnd final : public WindowBase<ShopWnd> {
public:
    Ref<SceneObject> pageRoot, randomRow, PreWnd, RedPoint, snow;
    Ref<Group> night;
    Ref<UITabMenus> tabMenus;
    Ref<ScrollRect> list;
    Ref<ShopStage> stage;
    Ref<Button> btnRandom, btnFree, btnBack;
    Ref<Text> randomPrice, freeAmount;
    FIELDS(pageRoot, randomRow, PreWnd, RedPoint, snow, night, tabMenus, list, stage, btnRandom, btnFree, btnBack,
           randomPrice, freeAmount)

    /// The page where that can be had.
    void OnValue(const Reward& wanted);

    /// A ball by chance, for diamonds. Also the window for missing diamonds leads here.
    static void BuySurprise();

protected:
    void OnOpen() override;
    void OnShow() override;
    void Active() override;
    void Deactive() override;
    void ShowSample() override;

private:
    void PlaceBars();
    void LeadTo(int ball);
    void ShowPage(ShopPage next);
    void MakeBalls();
    void MakeLooks();
    void MakeOffers();
    void Refresh();
    void Darken();
    template <class Group, class Card>
    void Add(const char* title, const std::vector<Reward>& things);

    struct Shown {
        ShopPage page;
        Ref<EquipGroup> group;
        bool areCharacters = false;
    };
    std::vector<Shown> groups;
    bool isTab = true;
};
