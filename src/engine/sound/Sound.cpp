/*
 * Ties the game's clocks and sources to the sound card and keeps them on one time line. In each
 * frame, Elapsed measures how much game time has passed and Step advances by it, after Send has
 * moved new sounds into voices. The card's thread enters through OnRequest and Fill, which mix
 * these voices; while the card is simulated, Step mixes them itself. Both ways use Play, which
 * moves `time.next` on.
 */
#include "engine/sound/Sound.h"

#include "engine/base/Global.h"
#include "engine/sound/CardTime.h"
#include "engine/sound/Loudspeaker.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Recordings.h"
#include "engine/sound/Source.h"
#include "engine/sound/Voice.h"
#include "engine/time/Clock.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

namespace Sound {
namespace {

constexpr double maxGapSeconds = 0.25;
constexpr double halfStepSeconds = 1 / 120.0;

struct OneShot {
    std::shared_ptr<const Clip> clip;
    float volume, speed;
    double start; ///< seconds since `Sound::Start`
};

/// The game and the sound card's thread share the members above `loudspeaker`. Both lock `mutex` to use them, but only
/// for a fraction of a millisecond.
struct State {
    std::mutex mutex;
    std::array<Voice, 64> voices;
    CardTime time;
    bool isMuted = false;
    bool isAway = false;
    double lastFrame = -1; ///< system time of the last frame, in seconds; -1: none yet
    float masterVolume = 1;

    std::optional<Loudspeaker> loudspeaker;
    Card card = Card::Simulated; ///< Simulated while the sound card doesn't work
    double now = 0;              ///< seconds since `Start`
    double frameEnd = 0;         ///< `now` after the last step of this frame
    double frameSeconds = 0;     ///< length of the last frame
    double awaySince = 0;        ///< system time when the game went to the background
    std::vector<Clock*> clocks;
    std::vector<Source*> sources;
    std::vector<OneShot> oneShots;
    std::vector<std::shared_ptr<const Clip>> finished;
    std::vector<float> output;

