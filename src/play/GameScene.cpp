#include "play/GameScene.h"

#include "core/AndroidVibrator.h"
#include "core/Daily.h"
#include "core/DebugSettings.h"
#include "core/GameContext.h"
#include "core/GameNames.h"
#include "core/Messages.h"
#include "core/Progress.h"
#include "core/TimeEventManager.h"
#include "core/Windows.h"
#include "data/GameConstants.h"
#include "data/PlayerAccount.h"
#include "data/ShopTable.h"
#include "data/WeaponTable.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/time/Time.h"
#include "level/LevelSettings.h"
#include "play/ScoreManager.h"
#include "music/AudioManager.h"
#include "services/AnalyticHelper.h"
#include "world/LevelWorld.h"

REGISTER(GameScene)

namespace {

constexpr float countDown = 3;
constexpr float musicFades = 2;
constexpr int endlessLives = 3;
constexpr float underMusic = 0.3f; // as loud as a landing may be

Global<Ref<GameScene>> instance;

const EventCenter::Group inGame{EventNames::InGame};

void VibrateForDeath() {
    constexpr int pulses = 6;
    constexpr float interval = 0.0025f;
    DelayInvoker::In(0, [] { AndroidVibrator::Vibrate(int(GameConstants::Vibrate_Time_Fierce)); }, pulses, interval);
}

/// Tells the event log that a run begins, and how the player came to its song.
void TrackStart(const SongData& song) {
    const bool isRetry = GameContext::isRetry;
    GameContext::isRetry = false;
    const char* type = isRetry                                     ? "retry"
                       : song.SongId < 0                           ? "own"
                       : GameContext::isDailyFreeSong(song.SongId) ? "free"
                                                                   : "normal";
    const std::pair<bool, std::string_view> events[] = {
        {true, "btn_gameready_taptoplay"},
        {true, "track_start_play"},
        {song.IsHard() == GameScene::Hard, "btn_taptoplay_hard"},
        {song.IsHard() == GameScene::Endless, "track_start_play_endless"},
        {song.SongId < 0, "Custom_song_play"}};
    for (auto [happens, event] : events)
        if (happens)
            AnalyticHelper::SendSongEvent(event, song.SongId,
                                          {{"difficulty", *song.IsHard()}, {"scene", song.Scene}, {"type", type}});
    AnalyticHelper::SendEvent("game_play");
}

void TrackMiss(int song, double seconds) {
    if (song >= 1001 && song <= 1010) AnalyticHelper::SendEvent(fmt::format("miss_{}", song), {{"seconds", seconds}});
    AnalyticHelper::SendEvent("btn_main_weapon", {{"first_day", !GameContext::IsNewUser}});
}

/// Every third run hides a ball that the player has not seen yet.
int HiddenBall() {
    if (!GameContext::DiscoverBall || (GameContext::GamePlayNum - 2) % 3 != 0) return 0;
    auto* ball = WeaponTable::Instance().GetNextQuestionMarkItem();
    return ball ? ball->Id : 0;
}

/// Up to how many blocks with traps arrows show the way.
int GuidedTraps() {
    if (PlayerAccount::Cheat_Guide == 1) return std::numeric_limits<int>::max();
    return PlayerAccount::SideTrapGuide == 1 ? 6 : 0;
}

} // namespace

Ref<GameScene> GameScene::Instance() { return *instance; }

void GameScene::OnCreate() {
    *instance = this;
    Listen();
}

void GameScene::OnDestroy() { Time::scale = 1; }

void GameScene::Listen() {
    using namespace GameEventNames;
    Messages::Listen(*this, LevelStart, [this] { OnPlayGame(); });
    Messages::Listen(*this, LevelPause, [this] {
        PauseGame();
        if (state == State::Paused) resumesAlone = !Windows::Open("PauseWnd");
    });
    Messages::Listen(*this, LevelResume, [this] { Resume(); });
    Messages::Listen(*this, LevelRevive, [this] { OnReviveGame(); });
    Messages::Listen(*this, LevelRePlay, [this](int mode) { OnReplayGame(mode); });
    const auto end = [this](bool offersRevive) {
        if (state != State::Playing && state != State::Paused) return;
        run.Die();
        Become(State::Dead, EndGame(offersRevive));
    };
    Messages::Listen(*this, LevelGameMiss, [=] { end(true); });
    Messages::Listen(*this, LevelGameOverDirectly, [=] { end(false); });
    EventCenter::Subscribe(*this, inGame, EventNames::GameOver,
                           [this](float delay) { Become(State::Ended, FinishLevel(delay)); });
}

