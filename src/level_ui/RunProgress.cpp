#include "level_ui/RunProgress.h"

REGISTER(RunProgress)

void RunProgress::Begin(const std::array<float, 3>& places, const std::string& icon) {
    for (size_t i = 0; i < mark.size(); ++i) {
        mark[i]->rect().left = places[i] * processBar->rect().size().x - mark[i]->rect().width / 2;
        mark[i]->Show(icon, false);
    }
}

void RunProgress::Show(float progress, int count) {
    processBar->value = std::min(progress, 1.0f);
    for (size_t i = 0; i < mark.size(); ++i) mark[i]->lit->SetActive(int(i) < count);
}
