/*
 * Connects the three tabs to their windows, and keeps the shop dot and the snow up to date.
 * Switching a tab on leads to Open, which logs it, opens its window and hides the other one of
 * shop and settings. Highlight works the other way: it sets the toggles to match a page that is
 * already shown.
 */
#include "home/UIMainMenu.h"

#include "content/Festival.h"
#include "content/Languages.h"
#include "content/ShopOffers.h"
#include "core/Daily.h"
#include "core/Messages.h"
#include "core/Switches.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "engine/object/Register.h"
#include "engine/ui/Gestures.h"
#include "home/MainUIWnd.h"
#include "services/EventLog.h"

REGISTER(UIMainMenu)

namespace {

struct Tab {
    Windows::Name window;
    std::string_view event;
};
// The order must match Page and the toggles, because all three are reached with the same index.
const Tab tabs[] = {{MainUIWnd::Name(), "show_SongListWnd"},
                    {Windows::ShopWnd, "btn_main_shop"},
                    {Windows::SettingWnd, "btn_tab_setting"}};

} // namespace

void UIMainMenu::OnCreate() {
    for (size_t i = 0; i < toggles.size(); ++i)
        toggles[i]->onChanged = [this, i](bool on) {
            // The tab that goes off reports a change too, which must not open its page.
            if (on) Open(Page(i));
        };
    toggles[Songs]->object().GetOrAdd<PressButtonHandler>().onDoubleClick = [] {
        // There may be no home screen at the moment.
        if (auto home = MainUIWnd::Instance()) home->ScrollToTop();
    };
    toggles[Shop]->SetActive(Switches::Now().shopFeature);
    const auto showTag = [this] { shopTag->SetActive(ShopOffers::HasShopDot()); };
    for (auto* value : {&PlayerAccount::level, &PlayerAccount::diamonds}) value->Follow(*this, [=](int) { showTag(); });
    Messages::UpdateShop.Add(*this, showTag);
    Daily::NewDay.Add(*this, showTag);
    const auto showSnow = [this] { snow->SetActive(Festival::IsOn()); };
    showSnow();
    Daily::NewDay.Add(*this, showSnow);
    Languages::Changed().Add(*this, showSnow); // the festival isn't celebrated in every language
}

/// Opens a page. The home screen stays open behind the shop and the settings.
void UIMainMenu::Open(Page page) {
    EventLog::Add(tabs[page].event);
    // If the window doesn't open, the tab bar goes back to the songs, and the other windows stay
    // as they are.
    if (!tabs[page].window.Open()) return Highlight(Songs);
    // Songs isn't in this list, so choosing it hides both others and never the home screen.
    for (Page other : {Shop, Settings})
        if (auto window = WindowRegistry::Find(tabs[other].window); window && other != page) window->Hide();
}

void UIMainMenu::Highlight(Page page) {
    // The exchange sets the flag as it reads it, so this logs the song list just the first time it
    // is highlighted.
    if (page == Songs && !std::exchange(hasShownSongs, true)) EventLog::Add(tabs[Songs].event);
    for (size_t i = 0; i < toggles.size(); ++i) toggles[i]->on = int(i) == page;
}
