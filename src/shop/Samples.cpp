// Sample data for ./play --window ShopWnd.
#include "content/Collection.h"
#include "core/Messages.h"
#include "data/PlayerAccount.h"
#include "shop/ShopWnd.h"

// Fills the account and tables first, then lays out the window, so that everything drawn below
// reads the sample values.
void ShopWnd::ShowSample() {
    const auto& state = SampleState();
    PlayerAccount::level = 12;
    PlayerAccount::diamonds = 1240;
    PlayerAccount::stars = 38;
    PlayerAccount::starTasksDone = 2;
    for (int id : {4009, 4013, 4027, 4004, 4006, 4017}) WeaponTable::Instance().Find(id)->SetUnlocked();
    for (int id : {5002, 5004}) BlockTable::Instance().Find(id)->SetUnlocked();
    for (int id : {8957, 8960}) ShopSkinTable::Instance().FindProduct(id)->SetUnlocked();
    const bool showsLooks = state == "looks" || state == "ornaments";
    if (showsLooks) ShopSkinTable::Instance().FindProduct(8963)->islimited = 1;
    Collection::Use({.kind = Reward::Ball, .id = showsLooks ? 4027 : state == "level" ? 4014 : 4009});
    Collection::Use({.kind = Reward::Blocks, .id = showsLooks ? 5004 : 5001});
    PlayerAccount::ornamentIn[1] = showsLooks ? 8957 : 0;
    PlayerAccount::ornamentIn[2] = showsLooks ? 8960 : 0;
    if (state == "level")
        for (auto& ball : WeaponTable::Instance().Rows()) ball.SetUnlocked();
    isTab = state != "level";
    // Has to follow the change of isTab, which decides between tab bar and back button.
    PlaceBars();
    Show();
    Messages::UpdateShop();
    Messages::UpdateResource();
    for (auto& one : groups) one.group->Sort();
    list->offset = 0;
    if (showsLooks) OnValue({.kind = Reward::Blocks});
    if (state == "offers") OnValue({.kind = Reward::Diamonds});
    // Comes after the page changes above, because ShowPage sets the offset to the one remembered
    // for the new page.
    if (state == "scrolled" || state == "ornaments") list->offset = state == "scrolled" ? 1260 : 1700;
    // Setting the offset is followed by a fade here, as in ScrollTo. At 1260 the background has
    // its full darkness of 0.75.
    FadeToNight();
}
