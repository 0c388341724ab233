#include "level_ui/RunProgress.h"

REGISTER(RunProgress)

void RunProgress::Begin(const std::array<float, 3>& places, const std::string& icon) {
    for (size_t i = 0; i < mark.size(); ++i) {
        mark[i]->rect().left = places[i] * processBar->rect().size().x - mark[i]->rect().width / 2;
        mark[i]->Show(icon, false);
    }
}

void RunProgress::Follow(const Scheme& scheme) {
    const auto colour = [](vec3 light, float alpha = 1) { return Colour(light.x, light.y, light.z, alpha); };
    processBar->fill.top = colour(scheme[Role::Block]);
    processBar->fill.bottom = colour(scheme[Role::RoadEdge]);
    processBar->glow.colour = colour(scheme[Role::RoadEdge], 0.53f);
}

void RunProgress::Show(float progress, int count) {
    processBar->value = std::min(progress, 1.0f);
    for (size_t i = 0; i < mark.size(); ++i) mark[i]->lit->SetActive(int(i) < count);
}