/// Only one thing can be on its way at a time, and it takes its slow motion with it.
void GameScene::Become(State next, Routine to) {
    way->Stop();
    Time::scale = 1;
    state = next;
    way = Run(std::move(to));
}

void GameScene::Initialize(LevelInitData data) {
    level = std::move(data);
    music.clip = lastRound.clip = level.clip;
    AudioManager::Instance().Lend(this, music);
    ++GameContext::GamePlayNum;
    AndroidVibrator::enabled = true;
    if (GameContext::Gamestate == GameState::INHOME) GameContext::Gamestate = GameState::INGAME;
    world = &object().GetOrAdd<LevelWorld>();
    auto* blocks = BlockTable::Instance().GetItem(PlayerAccount::SelectedBlockId);
    auto* ornament = ShopSkinTable::Instance().GetItem(PlayerAccount::GetSelectedSkinId()[0]);
    world->Build({.world = level.song->Scene,
                  .blocks = blocks ? blocks->Info : "",
                  .ornament = ornament ? ornament->prefabName : "",
                  .BPM = level.song->BPM,
                  .FirstBPM = level.song->FirstBPM,
                  .song = level.clip});
    ChangeBall(PlayerAccount::SelectedWeaponId);
    using namespace GameConfigConstants;
    GameFlowManager::LoadSounds({Sound_StarActive, Sound_Diamond, Sound_Miss, Sound_Revive});
    ResetPlay();
    Become(State::Waiting, Prepare());
}

void GameScene::ChangeBall(int weapon) {
    auto& balls = WeaponTable::Instance();
    auto* row = balls.GetItem(weapon) ? balls.GetItem(weapon) : balls.GetItem(WeaponData::Default);
    if (!row) return;
    world->ball->ChangeSkin(row->Model());
    hitSounds = level.song->SelfPlayAudio == 1 ? row->GetHitSounds() : std::vector<std::string>();
    for (const auto& sound : hitSounds) GameFlowManager::LoadSounds({sound});
}

Routine GameScene::Prepare() {
    AnalyticHelper::SendEvent("boot_OpenWnd");
    co_await Seconds(0.15f);
    touchStarts = !Windows::Open("PrepareWnd");
}

void GameScene::ResetPlay() {
    way->Stop();
    Time::scale = 1;
    state = State::Waiting;
    isSuccess = false;
    mPassedTime.running = false;
    mPassedTime.seconds = 0;
    mPassedTime.speed = 1;
    GameContext::ResetEndlessRound();
    if (GameContext::ResetCardFragment) curTotalCount = 0;
    music.Stop();
    lastRound.Stop();
    missedFor = -1;
    Windows::Close("InGameWnd");

    const int before = GameContext::curSceneColor;
    GameContext::curSceneColor = before < 0 ? 0 : (before + 1 + Random::Index(2)) % 3;
    world->colours->SetOriginalColor(GameContext::curSceneColor);
    ChooseDifficulty();
}

void GameScene::ChooseMode(Mode mode) {
    level.song->IsHard() = mode;
    ChooseDifficulty();
}

void GameScene::ChooseDifficulty() {
    if (state != State::Waiting) return;
    if (level.song->IsHard() == Hard && level.hardNoteDataList.empty()) level.song->IsHard() = Normal;
    const int mode = level.song->IsHard();
    GameContext::endlessmode_open = mode == Endless ? 1 : -1;
    const auto& notes = mode == Hard ? level.hardNoteDataList : level.noteDataList;
    run.DoMove = level.song->DoMove != 0;
    run.isCheatInGame = DebugSettings::isCheatInGame;
    run.HighPoint = level.song->HighPoint();
    run.Start(notes, {.IsHard = mode, .discoverId = HiddenBall(), .guidedTraps = GuidedTraps()}, level.song->HP);
    colourChanges = Road::ColourChanges(notes);
    nextColour = 0;
    world->Begin();
    Show();
}

