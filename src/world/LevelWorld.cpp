/*
 * Builds the views of a level as child objects and drives them from the run. Show is the path of
 * every frame: it updates the combo's gold, then the stage, the road and the ball, and lastly the
 * camera, which follows the ball's new position. ShowLanding starts the one-time effects of a
 * landing, which then play on by themselves. The gold, evening and lost light live in the stage's
 * colours, which the other views share, so a change here shows in all of them. Build must come
 * first, because all other methods use the objects it makes.
 */
#include "world/LevelWorld.h"

#include "core/Messages.h"
#include "core/Settings.h"
#include "data/SmallTables.h"
#include "engine/animate/Approach.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "world/CameraShake.h"
#include "world/SpeedLines.h"
#include "world/Worlds.h"

REGISTER(LevelWorld)

namespace {

// Rates are for `Approach`.
constexpr float sidewaysRate = 2, rideDipRate = 4, fieldOfViewRate = 1.2f, goldRate = 1.5f;
constexpr float nodDepth = 0.3f, rideDipDepth = 0.8f; // units
constexpr float maxExtraFieldOfView = 3;              // degrees
constexpr int goldenMultiplier = 10;                  // the combo multiplier that turns everything gold
constexpr float alarmSeconds = 0.4f, eveningSeconds = 5, lostLightSeconds = 0.9f;

// Chooses the shape by how the block looks, and yellow or blue by whether the landing was perfect.
// Looks without a case of their own get the normal effect.
HitEffectType EffectOf(BlockKind look, bool isPerfect) {
    using enum HitEffectType;
    switch (look) {
    case BlockKind::MoveWall:
    case BlockKind::LongBlock: return isPerfect ? SE_hit_long_yellow : SE_hit_long_blue;
    case BlockKind::LongTail: return isPerfect ? SE_charge_burst_yellow : SE_charge_burst_blue;
    case BlockKind::HalfBlock: return isPerfect ? SE_hit_half_yellow : SE_hit_half_blue;
    case BlockKind::SmallLongBlock: return isPerfect ? SE_hit_small_long_yellow : SE_hit_small_long_blue;
    default: return isPerfect ? SE_hit_normal_yellow : SE_hit_normal_blue;
    }
}

/// Returns how much of the world is gold at this multiplier, 0 to 1. The first steps are the largest, because most
/// players never get further.
float GoldOf(int multiplier) {
    constexpr float second = 1 / 3.0f, third = 0.5f;
    // Multiplier 1 gives 0, 2 gives a third and 3 gives half. From there it rises evenly: 5 gives
    // 0.5 + 0.5 * 2 / 7, about 0.64, and 10 gives 1.
    if (multiplier < 3) return multiplier < 2 ? 0 : second;
    return std::min(1.0f, third + (1 - third) * float(multiplier - 3) / float(goldenMultiplier - 3));
}

/// Returns the minimum and maximum burn time of a rocket in this world, in seconds.
vec2 FireworkTimes(int world) {
    const auto* row = WorldTable::Instance().Find(world);
    // A world without a row gets the default values of WorldData. The division below turns
    // milliseconds into seconds.
    const WorldData tuning = row ? *row : WorldData();
    return vec2(tuning.MinFireworkTime, tuning.MaxFireworkTime) / 1000.0f;
}

/// Returns the z of the arch that the ball flies through after its last landing, or nullopt on endless roads.
std::optional<float> ArchZ(const LevelRun& run) {
    constexpr float unitsAfterLastBlock = 9;
    // The check for empty points also protects the call of `back` below.
    if (run.points.empty() || run.round.mode == SongData::Endless) return {};
    return run.round.startZ + Road::unitsPerSecond * run.points.back().landTime + unitsAfterLastBlock;
}

/// Returns how long the ball rides the rail that starts at the point `head`, in seconds.
float RailSeconds(const LevelRun& run, int head) {
    const int tail = RoadView::RailOf(run, head).tail;
    return run.points[size_t(tail)].landTime - run.points[size_t(head)].landTime;
}

} // namespace

