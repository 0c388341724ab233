#include "music/Performance.h"

#include "content/ContentServer.h"
#include "core/GameState.h"
#include "core/Messages.h"
#include "core/Settings.h"
#include "core/Windows.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "music/AudioManager.h"

REGISTER(Performance)

namespace {

Global<Ref<Performance>> instance;

/// Returns how many seconds after the clock the player wants to hear the music.
double PlayersDelay() { return Settings::musicDelay / 1000.0; }

} // namespace

Ref<Performance> Performance::Instance() { return *instance; }

bool Performance::IsOn() {
    const auto song = Instance();
    return song && song->HasStarted() && song->state != State::Over;
}

void Performance::OnCreate() {
    *instance = this;
    AudioManager::Instance().Lend(this, music);
    Messages::LevelPause.Add(*this, [this] { Pause(); });
    Messages::LevelResume.Add(*this, [this] {
        if (state == State::Paused) Resume();
    });
}

void Performance::OnDestroy() {
    Time::scale = 1;
    ContentServer::rests = false;
}

void Performance::OnPause(bool away) {
    if (away) Pause();
}

void Performance::Use(std::shared_ptr<const Clip> clip) { music.clip = lastRound.clip = std::move(clip); }

float Performance::share() const { return music.clip ? now() / float(music.clip->seconds) : 0; }

void Performance::Rewind() {
    clock.running = false;
    clock.seconds = 0;
    clock.speed = 1;
    music.Stop();
    lastRound.Stop();
}

void Performance::Sound() {
    fade->Kill();
    music.volume = Settings::musicVolume;
    music.Follow(clock, PlayersDelay());
}

void Performance::Rehearse(double from) {
    constexpr float softly = 0.6f;
    clock.seconds = from;
    clock.running = true;
    Sound();
    music.volume *= softly;
}

void Performance::Play(double from) {
    clock.seconds = std::min(from, PlayersDelay()); // a delay mustn't cut off the start of the song
    Sound();
    Become(State::Playing);
}

void Performance::PlayAgain(double from, float speed, float fadeSeconds) {
    lastRound.volume = music.volume;
    lastRound.speed = float(clock.speed);
    lastRound.Play(music.time);
    Tween::To(*this, lastRound.volume, 0, fadeSeconds);
    clock.speed = speed;
    clock.seconds = from;
    music.Follow(clock, PlayersDelay());
}

void Performance::Pause() {
    if (!IsPlaying() && state != State::Resuming) return; // a song on hold continues when its window closes
    Become(State::Paused);
    Windows::PauseWnd.Open();
}

void Performance::Hold() {
    if (IsUnderWay() && state != State::Held) Become(State::Held);
}

void Performance::GoOn() {
    if (!StandsStill()) return;
    Sound();
    Become(State::Playing);
}

void Performance::Resume() {
    Become(State::Resuming, CountDown());
    if (!isInFront) Pause();
}

Routine Performance::CountDown() {
    co_await Seconds(countDown);
    GoOn();
}

void Performance::End(float fadeSeconds) { Become(State::Over, FadeAway(fadeSeconds)); }

Routine Performance::FadeAway(float seconds) {
    fade = Tween::To(*this, music.volume, 0, seconds);
    co_await Seconds(seconds);
    clock.running = false;
}

void Performance::Become(State next) {
    way->Stop();
    Time::scale = 1;
    if (next != State::Over) clock.running = next == State::Playing || next == State::Finishing;
    if (!clock.running) lastRound.Stop();
    const State before = std::exchange(state, next);
    ContentServer::rests = IsOn();
    Became(next, before);
}

void Performance::Become(State next, Routine to) {
    Become(next);
    if (state == next) way = Run(std::move(to));
}
