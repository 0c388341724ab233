/*
 * Keeps a group of cards in order and shows how many items are owned. The count follows shop
 * updates and language changes, while sorting happens only on request.
 */
#include "shop/EquipGroup.h"

#include "content/Collection.h"
#include "content/Languages.h"
#include "content/Localize.h"
#include "core/Messages.h"
#include "engine/object/Register.h"

REGISTER(UIEquGroup)
REGISTER(UIShopSkinGroup)

void EquipGroup::OnCreate() {
    ownedText->SetActive(false);
    Messages::UpdateShop.Add(*this, [this] { Count(); });
    Languages::Changed().Add(*this, [this] { Count(); });
}

void EquipGroup::Sort() {
    std::vector<Collection::Piece> order;
    for (auto& card : cards) order.push_back(card->piece());
    Collection::Sort(order);
    // Moving each card to the end in turn leaves them all in sorted order.
    for (auto& piece : order)
        for (auto& card : cards)
            if (card->piece().what.id == piece.what.id) card->object().ToLast();
}

void EquipGroup::Count() {
    const auto all = cards.size();
    // Asks `Collection` again, because the cards may not have refreshed yet when the same message
    // arrives here.
    const auto owned = size_t(
        std::ranges::count_if(cards, [](auto& card) { return Collection::PieceOf(card->piece().what).isOwned; }));
    ownedText->SetActive(all > 0);
    ownedText->text = owned == all ? "@all_yours" : Localize::Text("owned_of", owned, all);
    ownedText->colour = Style::Colour(owned == all ? "mint" : "mist");
}
