/*
 * Builds the scene of the lantern range and turns the state of a run into light, movement and
 * effects. Build comes first, and Begin starts each run. ShowOutcome reacts at once to a judged
 * lantern, but it also leaves traces, such as the time of a lost life or a camera nod, which Show
 * turns into motion frame by frame. Show also fades the fever value that the figure, the stage and
 * the darkening in OnLateFrame share.
 */
#include "side/LanternWorld.h"

#include "engine/animate/Approach.h"
#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Time.h"
#include "level/Road.h"
#include "music/Performance.h"

REGISTER(LanternWorld)

namespace {

constexpr float bothHandsReach = 1; ///< units from the middle; the figure strikes nearer lanterns with both hands
constexpr vec2 darkFog(26, 190);    ///< units from the camera to the start and the end of the dark fog
constexpr float nodDepth = 0.3f, alarmSeconds = 0.6f;
constexpr float changePerSecond = 5; ///< rate for `Approach`

// The two ranges overlap around the middle: a lantern at 0.5 is for both hands, one at -2 for the
// left hand and one at 1 for the right.
bool IsForLeft(const Lantern& lantern) { return lantern.x < bothHandsReach; }
bool IsForRight(const Lantern& lantern) { return lantern.x > -bothHandsReach; }

/// Returns where the camera leans while a long lantern is lit: down, and towards the hand that holds it.
vec2 LeanTo(const Lantern* held) {
    if (!held) return vec2(0);
    // Describes the held lantern as a long press, so that `CameraLean` can pick the side. A
    // lantern near the middle counts as pressed by both hands.
    const PressState press{.isDown = true, .isLongPress = true, .noteStart = held->time}, none;
    const Lean side =
        CameraLean(NoteBuff::CameraMove, IsForLeft(*held) ? press : none, IsForRight(*held) ? press : none);
    return {side == Lean::Left ? -1 : side == Lean::Right ? 1 : 0, -1};
}

/// Returns how the figure strikes at a lantern.
FigureEvent StrikeFor(const Lantern& lantern) {
    // The order of the tests matters. Stars and great lanterns come before position, and a small
    // lantern at x = 3 gets both hands although a normal one there gets the right hand.
    if (lantern.carries == NoteType::Star || lantern.isGreat()) return FigureEvent::HitMiddle;
    if (lantern.isSmall || (IsForLeft(lantern) && IsForRight(lantern))) return FigureEvent::HitBoth;
    return IsForLeft(lantern) ? FigureEvent::HitLeft : FigureEvent::HitRight;
}

} // namespace

void LanternWorld::Build() {
    const auto looks = WorldLooks::Read();
    WorldLook look = looks.Of("Paper Lanterns");
    // Keeps the usual fog distances, because OnLateFrame blends from the dark fog towards them
    // during a fever.
    normalFog = vec2(look.fog);
    // removes all weather except the finale's, which is the last entry; fevers use it too
    for (size_t i = 0; i + 1 < look.weather.size(); ++i) look.weather[i] = Weather::Clear;
    object().AddChild(stage, "stage");
    stage->Build(look);
    for (const char* piece : {"far lantern", "near lantern"})
        stage->scenery->Remove(piece); // only the player's own lanterns belong in the sky
    // The items need the stage's colours, and the view and the effects need the items, so the
    // stage is built first and those two afterwards.
    items = std::make_unique<RoadItems>(*stage->colours);
    object().AddChild(view, "lanterns");
    view->Build(stage, *items);
    object().AddChild(effects, "effects");
    effects->Init(*items);
    object().AddChild(figure, "figure");
    figure->Build(stage->colours);
    object().AddChild(companion, "companion");
    companion->object().position = {0, roadHeight, 0.8f}; // behind the figure, so that the companion never hides it
    object().AddChild(camera, "camera");
    camera->clears = false;
    camera->far = looks.camera.far;
}

void LanternWorld::Begin(std::span<const ChartNote> notes) {
    stage->Begin(notes);
    stage->colours->SwitchTo(0);
    // This has to be asked before the figure reacts to `Again`, which makes it get up.
    if (figure->isDown()) effects->PlayEffect(HitEffectType::NewBall, figure->feet(), view->light);
    figure->React(FigureEvent::Again);
}

