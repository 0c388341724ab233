#pragma once
#include "engine/ui/Toggle.h"
#include "ui/UIItemBase.h"

/// A row of tabs, one of which is chosen. They are numbered in order, from 0.
///
///     { "name": "tabs", "is": ["UITabMenus", "Panel", "Row", "ToggleGroup"], "kind": "chip", "padding": 8,
///       "height": 96, "children": [{ "is": "Toggle", "looks": "tab", "text": "@songs_all", "on": true }, … ] }
///
///     tabs->onToggleChange = [this](int tab) { ShowPage(tab); };
class UITabMenus final : public UIItemBase {
public:
    Callback<int> onToggleChange;

    Ref<Toggle> GetToggle(int tab) const;
    void ChangeTab(int tab) { GetToggle(tab)->Set(true); }

protected:
    void OnCreate() override;
};
