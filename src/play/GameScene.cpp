#include "play/GameScene.h"

#include "content/Collection.h"
#include "core/Counters.h"
#include "core/DebugSettings.h"
#include "core/GameState.h"
#include "core/Messages.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "data/WeaponTable.h"
#include "engine/base/Guard.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "level/EndlessSpeed.h"
#include "play/BallBuffs.h"
#include "play/LevelLog.h"
#include "play/LevelSounds.h"
#include "play/PlayerHand.h"
#include "world/LevelWorld.h"

REGISTER(GameScene)

namespace {

constexpr float fadeSeconds = 2;
constexpr float secondsAfterLastNote = 0.8f;
constexpr float roundPauseSeconds = 1;
constexpr int endlessLives = 3;

Global<Ref<GameScene>> instance;
Value<int> lastScheme{-1}; ///< colour scheme at the end of the last run; the next run starts with another scheme

STORED(bool, hadFreeFall, "FreeFall", false); ///< the first fall after the tutorial was forgiven

/// True for the first fall after the tutorial.
bool IsFirstFall() { return Counters::resultsShown == 1 && Counters::revivesOffered == 0 && !hadFreeFall; }

/// Returns the id of a ball to hide on the road, or 0. Every third run hides a ball that the player hasn't found yet,
/// unless the last one is still waiting to be shown.
int HiddenBall() {
    if (foundBall != 0 || (Counters::levelsStarted - 2) % 3 != 0) return 0;
    auto* ball = WeaponTable::Instance().NextHidden();
    return ball ? ball->Id : 0;
}

/// Returns the balls to put on the road. Developers can ask for all balls except the one in use, in random order.
/// Otherwise there are none.
std::vector<int> BallsOnRoad() {
    std::vector<int> balls;
    if (!DebugSettings::hasBallsOnRoad) return balls;
    for (const auto& ball : WeaponTable::Instance().Rows())
        if (ball.Id != PlayerAccount::ballInUse) balls.insert(balls.begin() + Random::Index(balls.size() + 1), ball.Id);
    return balls;
}

/// Returns the number of the trap where the arrows for beginners end, or 0 for no arrows.
int FirstUnguidedTrap(const SongData& song) {
    if (PlayerAccount::alwaysShowsArrows) return std::numeric_limits<int>::max();
    return song.SongId == guidedSongId && PlayerAccount::trapGuide != 2 ? 6 : 0;
}

} // namespace

Ref<GameScene> GameScene::Instance() { return *instance; }

bool GameScene::Build(LevelInitData level) {
    auto object = SceneObject::New("game");
    auto& game = object->Add<GameScene>();
    game.level = std::move(level);
    bool isReady = false;
    Guard(game, "building the level", [&] {
        game.Initialize();
        isReady = true;
    });
    if (!isReady) object->Destroy();
    return isReady;
}

void GameScene::OnCreate() {
    *instance = this;
    Listen();
}

void GameScene::Listen() {
    DebugSettings::steersItself.Follow(*this, [this](bool on) { run.steersItself = on; });
    Messages::LevelStart.Add(*this, [this] { OnPlayGame(); });
    Messages::LevelRevive.Add(*this, [this] { OnReviveGame(); });
    Messages::LevelRePlay.Add(*this, [this](Replay how) { OnReplayGame(how); });
    const auto end = [this](bool offersRevive) {
        if (!performance->IsUnderWay()) return;
        run.Die();
        performance->SetState(State::Falling, Fall(offersRevive));
    };
    Messages::LevelGameMiss.Add(*this, [=, this] { end(!level.isSideRoad); });
    Messages::LevelGameOverDirectly.Add(*this, [=] { end(false); });
    Performance::StateChanged.Add(*this, [this](State now, State) {
        if (now == State::Resuming) WaitOnBlock();
    });
}

void GameScene::Initialize() {
    performance = &object().GetOrAdd<Performance>();
    performance->state = State::Loading;
    performance->Use(level.clip);
    Counters::AddStartedLevel();
    if (gameState == GameState::Home) gameState = GameState::Road;
    world = &object().GetOrAdd<LevelWorld>();
    world->Build(level.world);
    world->stage->SetSong(*level.song, level.clip, level.notes);
    object().GetOrAdd<LevelSounds>();
    object().GetOrAdd<LevelLog>();
    PlayerAccount::ballInUse.Follow(*this, [this](int ball) {
        if (!performance->HasStarted()) ChangeBall(ball);
    });
    Messages::UpdateShop.Add(*this, [this] { ShowLooks(); });
    ShowLooks();
    Reset();
    Run(WaitUntilDrawn());
}

