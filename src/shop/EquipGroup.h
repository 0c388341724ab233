#pragma once
#include "shop/EquipCard.h"

/// A group of cards in the shop. Has a title, and shows how many of the items the player owns.
class EquipGroup : public UIItemBase {
public:
    Ref<Text> title, ownedText;
    Ref<SceneObject> grid;
    FIELDS(title, ownedText, grid)

    void SetTitle(const std::string& key) { title->text = key; }
    /// Adds a card for each item and sorts them.
    template <class Card>
    void Fill(const std::vector<Reward>& items) {
        for (auto& item : items) {
            cards.push_back(Create<Card>(grid));
            cards.back()->Show(item);
        }
        Sort();
        Count();
    }
    /// Sorts the cards. Don't call it while the player is looking at them.
    void Sort();

protected:
    void OnCreate() override;

private:
    void Count();

    std::vector<Ref<EquipCard>> cards;
};

class UIEquGroup final : public EquipGroup {};
class UIShopSkinGroup final : public EquipGroup {};
