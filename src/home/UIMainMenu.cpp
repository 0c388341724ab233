#include "home/UIMainMenu.h"

#include "content/Collection.h"
#include "core/Daily.h"
#include "core/Messages.h"
#include "core/Windows.h"
#include "engine/ui/Gestures.h"
#include "home/MainUIWnd.h"

REGISTER(UIMainMenu)

static constexpr std::string_view windows[] = {"MainUIWnd", "ShopWnd", "SettingWnd"};

void UIMainMenu::OnCreate() {
    for (size_t i = 0; i < mToggles.size(); ++i)
        mToggles[i]->onChanged = [this, i](bool on) {
            if (on) Open(Page(i));
        };
    mToggles[Songs]->object().GetOrAdd<PressButtonHandler>().onDoubleClick = [] {
        if (auto home = MainUIWnd::Instance()) home->SetBackToTop();
    };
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

void UIMainMenu::Mark(Page page) {
    for (size_t i = 0; i < mToggles.size(); ++i) mToggles[i]->on = int(i) == page;
}
