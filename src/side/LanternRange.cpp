/*
 * Runs the lantern scene: loads a song, plays a demo of it while the player is choosing, and then
 * drives the scored run. `ChooseSong` starts `LoadSong`, which fills `notes` for both `PlayDemo`
 * and `Play`. During a run, `OnFrame` moves the beam, takes outcomes from `run` until none is due,
 * and passes them on to sound, vibration, the world and `Judged`. `performance->state` decides
 * what a frame does.
 */
#include "side/LanternRange.h"

#include "content/Collection.h"
#include "content/Localize.h"
#include "content/Rewards.h"
#include "content/Songs.h"
#include "core/DebugSettings.h"
#include "core/Messages.h"
#include "core/Settings.h"
#include "core/SoundNames.h"
#include "data/PlayerAccount.h"
#include "data/WeaponTable.h"
#include "engine/device/Device.h"
#include "engine/object/Register.h"
#include "engine/sound/Mixer.h"
#include "engine/time/Time.h"
#include "music/DIYSongImporter.h"
#include "music/HomeMusic.h"
#include "music/Sounds.h"
#include "play/BallBuffs.h"
#include "play/PlayerHand.h"
#include "settings/UpdateWnds.h"
#include "side/LanternWnd.h"
#include "side/LanternWorld.h"
#include "side/SideRoads.h"
#include "ui/HintBoxWnd.h"

REGISTER(LanternRange)

namespace {

constexpr float leadInSeconds = 2, fadeSeconds = 1.2f;
constexpr int startingLives = 3;

STORED(int, chosenBeam, "CurrentGun", 0); ///< index in `beams`
STORED(bool, isLeftHanded, "LanternLeftHanded", false);

Global<Ref<LanternRange>> instance;

} // namespace

Ref<LanternRange> LanternRange::Instance() { return *instance; }

// The remainder keeps a stored index inside the array: with three beams, a stored 4 gives index 1.
const Beam& LanternRange::beam() const { return beams[size_t(chosenBeam) % beams.size()]; }

void LanternRange::OnCreate() {
    *instance = this;
    SceneBase::OnCreate();
    Sounds::Load({SoundNames::lantern, SoundNames::lanternPerfect, SoundNames::star, SoundNames::diamond,
                  SoundNames::miss, SoundNames::revive});
    Messages::LevelRePlay.Add(*this, [this](Replay) {
        if (performance->state == Performance::State::Paused) Play();
    });
    Messages::LevelGameOverDirectly.Add(*this, [this] {
        if (performance->state == Performance::State::Paused) Finish();
    });
}

Routine LanternRange::StartInit() {
    HomeMusic::Stop();
    performance = &object().Add<Performance>();
    world = &SceneObject::New("range", &object())->Add<LanternWorld>();
    world->Build();
    // These callbacks use the world's figure and companion, so the world has to exist before they
    // are registered.
    isLeftHanded.Follow(*this, [this](bool isLeft) { world->figure->isLeftHanded = isLeft; });
    PlayerAccount::ballInUse.Follow(*this, [this](int id) {
        auto* ball = WeaponTable::Instance().Find(id);
        const std::string model = ball ? ball->Model() : "pearl";
        world->figure->Wear(model, Collection::OrnamentModels());
        world->companion->ChooseFor(model);
        landingSounds = ball ? ball->LandingSounds() : std::vector<std::string>();
        for (const auto& sound : landingSounds) Sounds::Load({sound});
    });

    for (auto* one : SongTable::Instance().Listed())
        if (Songs::IsOpen(*one)) songs.push_back(one);
    for (auto* one : DIYSongImporter::Songs())
        if (DIYSongImporter::FindSound(*one)) songs.push_back(one);
    const int last = Songs::lastPlayed == 0 ? Songs::LastGameSong() : *Songs::lastPlayed;
    const auto found = std::ranges::find(songs, last, &SongData::SongId);
    song = found != songs.end() ? *found : songs.empty() ? nullptr : songs.front();
    ChooseSong(0);
    LanternWnd::Open();
    // Without songs `reading` is never set, and waiting for `isReady` alone would never end. A
    // download doesn't hold this up either.
    co_await Until([this] { return isReady || !reading || IsDownloading(); });
}