// The order matters: the stage comes first because its colours go into the items and most other
// views, and the items must exist before the road, effects and banner receive them.
void LevelWorld::Build(int world) {
    const auto looks = WorldLooks::Read();
    const WorldLook& look = looks.Of(Worlds::Of(world).name);
    view = looks.camera;
    object().AddChild(stage, "stage");
    stage->Build(look);
    object().AddChild(stage->scenery->ownPicture, "own picture");
    const auto& colours = stage->colours;
    items = std::make_unique<RoadItems>(*colours);
    object().AddChild(road, "road");
    road->Build(colours, *items);
    object().AddChild(effects, "effects");
    effects->Init(*items);
    object().AddChild(banner, "speed");
    banner->Build(*items);
    SceneObject::New("wind", &object())->Add<SpeedLines>();
    object().AddChild(finish, "finish");
    finish->Build(colours, FireworkTimes(world));
    object().AddChild(arches, "arches");
    arches->Build(colours);
    // Otherwise `tune` stays null, which is why Begin and Show test it.
    if (look.showsTune && !Settings::hasFewEffects) {
        object().AddChild(tune, "tune");
        tune->Build(colours);
    }
    object().AddChild(wave, "wave");
    ball = BallView::Make(colours, &object());

    // Two objects are needed because ShowCamera sets the camera's position anew in each frame and
    // would overwrite a shake on the same object.
    auto shaken = SceneObject::New("shaken", &object()); // CameraShake moves this object, ShowCamera its child
    shaken->Add<CameraShake>().ShakeType = CameraShake::Left;
    camera = &SceneObject::New("camera", shaken)->Add<Camera>();
    camera->clears = false;
    camera->fieldOfView = view.fieldOfView;
    camera->near = view.near;
    camera->far = view.far;
    camera->object().SetEuler({view.tilt, 0, 0});
}

void LevelWorld::ChangeLook(std::string_view blocks, std::string_view ornaments) {
    ball->Wear(ornaments);
    const auto wantedSet = Blocks::SetNamed(blocks);
    // `blockSet` is empty before the first call, so that call always passes the set to the road.
    // Later calls do so only when the set differs.
    if (std::exchange(blockSet, wantedSet) != wantedSet) road->UseBlocks(wantedSet);
}

// Resets the state that a former run left in the views and in the camera. The look, the song and
// the built objects stay.
void LevelWorld::Begin(std::span<const ChartNote> notes) {
    stage->Begin(notes);
    road->Clear();
    effects->Clear();
    finish->Clear();
    arches->Clear();
    wave->Clear();
    banner->Clear();
    if (tune) tune->Clear();
    ball->Reset();
    isBallBelowRoad = false;
    cameraX = 0;
    cameraZ = {};
    nod = {};
    // Set directly, because ShowComboGold would only fade the old gold out during the new run.
    rideDip = extraFieldOfView = stage->colours->comboGold = stage->colours->evening = stage->colours->lostLight = 0;
    eveningEnd = 0;
    // A higher value from the last run would look like a broken combo at the first landing and dim
    // the world.
    multiplier = 1;
}

// Doesn't touch the multiplier, the gold or the camera, so they carry over into the next round.
void LevelWorld::NextRound() {
    road->NextRound();
    arches->SendRing(ball->object().position.z);
    wave->Wave(ball->object().position);
    stage->Repeat();
}

void LevelWorld::ShowLanding(const LevelRun& run, const Landing& landing, float clock) {
    road->ShowLanding(run, landing);
    // Comes before the check for a dead landing, so that a combo broken by a miss dims the world
    // too.
    ShowComboChange(run);
    const NotePoint& point = run.points[size_t(landing.pointIndex)];
    // Spiral landings have an index from 0 and use that block of the spiral. For others the index
    // is negative, and the block's place depends on the clock.
    const vec3 place = landing.spiral >= 0 ? Road::SpiralBlockOf(point, landing.spiral).position
                                           : run.Block(landing.pointIndex, clock);
    PlayHitEffect(point, place, landing);
    // A miss collects nothing and has no accent. Its burst follows in ShowBall, once the ball has
    // reached the road.
    if (landing.result == BlockHitResult::Dead) return;
    // Tested before the section, so a last block that also begins one sends only the golden rings.
    if (run.state == LevelRun::State::Finished) {
        finish->Celebrate(run.score.isFullCombo);
        arches->SendGoldenRings(place.z, 6);
        stage->colours->BlendTo(0); // the bright sky of the finale would hide the fireworks
    } else if (point.Rules().beginsSection) {
        arches->SendRing(place.z);
    }
    if (landing.hasStar) CollectPrize(run, place);
    if (landing.hasStar || point.startsShower) Messages::ChangeWeather(WeatherView::showerEvent);
    // Bit i of `diamonds` stands for the diamond at `diamondX[i]`: a value of 2 collects only the
    // second one.
    for (size_t i = 0; i < std::size(Road::diamondX); ++i)
        if (landing.diamonds >> i & 1) effects->Collect(Item::Diamond, place + vec3(Road::diamondX[i], 1, 0));
    const auto ballFound = RoadView::BallOn(point);
    if (ballFound) effects->PlayEffect(HitEffectType::NewBall, place, ballFound->halo);
    if (landing.hasStar || landing.diamonds || ballFound) ball->Cheer();
    if (point.block == BlockType::LongHead) ball->ShowRailRing(RailSeconds(run, landing.pointIndex));
    // The trail changes with the tenth landing of a combo.
    ball->trailType = run.score.combo > 9 ? BallTrailType::Combo : BallTrailType::Normal;
    // In a spiral only the first block, index 0, gives the accent; ordinary landings have a
    // negative index and pass as well.
    if (point.isAccent && landing.spiral < 1) {
        Messages::Accent();
        stage->pulse.Accent(Time::game);
        nod.Start(nodDepth);
    }
}