void GameScene::OnPlayGame() {
    if (state != State::Waiting) return;
    GameContext::gameStart = true;
    TrackStart(*level.song);
    ChangeBall(PlayerAccount::SelectedWeaponId);
    ScoreManager::ReplaceWeaponBuff(run.score, run.round.IsHard == Endless ? endlessLives : run.score.totalLifeNum);
    auto* tuning = SceneTable::Instance().GetItem(level.song->Scene);
    run.widths = {GameConstants::perfectAreaSizeRate * (tuning ? tuning->PerfectArea() : 1),
                  GameConstants::CrosshairScale};
    run.score.AddScoreGetRate = GameConstants::AddScoreGetRate;
    run.isCheatInGame = DebugSettings::isCheatInGame;

    Windows::Open("InGameWnd");
    told = {.Score = -1, .lifeNum = -1};
    ScoreManager::Tell(run.score, told);
    Messages::Send(GameEventNames::LevelCardCountText, curTotalCount);
    // who hears the music early hears its beginning before the road moves
    mPassedTime.seconds = std::min(0.0, GameContext::MusicDelayTime / 1000.0);
    state = State::Paused;
    CloseCountDown();
    Messages::Send(GameEventNames::LevelActiveFeverIcon, true);
}

void GameScene::PauseGame() {
    if (state != State::Playing && state != State::Paused) return;
    way->Stop();
    state = State::Paused;
    mPassedTime.running = false;
    lastRound.Stop();
}

void GameScene::Resume() {
    if (state == State::Paused) Become(State::Paused, CountDown());
}

Routine GameScene::CountDown() {
    co_await Seconds(countDown);
    CloseCountDown();
}

void GameScene::CloseCountDown() {
    if (state != State::Paused) return;
    way->Stop();
    state = State::Playing;
    resumesAlone = false;
    run.steering.Release();
    fade->Kill();
    music.volume = GameContext::MusicVolume;
    mPassedTime.running = true;
    music.Follow(mPassedTime, GameContext::MusicDelayTime / 1000.0);
    Messages::Send(GameEventNames::LevelActivePauseBtn, true);
}

void GameScene::OnPause(bool away) {
    if (away && (state == State::Playing || state == State::Paused)) Messages::Send(GameEventNames::LevelPause);
    if (!away && resumesAlone) Resume();
}

/// Who leaves during the first song begins it again the next time.
void GameScene::OnFocus(bool here) {
    if (GameContext::FirstTutorial != (here ? 1 : 2)) return;
    GameContext::FirstTutorial = here ? 2 : 1;
    GameContext::NeedTutorial = here ? 2 : 1;
}

void GameScene::OnReviveGame() {
    if (state != State::Dead) return;
    way->Stop();
    Time::scale = 1;
    missedFor = -1;
    mPassedTime.seconds = run.Revive(GameConstants::reviveLifeNum);
    if (world->Revive(run)) GameFlowManager::PlayHitSound(GameConfigConstants::Sound_StarActive);
    state = State::Paused;
    Windows::Open("InGameWnd");
    Messages::Send(GameEventNames::LevelResume);
    Messages::Send(GameEventNames::PauseEvent_UpTouch);
    ScoreManager::Tell(run.score, told);
}

void GameScene::OnReplayGame(int mode) {
    if (mode != Normal && mode != Hard) return;
    if (mode == Hard) level.song->IsHard() = Hard;
    ResetPlay();
    touchStarts = !Windows::Open("PrepareWnd");
}

Routine GameScene::EndGame(bool offersRevive) {
    misses += offersRevive;
    mPassedTime.running = false;
    lastRound.Stop();
    missedFor = 0;
    level.song->HighPoint() = run.HighPoint;
    Messages::Send(GameEventNames::LevelActivePauseBtn, false);
    ScoreManager::Tell(run.score, told);
    TrackMiss(level.song->SongId, mPassedTime.seconds);
    co_await Seconds(0.2f);
    VibrateForDeath();
    Time::scale = 0.5f;
    co_await Seconds(0.5f);
    Time::scale = 1;
    if (!offersRevive)
        ShowGameOver();
    else if (!Windows::Open("ReviveWnd"))
        OnReplayGame(Normal);
}

Routine GameScene::FinishLevel(float delay) {
    level.song->HighPoint() = run.HighPoint;
    Messages::Send(GameEventNames::LevelActivePauseBtn, false);
    co_await Seconds(delay);
    isSuccess = true;
    Messages::Send(GameEventNames::LevelActiveFeverIcon, false);
    fade = Tween::To(*this, music.volume, 0, musicFades);
    ShowGameOver();
    co_await fade;
    mPassedTime.running = false;
}

void GameScene::ShowGameOver() {
    state = State::Ended;
    Windows::Close("InGameWnd");
    if (!Windows::Open("SettlementWndNew"))
        After(musicFades, [this] {
            if (state == State::Ended) OnReplayGame(Normal);
        });
}