    State() {
        // PlayOnce takes this capacity as its limit. `finished` gets at most one clip per voice,
        // so Send doesn't allocate memory for it while holding the mutex.
        oneShots.reserve(voices.size());
        finished.reserve(voices.size());
        output.reserve(size_t(2 * rate * maxGapSeconds));
    }
};

State& state() {
    static State only;
    return only;
}

const OnReset silence([] { Start(Card::Simulated); });

double SystemTime() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void OnRequest(void*, Uint8* bytes, int count) {
    Fill({reinterpret_cast<float*>(bytes), size_t(count) / sizeof(float)}, SystemTime());
}

// The caller must hold the mutex. A silent part is mixed too, so the voices move on while the game
// is muted.
void Play(State& own, std::span<float> stereo, bool isSilent) {
    constexpr float fadePerFrame = 1 / (0.005f * rate);
    std::ranges::fill(stereo, 0.0f);
    const int frames = int(stereo.size() / 2);
    Mix(own.voices, own.time.next, stereo.data(), frames);
    own.time.next += double(frames) / rate;

    const float wanted = isSilent ? 0 : 1;
    for (size_t i = 0; i < stereo.size(); i += 2) {
        // Goes from 0 to 1 in 5 ms, which is 240 frames at 48000 per second, because a jump would
        // click.
        own.masterVolume += std::clamp(wanted - own.masterVolume, -fadePerFrame, fadePerFrame);
        stereo[i] = std::clamp(stereo[i] * own.masterVolume, -1.0f, 1.0f);
        stereo[i + 1] = std::clamp(stereo[i + 1] * own.masterVolume, -1.0f, 1.0f);
    }
}

} // namespace

void Start(Card card) {
    State& own = state();
    // Has to happen before locking: closing the card waits for its thread, which may itself be
    // waiting for the mutex in Fill.
    own.loudspeaker.reset();
    {
        std::lock_guard lock(own.mutex);
        for (Source* source : own.sources) {
            source->Stop();
            source->Release();
        }
        own.voices = {};
        own.oneShots.clear();
        own.time = {};
        own.now = own.frameEnd = 0;
        own.isAway = false;
        // A simulated card starts at full volume, others at 0, from where Play fades in.
        own.masterVolume = card == Card::Simulated;
        // A real card counts as simulated until Elapsed sees it playing.
        own.card = card == Card::Real ? Card::Simulated : card;
        own.lastFrame = -1;
        for (Clock* clock : own.clocks) {
            const bool wasRunning = std::exchange(clock->isRunning, false);
            clock->Begin(0);
            clock->isRunning = wasRunning;
        }
    }
    Mixer::isMuted = false;
    if (card == Card::Real) own.loudspeaker.emplace(OnRequest);
}

void Stop() { Start(Card::Simulated); }

double Elapsed() {
    State& own = state();
    if (own.loudspeaker) own.card = own.loudspeaker->KeepPlaying() ? Card::Real : Card::Simulated;
    return Elapsed(SystemTime());
}

double Elapsed(double systemTime) {
    State& own = state();
    std::lock_guard lock(own.mutex);
    // In menus, the frame loop shortens long frames. If it has left out up to half a step, the next frame makes up for
    // it. Anything longer doesn't count as game time.
    if (const double skipped = own.frameEnd - own.now; skipped > halfStepSeconds) {
        // Takes back what the loop left out: if Elapsed returned 0.2 s but the steps covered only
        // 0.05 s, game time drops by 0.15 s and goes on from `now`. With a simulated card,
        // `time.next` stays, because Step makes it follow `now`.
        own.time.ahead -= skipped;
        if (own.card != Card::Simulated) own.time.next -= skipped;
    }
    // The first frame has no length. Later, a gap of 1 s lowers `ahead` by 0.75 s, so that 0.25 s
    // remain.
    if (own.lastFrame < 0)
        own.time.ahead = own.now - systemTime;
    else
        own.time.ahead -= std::max(0.0, systemTime - own.lastFrame - maxGapSeconds);
    own.lastFrame = systemTime;
    // The corrections in CardTime can set game time back, but a frame must not be negative.
    own.frameEnd = std::clamp(own.time.GameTimeAt(systemTime), own.now, own.now + maxGapSeconds);
    own.frameSeconds = own.frameEnd - own.now;
    return own.frameSeconds;
}

void Step(double realDelta) {
    Recordings::Step();
    // Send locks the mutex itself, so it has to come before the lock below.
    Send();
    State& own = state();
    std::lock_guard lock(own.mutex);
    const double before = own.now;
    own.now += realDelta;
    if (own.card == Card::Simulated) {
        // Counts from `time.next` rather than from the step's length, so rounding errors don't add
        // up. The count is 0 as long as a card that was lost has already mixed beyond `now`.
        const auto count = size_t(std::max(0l, std::lround((own.now - own.time.next) * rate)));
        own.output.resize(2 * count);
        for (size_t done = 0; done < count; done += Loudspeaker::framesPerRequest)
            Play(own,
                 std::span(own.output)
                     .subspan(2 * done, 2 * std::min<size_t>(Loudspeaker::framesPerRequest, count - done)),
                 own.isMuted);
    }
    for (Clock* clock : own.clocks) clock->Advance(before, own.now);
    for (Source* source : own.sources) source->Advance(before, own.now, own.time.next);
}

void Send() {
    State& own = state();
    {
        std::lock_guard lock(own.mutex);
        // What lies before `time.next` is already mixed, so nothing can start there.
        const double from = std::max(own.now, own.time.next);
        for (Clock* clock : own.clocks) clock->Begin(from);
        for (Source* source : own.sources) source->Begin(own.voices, from);
        for (Voice& voice : own.voices) {
            if (voice.clip && voice.hasEnded) own.finished.push_back(std::move(voice.clip));
            if (voice.clip || own.oneShots.empty()) continue;
            const OneShot& next = own.oneShots.back();
            voice = Voice();
            voice.clip = next.clip;
            voice.timeline = {std::max(from, next.start), 0, next.speed};
            voice.volume = next.volume;
            voice.isDelayed = next.start > own.now;
            voice.Enter(from);
            own.oneShots.pop_back();
        }
        own.isMuted = Mixer::isMuted;
    }
    // Sounds that found no free voice are dropped, not played late.
    own.oneShots.clear();
    own.finished.clear(); // may release the memory of whole songs, which is too slow to do while holding the mutex
}

void Pause(bool isAway) { Pause(isAway, SystemTime()); }

void Pause(bool isAway, double systemTime) {
    State& own = state();
    std::lock_guard lock(own.mutex);
    if (own.isAway == isAway) return;
    own.isAway = isAway;
    if (isAway) {
        own.awaySince = systemTime;
    } else {
        // Cuts the absence out: after 30 s away, `ahead` falls by 30 s and `lastFrame` rises by as
        // much, so the next Elapsed doesn't count it.
        own.time.ahead -= systemTime - own.awaySince;
        own.lastFrame += systemTime - own.awaySince;
    }
}

std::span<const float> LastOutput() { return state().output; }

void Fill(std::span<float> stereo, double systemTime) {
    State& own = state();
    std::lock_guard lock(own.mutex);
    const bool isPaused = own.isAway || own.lastFrame < 0 || systemTime - own.lastFrame > maxGapSeconds;
    // While the volume is still above 0, Play goes on and completes the fade.
    if (isPaused && own.masterVolume == 0) {
        std::ranges::fill(stereo, 0.0f);
        own.time.Pause();
        return;
    }
    // Comes before Play because it may correct `time.next`, where Play starts mixing.
    own.time.OnRequest(systemTime, double(stereo.size() / 2) / rate);
    Play(own, stereo, isPaused || own.isMuted);
}

bool HasRunningClock() {
    return std::ranges::any_of(state().clocks, [](const Clock* clock) { return clock->isRunning; });
}

// Needs no mutex, because the sound card's thread doesn't use `clocks`.
void Add(Clock& clock) { state().clocks.push_back(&clock); }

void Remove(Clock& clock) {
    State& own = state();
    std::erase(own.clocks, &clock);
    for (Source* source : own.sources) source->Forget(clock);
}

void Add(Source& source) { state().sources.push_back(&source); }

void Remove(Source& source) {
    State& own = state();
    std::lock_guard lock(own.mutex);
    source.Release();
    std::erase(own.sources, &source);
}

} // namespace Sound

