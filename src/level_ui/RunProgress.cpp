/*
 * Draws the bar of a run and lets each newly won prize fly to its mark. SetMarks places the marks,
 * and Show then compares the number of prizes with the one it saw last to decide whether to call
 * Fly. Show and Fly share `flight`, which keeps the newest mark dark until the prize lands.
 */
#include "level_ui/RunProgress.h"

#include "engine/base/Geometry.h"
#include "engine/object/Register.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "world/ColourSchemes.h"

REGISTER(RunProgress)

void RunProgress::SetMarks(const std::array<float, 3>& places, const std::string& icon) {
    prize->icon = icon;
    for (size_t i = 0; i < mark.size(); ++i) {
        // Centres the mark on its place: at 0.5 on a bar 600 wide, a mark 40 wide gets 300 - 20 =
        // 280.
        mark[i]->rect().left = places[i] * progressBar->rect().size().x - mark[i]->rect().width / 2;
        mark[i]->Show(icon, false);
        mark[i]->SetActive(places[i] > 0); // roads with few notes have no stars
    }
}

static Colour WorldColour(Role role, float alpha = 1) {
    const vec3 light = ColourSchemes::Instance()->scheme[role];
    return {light.x, light.y, light.z, alpha};
}

Colour RunProgress::RoadLight(float alpha) { return WorldColour(Role::RoadEdge, alpha); }

void RunProgress::UpdateColours() {
    progressBar->fill.top = WorldColour(Role::Block);
    progressBar->fill.bottom = RoadLight();
    progressBar->glow.colour = RoadLight(0.53f);
}

void RunProgress::Show(float progress, int prizesWon, std::optional<vec3> from) {
    // The new count is stored even without `from`, so a prize can't start a late flight in a later
    // call.
    if (std::exchange(shownPrizes, prizesWon) < prizesWon && from)
        Fly(*from, std::min(prizesWon, int(mark.size())) - 1);
    progressBar->value = std::min(progress, 1.0f);
    // With two prizes won and the second in flight, only the first mark is lit.
    for (size_t i = 0; i < mark.size(); ++i) mark[i]->lit->SetActive(int(i) < prizesWon - int(flight->isRunning()));
}

void RunProgress::Fly(vec3 from, int index) {
    constexpr float seconds = 0.8f, sideways = 300;
    const vec3 begin(Canvas::ToUnits(vec2(Camera::Main()->ToScreen(from))), 0);
    const vec3 end = mark[size_t(index)]->object().worldPosition();
    // Bends the path towards the middle: a prize from the right half of the world first swings
    // left.
    const vec3 bend = begin + vec3(from.x > 0 ? -sideways : sideways, 0, 0);
    flying->SetActive(true);
    flight = Tween::Value<float>(
        0, 1, seconds,
        [=, this](float fraction) { flying->SetWorldPosition(Geometry::OnCurve(begin, bend, end, fraction)); }, this);
    flight->Use(Ease::InOutQuad)->OnEnd([this] { flying->SetActive(false); });
}
