#include "dev/DeveloperBar.h"

#include "content/Localize.h"
#include "engine/time/Time.h"
#include "ui/UIRoot.h"

REGISTER(DeveloperBar)

void DeveloperBar::Show() { Create<DeveloperBar>(UIRoot::Instance().SafeLayer(UILayer::Guide)); }

void DeveloperBar::OnCreate() {
    btnLast->onClick = [this] { ChangeLanguage(-1); };
    btnNext->onClick = [this] { ChangeLanguage(1); };
}

void DeveloperBar::OnFrame() {
    ++frames;
    if (Time::real - since < 0.5) return;
    fpsText->text = fmt::format("{:.0f}", frames / (Time::real - since));
    frames = 0;
    since = Time::real;
}

/// An unknown language is followed by the first one, and comes after the last.
void DeveloperBar::ChangeLanguage(int step) {
    auto& all = LanguageManager::SupportedList();
    const int count = int(all.size());
    if (count == 0) return;
    int now = 0;
    while (now < count && all[size_t(now)].name != *GameContext::Language) ++now;
    if (now == count) now = step > 0 ? -1 : 0;
    GameContext::Language = all[size_t((now + step + count) % count)].name;
    language->text = *GameContext::Language;
    LanguageManager::InitLanguage();
}