// Only queues the sound; the next Send gives it a voice. When the queue is full, the sound is
// dropped.
void Mixer::PlayOnce(std::shared_ptr<const Clip> clip, float volume, float speed, double delay) {
    Sound::State& own = Sound::state();
    if (!clip || own.oneShots.size() == own.oneShots.capacity()) return;
    own.oneShots.push_back({std::move(clip), volume, speed, own.now + delay});
}

bool Mixer::IsDue(double delay) {
    constexpr double requestSeconds = double(Loudspeaker::framesPerRequest) / Sound::rate;
    Sound::State& own = Sound::state();
    std::lock_guard lock(own.mutex);
    // the sound card can make this many requests before the next frame
    const double requests = std::max(1.0, std::ceil(own.frameSeconds / requestSeconds));
    // At 48000 frames per second, a request lasts 21.3 ms. A frame of 33 ms then counts as two
    // requests, and the limit lies 42.7 ms after the mixed part.
    return own.now + delay < std::max(own.now, own.time.next) + requests * requestSeconds;
}

void Mixer::StopDelayed() {
    Sound::State& own = Sound::state();
    std::erase_if(own.oneShots, [&](const Sound::OneShot& one) { return one.start > own.now; });
    std::lock_guard lock(own.mutex);
    for (Voice& voice : own.voices) {
        // `now` may already include this frame's steps. Subtracting the frame's length spares only
        // sounds that started before it.
        if (!voice.isDelayed || voice.timeline.from < own.now - own.frameSeconds) continue;
        const bool hasStarted = voice.at > 0; // the sound card already has its first moments
        (hasStarted ? voice.isEnding : voice.hasEnded) = true;
    }
}
