#include "side/LanternWorld.h"

#include "engine/animate/Approach.h"
#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Time.h"
#include "level/Road.h"
#include "music/Performance.h"

REGISTER(LanternWorld)

namespace {

constexpr float inTheMiddle = 1; ///< lanterns this close to the middle are for both hands
constexpr vec2 duskAir(26, 190); ///< distances at which the dark fog around the range starts and ends
constexpr float nodsBy = 0.3f, alarmSeconds = 0.6f;
constexpr float comes = 5; ///< fraction of the remaining change per second

bool WantsLeft(const Lantern& lantern) { return lantern.x < inTheMiddle; }
bool WantsRight(const Lantern& lantern) { return lantern.x > -inTheMiddle; }

/// Returns where the camera leans while a long lantern is lit: down, and towards the hand that holds it.
vec2 LeanTo(const Lantern* held) {
    if (!held) return vec2(0);
    const PressState press{.isDown = true, .isLongPress = true, .downTime = held->time}, none;
    const Lean side =
        CameraLean(NoteBuff::CameraMove, WantsLeft(*held) ? press : none, WantsRight(*held) ? press : none);
    return {side == Lean::Left ? -1 : side == Lean::Right ? 1 : 0, -1};
}

/// Returns how the figure strikes at a lantern.
FigureEvent StrikeFor(const Lantern& lantern) {
    if (lantern.carries == NoteType::Star || lantern.isGreat()) return FigureEvent::HitMiddle;
    if (lantern.isSmall || (WantsLeft(lantern) && WantsRight(lantern))) return FigureEvent::HitBoth;
    return WantsLeft(lantern) ? FigureEvent::HitLeft : FigureEvent::HitRight;
}

} // namespace

void LanternWorld::Build() {
    const auto looks = WorldLooks::Read();
    WorldLook look = looks.Of("Paper Lanterns");
    clearAir = vec2(look.fog);
    // only the festive time has weather, and it uses the last entry
    for (size_t i = 0; i + 1 < look.weather.size(); ++i) look.weather[i] = Weather::Clear;
    const auto add = [&](auto& part, const char* name) {
        part = &SceneObject::New(name, &object())->Add<std::remove_reference_t<decltype(*part)>>();
    };
    add(stage, "stage");
    stage->Build(look);
    for (const char* piece : {"far lantern", "near lantern"})
        stage->scenery->Without(piece); // only the player's own lanterns belong in the sky
    items = std::make_unique<RoadItems>(*stage->colours);
    add(view, "lanterns");
    view->Build(stage, *items);
    add(effects, "effects");
    effects->Init(*items);
    add(figure, "figure");
    figure->Build(stage->colours);
    add(companion, "companion");
    companion->object().position = {0, roadHeight, 0.8f}; // behind the figure, so that it never hides it
    add(camera, "camera");
    camera->clears = false;
    camera->far = looks.camera.far;
}

void LanternWorld::Begin(std::span<const ChartNote> notes) {
    stage->Begin(notes);
    stage->colours->SwitchTo(0);
    if (figure->isDown()) effects->PlayEffect(HitEffectType::ShowAs, figure->feet(), view->light);
    figure->Take(FigureEvent::Again);
}

void LanternWorld::ShowAnswer(const LanternRun& run, const LanternRun::Answer& answer) {
    const Lantern& lantern = run.lanterns[size_t(answer.lantern)];
    if (answer.grade == ScoreGrade::None) return ShowMiss(run, lantern, answer.costsLife);
    const vec3 place = LanternView::PlaceOf(lantern);
    view->Strike(place, answer.grade == ScoreGrade::PERFECTPLUS);
    if (answer.isMoment) return ShowMoment(lantern);

    if (!lantern.isLong() || lantern.isGreat()) figure->Take(StrikeFor(lantern));
    companion->Answer(true);
    if (answer.grade != ScoreGrade::GOOD) {
        effects->PlayEffect(HitEffectType::SE_hit_half_yellow, place, Colours::goldOnRoad);
        if (isFestive) nod.Strike(nodsBy);
    }
    if (answer.celebrates) view->Celebrate(place);
    const auto item = LanternView::ItemOn(lantern);
    if (!item) return;
    stage->pulse.Accent(Time::game);
    effects->Collect(*item, place - vec3(0, 0, 1));
}

