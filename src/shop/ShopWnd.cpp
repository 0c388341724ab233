/*
 * Runs the shop as one scrolling list whose groups belong to three pages. ShowPage builds a page's
 * groups on its first visit and keeps them, and Refresh then shows only those of the open page and
 * updates the stage above. Messages about the shop or the language lead to Refresh too. The scroll
 * position of each page is kept outside the window, saved when a page is left or the window
 * becomes inactive, and restored by ShowPage.
 */
#include "shop/ShopWnd.h"

#include "content/Festival.h"
#include "content/Languages.h"
#include "content/ShopOffers.h"
#include "core/Messages.h"
#include "core/SoundNames.h"
#include "data/PlayerAccount.h"
#include "engine/base/Numbers.h"
#include "engine/object/Register.h"
#include "engine/ui/Layout.h"
#include "home/UIMainMenu.h"
#include "level_ui/DiscoverBallWnd.h"
#include "level_ui/PrepareWnd.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "shop/GemNotEnoughWnd.h"
#include "shop/PromCard.h"

REGISTER(ShopWnd)
const auto Windows::ShopWnd = ::ShopWnd::Name();

namespace {

/// How far the player last scrolled each page. Not saved.
Global<std::array<float, 3>> offsets;

// Entries without a ball are left out, so the result can be shorter than the group.
std::vector<Reward> BallsOf(ShopDataType group) {
    std::vector<Reward> balls;
    for (auto* entry : ShopTable::Instance().InGroup(group))
        if (const auto* ball = entry->Ball()) balls.push_back({.kind = Reward::Ball, .id = ball->Id});
    return balls;
}

} // namespace

void ShopWnd::OnOpen() {
    const auto below = WindowRegistry::ActiveWindow();
    // The `&` binds before the `||`: the shop is a tab if nothing lies below it or if the window
    // below shows the main menu.
    isTab = !below || below->sharedBars & MainMenu;
    if (below && isTab) layer = below->layer;
    PlaceBars();
    snow->SetActive(Festival::IsOn());
    tabMenus->onToggleChange = [this](int tab) {
        // Indexed by tab, in the order of ShopPage. A new page needs an entry here and room in
        // `offsets`.
        constexpr const char* events[] = {"btn_shop_weapontab_left", "btn_shop_weapontab_right", "Btn_shop_Promotion"};
        EventLog::Add(events[tab]);
        ShowPage(ShopPage(tab));
    };
    list->onMoved = [this](float) { FadeToNight(); };
    object().GetOrAdd<Touch>().onWheel = [this](const Pointer& wheel) { list->Take(wheel); };
    btnBack->onClick = [this] { Close(); };
    btnBack->text = PrepareWnd::Instance() ? "@back_to_song" : "@back";
    btnRandom->onClick = [] { GemNotEnoughWnd::Open({.kind = Reward::Ball}); };
    randomPrice->text = Numbers::Text(ShopOffers::surprisePrice);
    // The table must have this row, because its amount is read right away and the button uses it
    // later.
    const auto* free = InPurchaseTable::Instance().Find("diamonds-small");
    freeAmount->text = fmt::format("+{}", free->amount);
    btnFree->onClick = [this, free] {
        EventLog::Add("btn_shop_freecoins");
        PromCard::Watch(*btnFree, *free);
    };

    Messages::UpdateShop.Add(*this, [this] { Refresh(); });
    Languages::Changed().Add(*this, [this] { Refresh(); });
    // Builds the cards before OnShow, which sorts the groups and looks for a card to scroll to.
    ShowPage(ShopPage::Balls);
    OnShow();
}

/// Called whenever the shop appears. Scrolls to the ball that caused the dot on the shop's tab or, if there is no tab
/// bar, to the ball in use.
void ShopWnd::OnShow() {
    for (auto& one : groups) one.group->Sort();
    ShopOffers::markedBall = ShopOffers::BallToMark();
    ShopOffers::shopSeenAt = Calendar::Now();
    ShopOffers::levelSeen = *PlayerAccount::level;
    // Sent after the values above are stored, so that listeners already see the shop as visited.
    Messages::UpdateShop();
    const int ball = isTab ? ShopOffers::markedBall : *PlayerAccount::ballInUse;
    // -1 means that no ball is marked, and the list stays where it is.
    if (ball != -1) ScrollTo(ball);
}

void ShopWnd::ScrollTo(int ball) {
    tabMenus->ChangeTab(int(ShopPage::Balls));
    // Block sets use the same type of card and all built pages share this root, so the kind is
    // compared as well as the id. If no card matches, the page keeps its offset.
    for (auto& card : pageRoot->AllBelow<UIEquItem>())
        if (card->piece().what.kind == Reward::Ball && card->piece().what.id == ball)
            list->offset = list->OffsetToShow(card->rect());
    FadeToNight();
}

/// Shows either the tab bar or the back button.
void ShopWnd::PlaceBars() {
    sharedBars = isTab ? ShowResources | MainMenu : ShowResources;
    backBar->SetActive(!isTab);
}

void ShopWnd::OnActive() {
    EventLog::Add("show_ShopWnd");
    if (isTab) UIRoot::Instance().MainMenu()->Get<UIMainMenu>()->Highlight(UIMainMenu::Shop);
}

// ShowPage only saves a page when another one replaces it, so the open page is saved here.
void ShopWnd::OnInactive() { (*offsets)[size_t(page)] = list->offset; }

