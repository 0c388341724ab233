/*
 * Runs a song as a state machine around one clock, which the music follows. Pausing, holding,
 * continuing and ending all go through `SetState`, which stops the routine of the old state,
 * decides whether the clock runs and then reports the change. `StartMusic` attaches the music to
 * the clock again whenever the song starts or continues.
 */
#include "music/Performance.h"

#include "content/ContentServer.h"
#include "core/DebugSettings.h"
#include "core/GameState.h"
#include "core/Messages.h"
#include "core/Settings.h"
#include "core/Windows.h"
#include "engine/object/Register.h"
#include "engine/sound/Mixer.h"
#include "engine/time/Time.h"
#include "music/AudioManager.h"

REGISTER(Performance)

namespace {

Global<Ref<Performance>> instance;

/// Returns how many seconds the music runs behind the clock. Players can set this.
double MusicDelay() { return Settings::musicDelay / 1000.0; }

} // namespace

Ref<Performance> Performance::Instance() { return *instance; }

bool Performance::IsOn() {
    const auto song = Instance();
    return song && song->HasStarted() && song->state != State::Over;
}

void Performance::OnCreate() {
    *instance = this;
    AudioManager::Instance().Follow(this, music);
    DebugSettings::songSpeed.Follow(*this, [this](float speed) { clock.speed = speed; });
    Messages::LevelPause.Add(*this, [this] { Pause(); });
    Messages::LevelResume.Add(*this, [this] {
        if (state == State::Paused) Resume();
    });
}

void Performance::OnDestroy() {
    // The time scale and the pause of downloads are global, so they would outlast this component.
    Time::scale = 1;
    ContentServer::isPaused = false;
}

void Performance::OnPause(bool isAway) {
    if (isAway) Pause();
}

// Both sources need the clip, because `PlayAgain` plays its end and its new start at once.
void Performance::Use(std::shared_ptr<const Clip> clip) { music.clip = lastRound.clip = std::move(clip); }

float Performance::progress() const { return music.clip ? now() / float(music.clip->seconds) : 0; }

double Performance::SecondsUntilSound(double noteTime) const {
    // Dividing by the speed turns song time into real time. With a note at 10 s, a delay of 0.2 s,
    // the clock at 9.2 s and speed 2, the sound is due in 0.5 s.
    return (noteTime + std::max(0.0, MusicDelay()) - clock.seconds) / clock.speed;
}

void Performance::Rewind() {
    clock.isRunning = false;
    clock.seconds = 0;
    clock.speed = 1;
    music.Stop();
    lastRound.Stop();
}

void Performance::StartMusic() {
    fade->Kill();
    music.volume = Settings::musicVolume;
    music.Follow(clock, MusicDelay());
}

void Performance::PlaySoftly(double from) {
    constexpr float waitingVolume = 0.6f;
    clock.seconds = from;
    clock.isRunning = true;
    StartMusic();
    // This must follow `StartMusic`, which resets the volume.
    music.volume *= waitingVolume;
}

void Performance::Play(double leadInSeconds) {
    clock.seconds = std::min(MusicDelay(), -leadInSeconds); // a negative delay mustn't cut off the start of the song
    StartMusic();
    SetState(State::Playing);
}

void Performance::PlayAgain(double from, float speed, float fadeSeconds) {
    // Copy the volume, speed and position of the old round before the clock and the music move to
    // the new one.
    lastRound.volume = music.volume;
    lastRound.speed = float(clock.speed);
    lastRound.Play(music.time);
    Tween::To(*this, lastRound.volume, 0, fadeSeconds);
    clock.speed = speed;
    clock.seconds = from;
    music.Follow(clock, MusicDelay());
}

void Performance::Pause() {
    if (!IsPlaying() && state != State::Resuming) return; // a song held for a hint has already stopped
    SetState(State::Paused);
    Windows::PauseWnd.Open();
}

void Performance::Hold() {
    // This also replaces a pause or a countdown, since both count as under way.
    if (IsUnderWay() && state != State::Held) SetState(State::Held);
}

void Performance::Continue() {
    if (!IsInterrupted()) return;
    StartMusic();
    SetState(State::Playing);
}

void Performance::Resume() {
    SetState(State::Resuming, CountDown());
    // `Pause` ignores a song that is already paused, so the state must be `Resuming` first. This
    // call then ends the countdown and opens the pause window again.
    if (!isInFront) Pause();
}

Routine Performance::CountDown() {
    co_await Seconds(countDownSeconds);
    Continue();
}

void Performance::End(float fadeSeconds) { SetState(State::Over, FadeOut(fadeSeconds)); }

Routine Performance::FadeOut(float seconds) {
    fade = Tween::To(*this, music.volume, 0, seconds);
    co_await Seconds(seconds);
    clock.isRunning = false;
}

void Performance::SetState(State next) {
    stateRoutine->Stop();
    Time::scale = 1;
    // When the song is over, the clock runs on so that the music can fade out. `FadeOut` stops it
    // afterwards.
    if (next != State::Over) clock.isRunning = next == State::Playing || next == State::Finishing;
    if (DebugSettings::songSpeed != 1) clock.speed = DebugSettings::songSpeed;
    if (!clock.isRunning) {
        lastRound.Stop();
        // Sounds scheduled ahead would otherwise be heard during the pause.
        Mixer::StopDelayed();
    }
    const State before = std::exchange(state, next);
    // `IsOn` reads `state`, so this must come after the exchange.
    ContentServer::isPaused = IsOn();
    StateChanged(next, before);
}

void Performance::SetState(State next, Routine routine) {
    SetState(next);
    // A listener to `StateChanged` may already have set another state, and then this routine
    // mustn't start.
    if (state == next) stateRoutine = Run(std::move(routine));
}
