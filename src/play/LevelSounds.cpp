#include "play/LevelSounds.h"

#include "core/Settings.h"
#include "core/SoundNames.h"
#include "data/GameConstants.h"
#include "engine/device/Device.h"
#include "engine/object/Register.h"
#include "engine/sound/Mixer.h"
#include "engine/time/Delay.h"
#include "music/Sounds.h"
#include "play/GameScene.h"

REGISTER(LevelSounds)

static constexpr float ballVolume = 0.3f; // keeps landings quieter than the music
static constexpr float blockVolume = 0.15f;

/// Plays the sound of the ball. On the exact middle of a block, adds the same sound an octave higher, which makes it
/// brighter but no louder.
static void PlayBall(const std::string& sound, float noteTime, float volume, bool isExact) {
    Sounds::PlayLanding(sound, noteTime, isExact ? 0.85f * volume : volume);
    if (isExact) Sounds::PlayLanding(sound, noteTime, 0.5f * volume, 12);
}

static void Vibrate(int64_t milliseconds) {
    if (Settings::vibrates) Device::Vibrate(int(milliseconds));
}

void LevelSounds::OnCreate() {
    Sounds::Load({SoundNames::star, SoundNames::diamond, SoundNames::miss, SoundNames::revive});
    GameScene::Landed.Add(*this, [this](const GameScene& game, const Landing& landing) {
        OnLanding(game.run.points[size_t(landing.pointIndex)], landing);
    });
    Performance::StateChanged.Add(*this, [this](Performance::State now, Performance::State before) {
        using enum Performance::State;
        hasPlayedAhead = false;
        if (now != Resuming || (before != Fallen && before != Falling)) return;
        Sounds::Play(SoundNames::revive);
        if (before == Falling) return; // the ball tries again, and there may be no block behind it
        const LevelRun& run = GameScene::Instance()->run;
        const NotePoint& block = run.points[size_t(run.target - 1)];
        if (block.item == NoteType::Star) Sounds::PlayLanding(SoundNames::star, block.beginTime);
    });
}

void LevelSounds::UseBall(std::vector<std::string> sounds) {
    hitSounds = std::move(sounds);
    for (const auto& sound : hitSounds) Sounds::Load({sound});
}

void LevelSounds::UseBlocks(std::string sound) {
    blockSound = std::move(sound);
    Sounds::Load({blockSound});
}

/// Plays the sounds of the next landing as soon as they are due, as if the finger stayed where it is now. If the ball
/// would miss its block, waits for the real landing, because the player may still save it.
void LevelSounds::OnLateFrame() {
    const auto song = Performance::Instance();
    const LevelRun& run = GameScene::Instance()->run;
    const double delay = song->SecondsUntilSound(run.hop.LandTime());
    if (hasPlayedAhead || !song->IsPlaying() || !Mixer::IsDue(delay)) return;
    ahead = run;
    ahead.Steer({}, 1, 1, float(delay));
    const auto landing = ahead.NextLanding(run.hop.LandTime());
    if (!landing || landing->grade == ScoreGrade::None) return;
    Play(run.points[size_t(landing->pointIndex)], *landing);
    hasPlayedAhead = true;
}

void LevelSounds::OnLanding(const NotePoint& point, const Landing& landing) {
    const bool wasHeard = std::exchange(hasPlayedAhead, false) && landing.grade != ScoreGrade::None;
    if (!wasHeard) Play(point, landing);
    if (point.block != BlockType::LongBody && landing.result != BlockHitResult::Dead)
        Vibrate(GameConstants::weakVibrationMs);
}

/// Plays the sounds of a landing. Rails sound at both ends, spirals only at the start.
void LevelSounds::Play(const NotePoint& point, const Landing& landing) {
    const float time = point.beginTime;
    if (landing.grade == ScoreGrade::None)
        Sounds::Play(SoundNames::miss);
    else if (point.block != BlockType::LongBody && landing.spiral < 1 && hitSounds.size() == 2) {
        const bool soundsPerfect = landing.result == BlockHitResult::Perfect || point.alwaysSoundsPerfect;
        PlayBall(hitSounds[soundsPerfect], time, ballVolume * point.volume, landing.grade == ScoreGrade::PERFECTPLUS);
        Sounds::PlayLanding(blockSound, time, blockVolume * point.volume);
    }
    if (landing.hasStar) Sounds::PlayLanding(SoundNames::star, time);
    if (landing.diamonds) Sounds::PlayLanding(SoundNames::diamond, time);
}

void LevelSounds::VibrateForFall() {
    constexpr int pulses = 6;
    constexpr float intervalSeconds = 0.0025f;
    Delay::In(0, [] { Vibrate(GameConstants::strongVibrationMs); }, {.times = pulses, .every = intervalSeconds});
}
