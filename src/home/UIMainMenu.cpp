#include "home/UIMainMenu.h"

#include "core/Windows.h"

REGISTER(UIMainMenu)

void UIMainMenu::OnCreate() {
    constexpr std::string_view windows[] = {"MainUIWnd", "ShopWnd", "SettingWnd"};
    for (size_t i = 0; i < mToggles.size(); ++i)
        mToggles[i]->onChanged = [this, window = windows[i]](bool on) {
            if (on && !Windows::Open(window)) Mark(Songs);
        };
}

void UIMainMenu::Mark(Page page) {
    for (size_t i = 0; i < mToggles.size(); ++i) mToggles[i]->on = int(i) == page;
}
