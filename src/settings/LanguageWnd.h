#pragma once
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/WindowBase.h"

/// A row of the list: the name of a language, and a greeting in that language.
class UILanguageItem final : public UIItemBase {
public:
    Ref<Text> hello, shownName;
    FIELDS(hello, shownName)

    void Show(const std::string& greeting, const std::string& name, bool isChosen);
};

/// Lets the player choose a language. This changes every text at once, even in other windows.
class LanguageWnd final : public WindowBase<LanguageWnd> {
public:
    Ref<SceneObject> list;
    FIELDS(list)

protected:
    void OnOpen() override;

private:
    void Choose(const std::string& language);
};