void GameScene::OnFrame() {
    if (state == State::Waiting && touchStarts)
        for (const Finger& finger : Input::Fingers())
            if (finger.phase == Finger::Began && !finger.overUi) Messages::Send(GameEventNames::LevelStart);
    if (IsPlaying()) {
        run.Steer(Input::Fingers(), float(Screen::Size().x), LevelSettings::PlayerSpeed, Time::realDelta);
        while (auto landing = run.Land(float(mPassedTime.seconds))) Land(*landing);
        UpdateLevelTimelines();
    }
    if (missedFor >= 0) missedFor += Time::delta;
    Show();
}

void GameScene::Land(const Landing& landing) {
    const NotePoint& point = run.points[size_t(landing.point)];
    world->Land(run, landing, float(mPassedTime.seconds));
    PlaySounds(point, landing);
    OnLanding(landing);
    ScoreManager::Tell(run.score, told);
    ScoreManager::TellLanding(landing, run.score.PerfectCombo);
    if (landing.result == BlockHitResult::Dead) return Messages::Send(GameEventNames::LevelGameMiss, false);

    Messages::Send(GameEventNames::LevelCardCountText, ++curTotalCount);
    EventCenter::Publish(inGame, EventNames::JumpTime, run.hop.flightTime);
    if (point.IsAccent) EventCenter::Publish(EventNames::Accent, float(point.line));
    if (point.Event == 1) EventCenter::Publish(inGame, EventNames::ChangeWeather, 3);
    if (point.Type != BlockType::LongBody) AndroidVibrator::Vibrate(int(GameConstants::Vibrate_Time_Weak));
    if (point.Skin > 1) ChangeBall(point.Skin);
}

/// Perfect landings ring, good ones knock. A rail is heard at its ends, a spiral where it begins.
void GameScene::PlaySounds(const NotePoint& point, const Landing& landing) {
    using namespace GameConfigConstants;
    const bool isBeat = point.Type != BlockType::LongBody && landing.spiral < 1;
    if (landing.grade == ScoreGrade::None)
        GameFlowManager::PlaySound(Sound_Miss);
    else if (isBeat && hitSounds.size() == 2)
        GameFlowManager::PlayHitSound(hitSounds[landing.result == BlockHitResult::Perfect], underMusic);
    if (landing.star) GameFlowManager::PlayHitSound(Sound_StarActive);
    if (landing.diamonds) GameFlowManager::PlayHitSound(Sound_Diamond);
}

void GameScene::UpdateLevelTimelines() {
    const auto clock = float(mPassedTime.seconds);
    for (; nextColour < colourChanges.size() && colourChanges[nextColour].time < clock; ++nextColour) {
        const auto& change = colourChanges[nextColour];
        if (change.isFinale)
            world->colours->StartFinale();
        else
            GameContext::curSceneColor = world->colours->SetColor();
        EventCenter::Publish(inGame, EventNames::ChangeAnima, change.Speed);
    }
    if (run.round.IsHard == Endless) {
        const float speed = GameContext::GetEndlessSpeed(run.RoundProgress(clock));
        if (speed != float(mPassedTime.speed)) {
            mPassedTime.speed = speed;
            Messages::Send(GameEventNames::EndLessSpeedBannerMove);
        }
    }
    if (run.state == LevelRun::State::RoundOver) InitEndLessRound();
    if (run.state == LevelRun::State::Finished) EventCenter::Publish(inGame, EventNames::GameOver, 0.8f);
}

/// The last notes fade away while the ball flies on to the next round.
void GameScene::InitEndLessRound() {
    lastRound.volume = music.volume;
    lastRound.speed = float(mPassedTime.speed);
    lastRound.Play(music.time);
    Tween::To(*this, lastRound.volume, 0, GameContext::roundIntervalTime);

    ++GameContext::roundNumber;
    const float speed = GameContext::GetEndlessSpeed(0);
    mPassedTime.speed = speed;
    mPassedTime.seconds = run.NextRound(level.noteDataList, GameContext::roundIntervalTime, speed);
    music.Follow(mPassedTime, GameContext::MusicDelayTime / 1000.0);
    nextColour = 0;
    GameContext::curSceneColor = world->colours->SetColor();
    world->NextRound();
    Messages::Send(GameEventNames::LevelRoundTransition, int(GameContext::roundNumber));
}

void GameScene::Show() {
    world->Show(run, float(mPassedTime.seconds), missedFor >= 0 ? std::optional(missedFor) : std::nullopt);
}