void ShopWnd::OnValue(const Reward& wanted) {
    const bool isLook = wanted.kind == Reward::Blocks || wanted.kind == Reward::Ornament;
    // Kinds other than balls, blocks and ornaments, such as diamonds, lead to the offers.
    tabMenus->ChangeTab(int(wanted.kind == Reward::Ball ? ShopPage::Balls
                            : isLook                    ? ShopPage::Looks
                                                        : ShopPage::Offers));
}

void ShopWnd::ShowPage(ShopPage next) {
    // On opening, `page` is already Balls and the list hasn't been scrolled yet. Saving then would
    // overwrite the remembered position.
    if (next != page) (*offsets)[size_t(page)] = list->offset;
    // Set before any groups are added, because AddGroup files them under the open page.
    page = next;
    if (next == ShopPage::Offers) ShopOffers::hasSeenOffers = true;
    const auto isOnPage = [next](const Shown& one) { return one.page == next; };
    // No group for this page means that it hasn't been visited in this window. Otherwise its
    // groups are only sorted again.
    if (std::ranges::none_of(groups, isOnPage))
        next == ShopPage::Balls ? AddBalls() : next == ShopPage::Looks ? AddLooks() : AddOffers();
    else
        for (auto& one : groups)
            if (isOnPage(one)) one.group->Sort();
    Refresh();
    // Restored after Refresh, which decides what the list contains and where it starts.
    list->offset = (*offsets)[size_t(next)];
    FadeToNight();
}

/// Adds an empty group to the open page.
template <class Group>
EquipGroup& ShopWnd::AddGroup(const char* title) {
    auto group = Create<Group>(pageRoot);
    group->SetTitle(title);
    groups.push_back({page, group});
    // Refers to the group itself and not to its entry in `groups`, so it stays valid when the
    // vector grows.
    return *group;
}

void ShopWnd::AddBalls() {
    AddGroup<UIEquGroup>("@shop_rare").Fill<UIEquItem>(BallsOf(ShopDataType::Rare));
    AddGroup<UIEquGroup>("@shop_characters").Fill<UIEquItem>(BallsOf(ShopDataType::Emoji));
    // Marks the entry added last, so this must directly follow the group of characters. Refresh
    // uses the mark to hide that group while ShopOffers doesn't show characters.
    groups.back().areCharacters = true;
    AddGroup<UIEquGroup>("@shop_classics").Fill<UIEquItem>(BallsOf(ShopDataType::SingleWeapon));
}

void ShopWnd::AddLooks() {
    std::vector<Reward> blocks, ornaments;
    for (auto& row : BlockTable::Instance().Rows()) blocks.push_back({.kind = Reward::Blocks, .id = row.Id});
    for (auto& row : ShopSkinTable::Instance().Rows())
        if (row.position > 0) ornaments.push_back({.kind = Reward::Ornament, .id = row.productID});
    AddGroup<UIEquGroup>("@shop_blocks").Fill<UIEquItem>(blocks);
    AddGroup<UIShopSkinGroup>("@shop_ornaments").Fill<UIShopSkinItem>(ornaments);
}

void ShopWnd::AddOffers() {
    // Both grids exist before the loop, so the rows can come in any order. Whatever isn't diamonds
    // goes to the coins, which matches the reward that PromCard gives.
    const auto gems = AddGroup<UIEquGroup>("@shop_diamonds").grid, coins = AddGroup<UIEquGroup>("@shop_coins").grid;
    for (auto& offer : InPurchaseTable::Instance().Rows()) {
        if (offer.dataType == ShopDataType::diamond)
            Create<UIDiamondPromItem>(gems)->Show(offer);
        else
            Create<UIResPromItem>(coins)->Show(offer);
    }
}

void ShopWnd::Refresh() {
    constexpr float topBelowRow = 456, topBelowTabs = 315, paddingBelowTabs = 84, paddingBelowRow = 40;
    for (auto& one : groups)
        one.group->SetActive(one.page == page && (!one.areCharacters || ShopOffers::ShowsCharacters()));
    // The row for random balls appears only on the page of balls and while there are surprises
    // left. The list then starts lower, at 456 instead of 315, and needs less padding of its own.
    const bool hasSurprises = page == ShopPage::Balls && !ShopOffers::Surprises(1).empty();
    randomRow->SetActive(hasSurprises);
    list->rect().top = hasSurprises ? topBelowRow : topBelowTabs;
    pageRoot->Get<Column>()->padding.y = hasSurprises ? paddingBelowRow : paddingBelowTabs;
    offersDot->SetActive(!ShopOffers::hasSeenOffers);
    stage->Show(page);
}

/// Darkens the background as the player scrolls down.
void ShopWnd::FadeToNight() {
    constexpr float fadeLength = 400, maxNight = 0.75f;
    // An offset of 100 gives 0.25. From 300 on it stays at 0.75, and a negative offset counts as
    // 0.
    night->alpha = std::clamp(list->offset / fadeLength, 0.0f, maxNight);
}

void ShopWnd::BuySurprise() {
    const int id = ShopOffers::BuySurprise();
    // An id of 0 or less means that nothing was bought, so there is no ball to log or show.
    if (id <= 0) return;
    EventLog::Add("btn_shop_random", {{"ball", id}});
    Sounds::Play(SoundNames::unlock);
    DiscoverBallWnd::Open(WeaponTable::Instance().Find(id));
}