void LanternWorld::ShowMiss(const LanternRun& run, const Lantern& lantern, bool costsLife) {
    if (costsLife) hurt = float(stage->time);
    const bool isOver = run.score.lives < 1, isDark = lantern.isDark();
    figure->Take(isOver ? FigureEvent::Lost : isDark ? FigureEvent::Bomb : FigureEvent::Miss);
    companion->Answer(false);
    effects->PlayEffect(isDark ? HitEffectType::ShowAs : HitEffectType::SE_hit_half_yellow,
                        LanternView::PlaceOf(lantern), Colours::rose);
}

/// Shows a moment of light. Great lanterns spark, and burst once they have had enough. If a hand is free, the figure
/// strikes with it.
void LanternWorld::ShowMoment(const Lantern& lantern) {
    const bool isGreat = lantern.isGreat(), isEnough = isGreat && lantern.moments == lantern.Wants();
    if (isGreat)
        effects->PlayEffect(isEnough ? HitEffectType::ShowAs : HitEffectType::SE_hit_half_yellow,
                            LanternView::PlaceOf(lantern), Colours::goldOnRoad);
    if (!holdsLeft || !holdsRight) figure->Take(isEnough ? FigureEvent::HitMiddle : FigureEvent::HitBoth);
}

void LanternWorld::Show(const LanternRun& run, const Beam& beam, float clock) {
    view->run = &run;
    view->clock = clock;
    view->light = beam.light;
    const bool isOver = Performance::Instance()->state == Performance::State::Over;
    Approach(view->toCome, isOver ? 0 : 1, comes);
    ShowFestival(run.IsFestive(clock));
    ShowFigure(run, clock);
    stage->Show({.clock = clock,
                 .startZ = -Road::unitsPerSecond * clock,
                 .end = run.lanterns.empty() ? 0 : run.lanterns.back().end,
                 .held = view->shines,
                 .alarm = glm::clamp(1 - (float(stage->time) - hurt) / alarmSeconds, 0.0f, 1.0f),
                 .keepsColours = isFestive});
    ShowCamera(run);
}

void LanternWorld::ShowCamera(const LanternRun& run) {
    constexpr float behind = 19.4f, above = 5.9f, goesAlong = 0.07f, follows = 3;
    constexpr vec2 leansBy(0.7f, 0.4f);
    Approach(lean, leansBy * LeanTo(run.Holding()) + vec2(run.x * goesAlong, 0), follows);
    nod.Step(Time::delta);
    camera->object().position = {lean.x, above + lean.y - nod.depth, -behind};
}

/// Switches to the colours of the last chorus during the festive time, and back afterwards.
void LanternWorld::ShowFestival(bool isOn) {
    Approach(view->shines, isOn ? 1 : 0, comes);
    if (std::exchange(isFestive, isOn) == isOn) return;
    auto& colours = *stage->colours;
    if (isOn) {
        wasFinale = colours.isFinale;
        colours.StartFinale();
    } else if (!wasFinale) {
        colours.BlendTo(colours.current);
    }
}

void LanternWorld::ShowFigure(const LanternRun& run, float clock) {
    const Lantern* held = run.Holding();
    const auto hold = [&](bool& was, bool is, FigureEvent begins, FigureEvent ends) {
        if (std::exchange(was, is) != is) figure->Take(is ? begins : ends);
    };
    const bool holds = held && !held->isGreat();
    hold(holdsLeft, holds && WantsLeft(*held), FigureEvent::HoldLeft, FigureEvent::EndLeft);
    hold(holdsRight, holds && WantsRight(*held), FigureEvent::HoldRight, FigureEvent::EndRight);
    figure->light = run.score.lives < 1 ? view->light * 0.2f : view->light;
    figure->festive = view->shines;
    figure->object().position = {run.x, roadHeight, 0};
    figure->beats = companion->beats = clock / (2 * stage->pulse.leg);
    view->lamp = roadHeight + figure->lampHeight();
    companion->aim = glm::clamp(run.x + 0.9f * figure->side(), -5.6f, 5.6f);
    if (!std::exchange(companion->rests, run.IsOver(clock)) && companion->rests) figure->Take(FigureEvent::HitMiddle);
}

/// Darkens everything around the range, except during the festive time.
void LanternWorld::OnLateFrame() {
    stage->colours->Hear(stage->scenery->heard);
    const float dusk = glm::mix(0.38f, 0.85f, view->shines);
    const vec2 reach = glm::mix(duskAir, clearAir, view->shines);
    auto& air = Surroundings::Now();
    air.fogNear = reach.x;
    air.fogFar = reach.y;
    air.fog *= dusk;
    air.skyBottom *= dusk;
}