void LanternWorld::ShowOutcome(const LanternRun& run, const LanternRun::Outcome& outcome) {
    const Lantern& lantern = run.lanterns[size_t(outcome.lantern)];
    // An outcome without a grade is a miss. It gets neither rings nor an item.
    if (outcome.grade == ScoreGrade::None) return ShowMiss(run, lantern, outcome.costsLife);
    const vec3 place = LanternView::PlaceOf(lantern);
    view->ShowHit(place, outcome.grade == ScoreGrade::PERFECTPLUS);
    if (outcome.isMoment) return ShowMoment(lantern);

    // Other long lanterns get no strike here, because ShowFigure sends the hold and release events
    // for them.
    if (!lantern.isLong() || lantern.isGreat()) figure->React(StrikeFor(lantern));
    companion->React(true);
    // A GOOD hit still gets its ring and strike, but no golden effect and no nod during a fever.
    if (outcome.grade != ScoreGrade::GOOD) {
        effects->PlayEffect(HitEffectType::SE_hit_half_yellow, place, Colours::goldOnRoad);
        if (isInFever) nod.Start(nodDepth);
    }
    if (outcome.startsFever) view->StartFever(place);
    const auto item = LanternView::ItemOn(lantern);
    if (!item) return;
    stage->pulse.Accent(Time::game);
    effects->Collect(*item, place - vec3(0, 0, 1));
}

void LanternWorld::ShowMiss(const LanternRun& run, const Lantern& lantern, bool costsLife) {
    // Show computes the alarm from this time, so a miss that costs no life doesn't set it off.
    if (costsLife) lifeLostAt = float(stage->time);
    const bool isOver = run.score.lives < 1, isDark = lantern.isDark();
    // Losing the last life outranks the kind of lantern: a dark one that ends the run gives
    // `Lost`, not `Bomb`.
    figure->React(isOver ? FigureEvent::Lost : isDark ? FigureEvent::Bomb : FigureEvent::Miss);
    companion->React(false);
    effects->PlayEffect(isDark ? HitEffectType::NewBall : HitEffectType::SE_hit_half_yellow,
                        LanternView::PlaceOf(lantern), Colours::rose);
}

/// Shows a moment of light. Great lanterns spark, and burst once they have had enough light. If a hand is free, the
/// figure strikes with it.
void LanternWorld::ShowMoment(const Lantern& lantern) {
    // Tests for equality, so the burst comes once. If 8 moments are needed, the 7th sparks, the
    // 8th bursts and a 9th would spark again. `moments` must already include the current one.
    const bool isGreat = lantern.isGreat(), isEnough = isGreat && lantern.moments == lantern.MomentsNeeded();
    if (isGreat)
        effects->PlayEffect(isEnough ? HitEffectType::NewBall : HitEffectType::SE_hit_half_yellow,
                            LanternView::PlaceOf(lantern), Colours::goldOnRoad);
    if (!holdsLeft || !holdsRight) figure->React(isEnough ? FigureEvent::HitMiddle : FigureEvent::HitBoth);
}

void LanternWorld::Show(const LanternRun& run, const Beam& beam, float clock) {
    // The view keeps this address and draws from it later, so the run has to outlive this call.
    view->run = &run;
    view->clock = clock;
    view->light = beam.light;
    const bool isOver = Performance::Instance()->state == Performance::State::Over;
    Approach(view->unlitOpacity, isOver ? 0 : 1, changePerSecond);
    // Comes before the figure and the stage, since both take over the fever value that is updated
    // here.
    ShowFever(run.InFever(clock));
    ShowFigure(run, clock);
    // The alarm fades in a straight line: 0.15 seconds after a lost life it is 1 - 0.15 / 0.6 =
    // 0.75, and from 0.6 seconds on it is 0. The initial -1000 keeps it at 0 until a life is lost.
    stage->Show({.clock = clock,
                 .startZ = -Road::unitsPerSecond * clock,
                 .end = run.lanterns.empty() ? 0 : run.lanterns.back().end,
                 .held = view->fever,
                 .alarm = glm::clamp(1 - (float(stage->time) - lifeLostAt) / alarmSeconds, 0.0f, 1.0f),
                 .keepsColours = isInFever});
    ShowCamera(run);
}