void GameScene::ChangeBall(int id) {
    auto& balls = WeaponTable::Instance();
    auto* row = balls.Find(id) ? balls.Find(id) : balls.Find(WeaponData::Default);
    if (!row) return;
    world->ball->ShowAs(row->Model());
    const bool isHeard = level.song->SelfPlayAudio == 1;
    object().Get<LevelSounds>()->UseBall(isHeard ? row->LandingSounds() : std::vector<std::string>());
}

/// Shows the player's blocks and ornaments. They may have changed in the shop.
void GameScene::ShowLooks() {
    const auto& blocks = Collection::BlocksInUse();
    world->ChangeLook(blocks.Info, Collection::OrnamentModels());
    object().Get<LevelSounds>()->UseBlocks(blocks.HitSounds);
}

/// Lets the road be drawn before a window covers it.
Routine GameScene::WaitUntilDrawn() {
    co_await Seconds(0.15f);
    if (performance->state == State::Loading) performance->SetState(State::Waiting);
}

/// Records the run and pays for it, unless that has already been done.
void GameScene::SettleOnce() {
    if (std::exchange(isSettled, true)) return;
    RecordOf(*level.song).furthestNote(run.round.mode) = run.furthestNote;
    const bool isFinished = performance->state == State::Finishing;
    const float played = PlayedFraction();
    if (!level.isSideRoad) result = SettleRun(level, run.score, played, isFinished, float(level.clip->seconds));
    RunEnded(played);
}

/// Settles the run when the player leaves it, whether to restart, to play another song, to go home or to quit.
void GameScene::LeaveRun() {
    if (!performance || !performance->HasStarted()) return;
    lastScheme = world->stage->colours->current;
    SettleOnce();
}

void GameScene::Reset() {
    isSettled = false;
    performance->Rewind();
    secondsSinceMiss = -1;
    lastMissed = -1;

    world->stage->colours->SwitchTo(lastScheme < 0 ? Random::Index(3) : (lastScheme + 1 + Random::Index(2)) % 3);
    ChangeBall(PlayerAccount::ballInUse); // the player may have picked up another ball in the last run
    LayRoad();
}

void GameScene::ChooseMode(SongData::Mode mode) {
    if (performance->HasStarted() && performance->state != State::Over) return;
    level.mode = mode;
    if (!performance->HasStarted()) LayRoad();
}

void GameScene::LayRoad() {
    if (level.mode == SongData::Hard && level.hardNotes.empty()) level.mode = SongData::Normal;
    const auto& notes = level.mode == SongData::Hard ? level.hardNotes : level.notes;
    run.tiltedBlocksNeedSteering = level.song->DoMove != 0;
    run.furthestNote = RecordOf(*level.song).furthestNote(level.mode);
    const int hiddenBall = level.isSideRoad ? 0 : HiddenBall();
    run.Start(notes,
              {.mode = level.mode,
               .balls = BallsOnRoad(),
               .hiddenBall = hiddenBall,
               .firstUnguidedTrap = FirstUnguidedTrap(*level.song)},
              level.song->HP);
    world->Begin(notes);
    ShowWorld();
}

void GameScene::OnPlayGame() {
    if (performance->HasStarted()) return;
    run.score.livesAfterRevive = run.round.mode == SongData::Endless ? endlessLives : run.score.maxLives;
    BallBuffs::Apply(run.score, run.widths);
    if (auto* tuning = WorldTable::Instance().Find(level.world)) run.widths.perfect *= tuning->PerfectArea();
    performance->Play();
    level.isRetry = false; // this start has been logged, and the next one may not be a retry
    shownScore = {.total = -1, .lives = -1};
    ShowScore();
}

void GameScene::OnReviveGame() {
    if (performance->state != State::Fallen) return;
    Revive();
    performance->Resume();
}

