#include "home/UIMainMenu.h"

#include "core/Windows.h"
#include "engine/ui/Gestures.h"
#include "home/MainUIWnd.h"

REGISTER(UIMainMenu)

void UIMainMenu::OnCreate() {
    constexpr std::string_view windows[] = {"MainUIWnd", "ShopWnd", "SettingWnd"};
    for (size_t i = 0; i < mToggles.size(); ++i)
        mToggles[i]->onChanged = [this, window = windows[i]](bool on) {
            if (on && !Windows::Open(window)) Mark(Songs);
        };
    mToggles[Songs]->object().GetOrAdd<PressButtonHandler>().onDoubleClick = [] {
        if (auto home = MainUIWnd::Instance()) home->BackToTop();
    };
}

void UIMainMenu::Mark(Page page) {
    for (size_t i = 0; i < mToggles.size(); ++i) mToggles[i]->on = int(i) == page;
}
