#include "home/UIMainMenu.h"

#include "content/Collection.h"
#include "core/Daily.h"
#include "core/Messages.h"
#include "core/Windows.h"
#include "engine/time/Time.h"
#include "engine/ui/Touch.h"
#include "home/MainUIWnd.h"

REGISTER(UIMainMenu)

static constexpr std::string_view windows[] = {"MainUIWnd", "ShopWnd", "SettingWnd"};

void UIMainMenu::OnCreate() {
    for (size_t i = 0; i < mToggles.size(); ++i)
        mToggles[i]->onChanged = [this, i](bool on) {
            if (on) Open(Page(i));
        };
    mToggles[Songs]->object().GetOrAdd<Touch>().onClick = [this](const Pointer&) { OnTapSongs(); };
    const auto showTag = [this] { shopTag->SetActive(Collection::HasShopDot()); };
    showTag();
    Messages::UpdateShop.Add(*this, showTag);
    Daily::Begins.Add(*this, showTag);
}

/// The songs stay where they are, below the other pages.
void UIMainMenu::Open(Page page) {
    if (!Windows::Open(windows[page])) return Mark(Songs);
    for (Page other : {Shop, Settings})
        if (auto window = WindowRegistry::Find(windows[other]); window && other != page) window->Hide();
}

/// Two quick taps lead to the top of the list.
void UIMainMenu::OnTapSongs() {
    constexpr double doubleTap = 0.5;
    const bool isSecond = Time::real - std::exchange(lastTap, Time::real) < doubleTap;
    if (!isSecond) return;
    lastTap = -1;
    if (auto home = MainUIWnd::Instance()) home->SetBackToTop();
}

void UIMainMenu::Mark(Page page) {
    for (size_t i = 0; i < mToggles.size(); ++i) mToggles[i]->on = int(i) == page;
}
