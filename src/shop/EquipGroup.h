#pragma once
#include "shop/EquipCard.h"

/// A group of the collection: its name, how much of it is the player's, and its cards.
class EquipGroup : public UIItemBase {
public:
    Ref<Text> title, ownedText;
    Ref<SceneObject> grid;
    FIELDS(title, ownedText, grid)

    void SetTitle(const std::string& key) { title->text = key; }
    /// In the order in which the shop shows them.
    template <class Card>
    void Fill(const std::vector<Reward>& things) {
        for (auto& thing : things) {
            cards.push_back(Create<Card>(grid));
            cards.back()->Show(thing);
        }
        Sort();
        Count();
    }
    /// What is new to the player goes to its place: not while he looks at it.
    void Sort();

protected:
    void OnCreate() override;

private:
    void Count();

    std::vector<Ref<EquipCard>> cards;
};

class UIEquGroup final : public EquipGroup {};
class UIShopSkinGroup final : public EquipGroup {};