/// Sends a golden ring ahead whenever the multiplier rises. Multipliers of 5 and more also fire rockets. A broken combo
/// dims the world.
void LevelWorld::ShowComboChange(const LevelRun& run) {
    // Stores the new multiplier and keeps the old one, so each change is handled once.
    const int before = std::exchange(multiplier, run.score.Multiplier());
    if (multiplier > before) {
        arches->SendGoldenRings(ball->object().position.z, 1);
        if (multiplier >= goldenMultiplier / 2 && !Settings::hasFewEffects) finish->FireRockets(multiplier);
        if (multiplier == goldenMultiplier) eveningEnd = Time::game + eveningSeconds;
    } else if (multiplier < before) {
        auto& colours = *stage->colours;
        // Must come before the gold is cleared, because the loss is as strong as the gold was: 0.5
        // gives 0.9, and from 0.6 up it is 1.
        colours.lostLight = std::min(1.0f, 0.4f + colours.comboGold);
        colours.comboGold = colours.evening = 0;
        eveningEnd = 0;
    }
}

/// Fades the gold of a combo in and out. The sky is only golden for a moment, because gold hides the colours that
/// change with the song. At the end of a song with a full combo, the sky stays golden.
void LevelWorld::ShowComboGold(const LevelRun& run) {
    float gold = GoldOf(multiplier), evening = Time::game < eveningEnd ? 1 : 0;
    if (run.state == LevelRun::State::Finished) {
        // A finish without a full combo still shows at least 0.7 gold, but only a quarter of the
        // evening.
        gold = run.score.isFullCombo ? 1 : std::max(gold, 0.7f);
        evening = run.score.isFullCombo ? 1 : 0.25f;
    }
    auto& colours = *stage->colours;
    Approach(colours.comboGold, gold, goldRate);
    Approach(colours.evening, evening, goldRate);
    // Fades evenly, unlike the two above: from 1 to 0 in 0.9 seconds.
    colours.lostLight = std::max(0.0f, colours.lostLight - Time::delta / lostLightSeconds);
}

void LevelWorld::Revive(const LevelRun& run) {
    // The missed block is the one before the target, since the run has already moved on. The road
    // reports whether there was a prize on it.
    if (road->ClearRevivedBlock(run)) CollectPrize(run, run.points[size_t(run.target - 1)].position);
}

void LevelWorld::PutBack(const LevelRun& run) {
    road->PutBack(run);
    // Otherwise the trail would still show the flight that has just been undone.
    ball->RemoveTrail();
}

void LevelWorld::CollectPrize(const LevelRun& run, vec3 block) {
    effects->Collect(RoadItems::PrizeOf(run.round.mode), block + vec3(0, 1.7f, 0));
}