void LanternWorld::ShowCamera(const LanternRun& run) {
    constexpr float behind = 19.4f, above = 5.9f, followFraction = 0.07f, leanPerSecond = 3;
    constexpr vec2 leanDistance(0.7f, 0.4f);
    // The target adds the lean to a small part of the figure's position. With the figure at x = 4
    // and a lean to the right, it is 0.7 + 0.28 = 0.98 across and -0.4 up, which brings the camera
    // down from 5.9 to 5.5 before any nod.
    Approach(lean, leanDistance * LeanTo(run.HeldLantern()) + vec2(run.x * followFraction, 0), leanPerSecond);
    nod.Step(Time::delta);
    camera->object().position = {lean.x, above + lean.y - nod.depth, -behind};
}

/// Switches to the finale's colours during a fever, and back afterwards.
void LanternWorld::ShowFever(bool isFever) {
    Approach(view->fever, isFever ? 1 : 0, changePerSecond);
    // The fade above runs in every frame, but the colours change only in the frame where a fever
    // begins or ends.
    if (std::exchange(isInFever, isFever) == isFever) return;
    auto& colours = *stage->colours;
    if (isFever) {
        // Has to be read before `StartFinale`. If the finale was already on, its colours stay when
        // the fever ends.
        wasFinale = colours.isFinale;
        colours.StartFinale();
    } else if (!wasFinale) {
        colours.BlendTo(colours.current);
    }
}

void LanternWorld::ShowFigure(const LanternRun& run, float clock) {
    const Lantern* held = run.HeldLantern();
    // Sends an event only when a hand's state changes. Calling `React` in every frame would begin
    // the hold again and again.
    const auto hold = [&](bool& was, bool is, FigureEvent begins, FigureEvent ends) {
        if (std::exchange(was, is) != is) figure->React(is ? begins : ends);
    };
    // Great lanterns don't occupy the hands, so ShowMoment can let the figure strike at them
    // repeatedly.
    const bool holds = held && !held->isGreat();
    hold(holdsLeft, holds && IsForLeft(*held), FigureEvent::HoldLeft, FigureEvent::ReleaseLeft);
    hold(holdsRight, holds && IsForRight(*held), FigureEvent::HoldRight, FigureEvent::ReleaseRight);
    figure->light = run.score.lives < 1 ? view->light * 0.2f : view->light;
    figure->fever = view->fever;
    figure->object().position = {run.x, roadHeight, 0};
    // Two half beats make a beat: with half beats of 0.25 seconds, a clock of 3 gives 6 beats.
    // Sharing the value keeps both figures in step.
    figure->beats = companion->beats = clock / (2 * stage->pulse.halfBeatSeconds);
    view->lampHeight = roadHeight + figure->lampHeight();
    // Keeps the companion within 5.6 units of the middle: with the figure at 5 and a side of 1,
    // 5.9 becomes 5.6.
    companion->targetX = glm::clamp(run.x + 0.9f * figure->side(), -5.6f, 5.6f);
    const bool wasResting = std::exchange(companion->isResting, run.IsOver(clock));
    if (companion->isResting && !wasResting) figure->React(FigureEvent::HitMiddle); // celebrates the end of the run
}

/// Darkens everything around the range, but less during a fever.
void LanternWorld::OnLateFrame() {
    stage->colours->FollowSong(stage->scenery->songLight);
    // Halfway into a fever, the factor is 0.615. It multiplies the colours already in `air`, so
    // they have to be set afresh in every frame, or they would sink towards black.
    const float dusk = glm::mix(0.38f, 0.85f, view->fever);
    const vec2 reach = glm::mix(darkFog, normalFog, view->fever);
    auto& air = Surroundings::Now();
    air.fogNear = reach.x;
    air.fogFar = reach.y;
    air.fog *= dusk;
    air.skyBottom *= dusk;
}
