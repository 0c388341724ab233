/*
 * Numbers the toggles below it and reports the one that goes on; the one that goes off is ignored.
 */
#include "ui/UITabMenus.h"

#include "engine/object/Register.h"

REGISTER(UITabMenus)

void UITabMenus::OnCreate() {
    for (int tab = 0; auto toggle = GetToggle(tab); ++tab)
        toggle->onChanged += [this, tab](bool on) {
            if (on) onToggleChange(tab);
        };
}

// An index past the last toggle gives nullptr, which ends the loop in `OnCreate`.
Ref<Toggle> UITabMenus::GetToggle(int tab) const {
    auto all = object().AllBelow<Toggle>(true);
    return size_t(tab) < all.size() ? all[size_t(tab)] : nullptr;
}