void LevelWorld::PlayHitEffect(const NotePoint& point, vec3 place, const Landing& landing) {
    const bool isPerfect = landing.result == BlockHitResult::Perfect;
    // `place` is a copy, so moving it to the trap leaves the diamonds and prizes of ShowLanding
    // over the block.
    if (landing.trap >= 0) place.x = Road::TrapX(point, landing.trap);
    if (landing.result == BlockHitResult::TrapHit) Messages::Shake(1);
    // Traps are tested first and are rose whatever the grade. Heads and bodies of rails get no
    // burst here; ShowLanding gives the head a ring on the ball instead. PERFECTPLUS adds the
    // second ring.
    if (landing.result == BlockHitResult::TrapHit || point.block == BlockType::Trap)
        effects->PlayEffect(HitEffectType::SE_hit_normal_yellow, place, Colours::rose);
    else if (point.block != BlockType::LongHead && point.block != BlockType::LongBody &&
             landing.result != BlockHitResult::Dead)
        effects->PlayEffect(EffectOf(point.Rules().look, isPerfect), place,
                            isPerfect ? Colours::goldOnRoad : stage->colours->scheme[Role::Block],
                            landing.grade == ScoreGrade::PERFECTPLUS);
}

void LevelWorld::Show(const LevelRun& run, float clock, std::optional<float> fallSeconds) {
    ShowComboGold(run);
    const bool isHard = run.round.mode == SongData::Hard;
    effects->hasFewSparks = isHard;
    // The alarm is 1 at the moment of the miss and falls to 0 in 0.4 seconds: after 0.1 seconds it
    // is 0.75.
    stage->Show({.clock = clock,
                 .startZ = run.round.startZ,
                 .end = run.points.empty() ? 0 : run.points.back().landTime,
                 .alarm = fallSeconds ? std::max(0.0f, 1 - *fallSeconds / alarmSeconds) : 0,
                 .isHard = isHard});
    road->time = banner->time = stage->time;
    road->Show(run, clock);
    // Must come before the tune and the camera, which read the ball's position of this frame.
    ShowBall(run, clock, fallSeconds);
    banner->ballZ = run.Ball(clock).position.z;
    finish->archZ = ArchZ(run);
    arches->Show(run);
    if (tune) tune->Show(run, ball->object().position.z);
    // The camera's z comes from the clock, not from the ball, so it keeps moving at the speed of
    // the road during a fall.
    ShowCamera(run, run.round.startZ + Road::unitsPerSecond * clock);
}

void LevelWorld::ShowBall(const LevelRun& run, float clock, std::optional<float> fallSeconds) {
    if (!fallSeconds) {
        // True only in the first frame after a fall, so the ball is reset once and not in each
        // frame.
        if (std::exchange(hasMissed, false)) ball->Reset();
        isBallBelowRoad = false;
        const BallPose pose = run.Ball(clock);
        // Set before Show, so that the ball is drawn with the block of this frame and not of the
        // last.
        ball->blockBelow = road->TopBelow(pose.position);
        return ball->Show(run.hop, pose, clock);
    }
    const BallPose pose = run.hop.Fall(*fallSeconds, run.x);
    ball->blockBelow = {};
    ball->ShowFall(pose, *fallSeconds);
    hasMissed = true;
    // The fall is drawn in many frames, but the burst must start only once, when the ball first
    // reaches the height of the road.
    if (isBallBelowRoad || pose.position.y > roadHeight) return;
    isBallBelowRoad = true;
    effects->PlayEffect(HitEffectType::SE_death, pose.position, Colours::rose);
}

void LevelWorld::ShowCamera(const LevelRun& run, float z) {
    // In a spiral the camera keeps its x, or it would swing from side to side with the ball.
    if (run.hop.kind != BallHop::Kind::Spiral) Approach(cameraX, ball->object().position.x, sidewaysRate);
    cameraZ.Follow(z, Time::realDelta);
    nod.Step(Time::delta);
    Approach(rideDip, run.hop.isRiding ? rideDipDepth : 0, rideDipRate);
    // The nod and the dip of a ride both lower the camera, so they add up when an accent falls on
    // a ride.
    camera->object().position = {cameraX * view.sideways, view.above - nod.depth - rideDip,
                                 cameraZ.place - view.behind};
    // Multiplier 1 adds nothing, 2 adds 1.5 degrees and 10 adds 2.7, so the first steps are felt
    // most and the maximum of 3 is never quite reached.
    Approach(extraFieldOfView, maxExtraFieldOfView * (1 - 1 / float(run.score.Multiplier())), fieldOfViewRate);
    camera->fieldOfView = view.fieldOfView + extraFieldOfView;
}