void LanternRange::ChooseSong(int step) {
    if (performance->state != Performance::State::Waiting || songs.empty()) return;
    const auto place = std::ranges::find(songs, song) - songs.begin();
    const auto count = ptrdiff_t(songs.size());
    // Adding `count` keeps the sum from going below 0, so a step of -1 wraps around: with five
    // songs, going back from 0 gives (0 - 1 + 5) % 5 = 4.
    song = songs[size_t((place + step + count) % count)];
    reading->Stop();
    reading = Run(LoadSong());
}

Routine LanternRange::LoadSong() {
    // Until this is true again, `Play` refuses to start and `OnFrame` judges no demo. It stays
    // false after a failed load.
    isReady = false;
    performance->Rewind();
    run.lanterns.clear();
    reader.emplace(*song);
    co_await Until([this] { return reader->IsDone(); });
    notes = reader->Read().notes;
    if (notes.empty()) {
        if (reader->HasLostServer())
            NotNetPopWnd::Open();
        else
            HintBoxWnd::Show(Localize::Text("song_failed"));
        co_return;
    }
    performance->Use(reader->clip());
    world->stage->SetSong(*song, reader->clip(), notes);
    isReady = true;
    PlayDemo();
}

/// Plays a part of the song while the player is still choosing, and lets the figure show how to play.
void LanternRange::PlayDemo() {
    // With the last note at 100 seconds, the music starts at 40 and the first lantern comes at 41
    // or later. `notes` must not be empty, which `LoadSong` checks first.
    const float middle = 0.4f * notes.back().StartTime;
    run.Start(notes, startingLives, middle + 1);
    performance->PlaySoftly(middle);
}

void LanternRange::ChooseBeam(int index) { chosenBeam = index; }

void LanternRange::SwitchHands() { isLeftHanded = !isLeftHanded; }

void LanternRange::Play() {
    if (!isReady || performance->IsPlaying()) return;
    // A run restarted from a pause hasn't been paid yet, and `Start` below replaces its score, so
    // it has to be settled first. After a demo `isSettled` is still true, so nothing is paid.
    SettleOnce();
    isSettled = false;
    Songs::lastPlayed = song->SongId;
    if (world->figure->isDown()) Sounds::Play(SoundNames::revive);
    run.buffs = beam().buffs;
    run.Start(notes, startingLives);
    // Has to follow `Start`, which replaces the score and would throw away what the ball changes
    // in it.
    BallBuffs::Apply(run.score, run.widths);
    // Nobody can revive here, so the ball's extra lives for a revive count from the start.
    run.score.RestoreLives(run.score.maxLives + run.score.livesAfterRevive);
    world->Begin(notes);
    performance->Play(leadInSeconds);
}

void LanternRange::OnFrame() {
    // `StartInit` sets `performance` before `world`, so this check covers both.
    if (!world) return;
    const float now = performance->now();
    if (performance->state == Performance::State::Waiting && isReady) {
        // The demo's outcomes only go to the world. They cause no sound, no vibration and no
        // `Judged` event.
        run.SteerItself(Time::delta);
        while (const auto outcome = run.Next(now)) world->ShowOutcome(run, *outcome);
        if (run.IsOver(now)) PlayDemo();
    }
    if (performance->IsPlaying()) {
        DebugSettings::steersItself ? run.SteerItself(Time::delta) : SteerByHand(run);
        while (const auto outcome = run.Next(now)) OnOutcome(*outcome);
        // Comes after the outcomes, because `OnOutcome` clears `hasPlayedAhead` for the lantern
        // that was just judged.
        PlayNextSound();
        if (run.IsOver(now)) Finish();
    } else {
        run.steering.Release();
        // A flag left over from before a pause would silence the next lantern, as both
        // `PlayNextSound` and `OnOutcome` would take it as heard.
        hasPlayedAhead = false;
    }
    world->figure->isListening = performance->state == Performance::State::Waiting;
    world->Show(run, beam(), now);
}