void GameScene::Revive() {
    run.Revive(run.score.livesAfterRevive);
    world->Revive(run);
    if (const int found = run.points[size_t(run.target - 1)].ball; found > 0) ChangeBall(found);
}

/// Puts the ball back on its last block after an interruption, so that the player gets the whole next hop.
void GameScene::WaitOnBlock() {
    secondsSinceMiss = -1;
    performance->clock.seconds = run.TryAgain();
    world->PutBack(run);
    ShowScore();
}

void GameScene::OnReplayGame(Replay how) {
    LeaveRun();
    if (how == Replay::OnHardRoad) level.mode = SongData::Hard;
    Reset();
    performance->SetState(State::Waiting);
}

Routine GameScene::Fall(bool offersRevive) {
    misses += offersRevive;
    secondsSinceMiss = 0;
    ShowScore();
    co_await Seconds(0.2f);
    LevelSounds::VibrateForFall();
    Time::scale = 0.5f;
    co_await Seconds(0.5f);
    Time::scale = 1;
    if (!offersRevive)
        EndRun();
    else if (Tutorial::IsUnfinished() || IsFirstFall())
        PutBack();
    else
        performance->SetState(State::Fallen);
}

/// Puts a beginner's ball back on the road: a fall during the tutorial, or the first one after it, never ends the run.
/// The ball tries the block again. If it misses the same block twice, it is put on that block.
void GameScene::PutBack() {
    if (!Tutorial::IsUnfinished()) hadFreeFall = true;
    if (std::exchange(lastMissed, run.target) == run.target) Revive();
    performance->Resume();
}

Routine GameScene::EndAfterLastNote() {
    co_await Seconds(secondsAfterLastNote);
    EndRun();
}

void GameScene::EndRun() {
    if (performance->state == State::Over) return;
    SettleOnce();
    if (!level.isSideRoad) OnResultShown(result);
    performance->End(fadeSeconds);
}

void GameScene::OnFrame() {
    if (performance->IsPlaying()) {
        SteerByHand(run);
        while (auto landing = run.NextLanding(performance->now())) OnLanding(*landing);
        FollowRun();
    } else {
        run.steering.Release();
    }
    if (secondsSinceMiss >= 0) secondsSinceMiss += Time::delta;
    ShowWorld();
}

void GameScene::OnLanding(const Landing& landing) {
    const NotePoint& point = run.points[size_t(landing.pointIndex)];
    world->ShowLanding(run, landing, performance->now());
    ShowScore();
    Landed(*this, landing);
    if (landing.result == BlockHitResult::Dead) return Messages::LevelGameMiss();
    if (landing.result == BlockHitResult::TrapHit) world->ball->Unstack();
    if (point.ball <= 0) return;
    if (DebugSettings::stacksBalls) world->ball->Stack();
    ChangeBall(point.ball);
}

void GameScene::FollowRun() {
    const float clock = performance->now();
    if (run.round.mode == SongData::Endless) {
        const float speed = EndlessSpeed::At(run.round.number, run.RoundProgress(clock));
        if (speed != float(performance->clock.speed)) {
            performance->clock.speed = speed;
            Messages::EndLessSpeedBannerMove(speed);
        }
    }
    if (run.state == LevelRun::State::RoundOver) StartNextRound();
    if (run.state == LevelRun::State::Finished) performance->SetState(State::Finishing, EndAfterLastNote());
}

/// Starts the next round while the last notes fade out.
void GameScene::StartNextRound() {
    const float speed = EndlessSpeed::At(run.round.number + 1, 0);
    performance->PlayAgain(run.NextRound(level.notes, roundPauseSeconds, speed), speed, roundPauseSeconds);
    world->NextRound();
    Messages::LevelRoundTransition(run.round.number + 1);
}

/// Updates the score and the lives on the display if they have changed.
void GameScene::ShowScore() {
    const RunScore before = std::exchange(shownScore, run.score);
    if (shownScore.total != before.total) Messages::LevelUpdateText(shownScore.total);
    if (shownScore.lives != before.lives || shownScore.maxLives != before.maxLives)
        Messages::LevelReduceHp(shownScore.lives, shownScore.maxLives);
}

void GameScene::ShowWorld() {
    world->Show(run, performance->now(), secondsSinceMiss >= 0 ? std::optional(secondsSinceMiss) : std::nullopt);
}
