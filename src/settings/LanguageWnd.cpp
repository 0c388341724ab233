#include "settings/LanguageWnd.h"

#include "content/Localize.h"

REGISTER(UILanguageItem)
REGISTER(LanguageWnd)

void UILanguageItem::Show(const std::string& greeting, const std::string& name, bool isChosen) {
    hello->text = greeting;
    shownName->text = name;
    shownName->colour = Style::Colour(isChosen ? "white" : "mist");
    object().Get<Toggle>()->on = isChosen;
}

void LanguageWnd::OnOpen() {
    btnClose->onClick = [this] { Close(); };
    for (auto& language : LanguageManager::SupportedList()) {
        auto item = Create<UILanguageItem>(list);
        item->Show(language.hello, language.shown, language.name == *LanguageManager::present);
        item->object().Get<Toggle>()->onChanged = [this, name = language.name](bool) { Choose(name); };
    }
}

void LanguageWnd::Choose(const std::string& language) {
    LanguageManager::present = language;
    LanguageManager::InitLanguage();
    Close();
}

/// With all that are to come.
void LanguageWnd::ShowSample() {
    constexpr const char* more[][2] = {{"Salut", "Français"},        {"Olá", "Português"},       {"Привет", "Русский"},
                                       {"Halo", "Bahasa Indonesia"}, {"Xin chào", "Tiếng Việt"}, {"สวัสดี", "ภาษาไทย"},
                                       {"哈囉", "繁體中文"},         {"こんにちは", "日本語"},   {"안녕", "한국어"}};
    for (auto& [hello, name] : more) Create<UILanguageItem>(list)->Show(hello, name, false);
}