/// Plays the ball's landing sound together with a soft lamp sound. Moments of long lanterns only get the lamp sound.
/// Songs without landing sounds get neither.
void LanternRange::PlaySound(const LanternRun::Outcome& outcome) const {
    constexpr float ballVolume = 0.3f, lampVolume = 0.15f, momentVolume = 0.12f;
    if (outcome.grade == ScoreGrade::None) return Sounds::Play(SoundNames::miss);
    const float now = performance->now();
    const Lantern& lantern = run.lanterns[size_t(outcome.lantern)];
    if (outcome.startsFever) Sounds::PlayLanding(SoundNames::star, lantern.time);
    if (lantern.carries == NoteType::Diamond && !outcome.isMoment)
        Sounds::PlayLanding(SoundNames::diamond, lantern.time);
    if (song->SelfPlayAudio != 1) return;
    const bool isPerfect = outcome.grade != ScoreGrade::GOOD, hasBall = landingSounds.size() == 2;
    const auto lamp = isPerfect ? SoundNames::lanternPerfect : SoundNames::lantern;
    if (outcome.isMoment) return Sounds::PlayLanding(lamp, now, momentVolume * lantern.Loudness(now));
    if (hasBall) Sounds::PlayLanding(landingSounds[isPerfect], lantern.time, ballVolume * lantern.volume);
    Sounds::PlayLanding(lamp, lantern.time, (hasBall ? lampVolume : ballVolume) * lantern.volume);
}

/// Plays the sounds of the next lantern as soon as they are due, as `LevelSounds` does for the next landing.
void LanternRange::PlayNextSound() {
    const Lantern* next = run.NextLantern();
    if (hasPlayedAhead || !next) return;
    const double delay = performance->SecondsUntilSound(next->time);
    if (delay < 0 || !Mixer::IsDue(delay)) return; // a long lantern that is lit late sounds when it is lit
    // Judges on a copy, so that looking ahead changes neither the real score nor the real beam.
    // The copy's beam moves on by `delay` seconds without a finger.
    ahead = run;
    ahead.Steer({}, 1, 1, float(delay));
    const auto outcome = ahead.Next(std::max(next->time, performance->now()));
    // If the copy doesn't light the lantern, nothing is played yet. Later frames try again while
    // the sound is still ahead, and otherwise `OnOutcome` plays it.
    if (!outcome || outcome->grade == ScoreGrade::None) return;
    PlaySound(*outcome);
    hasPlayedAhead = true;
}

void LanternRange::OnOutcome(const LanternRun::Outcome& outcome) {
    const Lantern& lantern = run.lanterns[size_t(outcome.lantern)];
    const float now = performance->now();
    const bool wasHeard = std::exchange(hasPlayedAhead, false), isMissed = outcome.grade == ScoreGrade::None;
    // The copy lit this lantern but the player didn't, so the queued sound is cancelled and the
    // miss sound follows.
    if (wasHeard && isMissed) Mixer::StopDelayed();
    if (!wasHeard || isMissed) PlaySound(outcome);
    const bool isDouble = lantern.isSmall && !outcome.isMoment, isInSeries = lantern.isGreat() && outcome.isMoment;
    // `AddHit` runs before the setting is looked at, so it keeps track of doubles even with
    // vibration off. Misses don't count as hits.
    if (const int vibrationMs = isMissed ? 0 : vibration.AddHit(isDouble, isInSeries, now);
        vibrationMs > 0 && Settings::vibrates)
        Device::Vibrate(vibrationMs);
    world->ShowOutcome(run, outcome);
    Judged(outcome);
}

/// Saves the best score and pays the diamonds. Each run counts once, however it ends.
void LanternRange::SettleOnce() {
    // Exchanging the flag first makes further calls do nothing until `Play` clears it.
    if (std::exchange(isSettled, true)) return;
    SideRoads::bestScore = std::max(*SideRoads::bestScore, run.score.total);
    Rewards::Give({Reward::Diamonds, run.score.WithDiamondBuff(run.score.diamonds)});
}

void LanternRange::OnDestroy() {
    SettleOnce();
    reader.reset();
}

void LanternRange::Finish() {
    constexpr float lastRiseSeconds = 0.8f;
    performance->End(fadeSeconds);
    // Has to be read before `SettleOnce`, which may raise the best score to this run's total.
    // After that, no run could look like a new best.
    const int before = SideRoads::bestScore;
    SettleOnce();
    After(lastRiseSeconds, [=, this] {
        if (SideRoads::IsNewBest(run.score.total, before)) Sounds::Play(SoundNames::best);
        LanternWnd::Instance()->ShowEnd(run.score, before);
    });
}
