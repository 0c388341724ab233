/*
 * Builds a row for each language and marks the current one. A change on a row calls Choose, which
 * sets the language, loads it and closes the window.
 */
#include "settings/LanguageWnd.h"

#include "content/Languages.h"
#include "engine/object/Register.h"

REGISTER(UILanguageItem)
REGISTER(LanguageWnd)

void UILanguageItem::Show(const std::string& greeting, const std::string& name, bool isChosen) {
    hello->text = greeting;
    shownName->text = name;
    shownName->colour = Style::Colour(isChosen ? "white" : "mist");
    object().Get<Toggle>()->on = isChosen;
}

void LanguageWnd::OnOpen() {
    sharedBars |= Return;
    for (auto& language : Languages::All()) {
        auto item = Create<UILanguageItem>(list);
        item->Show(language.hello, language.nativeName, language.name == *Languages::current);
        // Assigned after Show, so that marking the current language there can't call Choose and
        // close the window.
        item->object().Get<Toggle>()->onChanged = [this, name = language.name](bool) { Choose(name); };
    }
}

void LanguageWnd::Choose(const std::string& language) {
    Languages::current = language;
    Languages::Load();
    Close();
}
