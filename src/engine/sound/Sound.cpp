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

constexpr double longestGap = 0.25;
constexpr double halfStep = 1 / 120.0;

struct Once {
    std::shared_ptr<const Clip> clip;
    float volume, speed;
};

/// What the game's thread and the card's share lies behind `mixing`; each holds it for a fraction of a millisecond.
struct State {
    std::mutex mixing;
    std::array<Voice, 64> voices;
    CardTime time;
    bool muted = false;
    bool away = false;
    double picture = -1; // system time of the last one
    float loudness = 1;

    std::optional<Loudspeaker> loudspeaker;
    Card card = Card::Simulated; ///< also while the loudspeaker doesn't play
    double now = 0;
    double given = 0;
    double awaySince = 0;
    std::vector<Clock*> clocks;
    std::vector<Source*> sources;
    std::vector<Once> once;
    std::vector<std::shared_ptr<const Clip>> finished;
    std::vector<float> heard;

    State() {
        once.reserve(voices.size());
        finished.reserve(voices.size());
        heard.reserve(size_t(2 * rate * longestGap));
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

void Asked(void*, Uint8* bytes, int count) {
    Fill({reinterpret_cast<float*>(bytes), size_t(count) / sizeof(float)}, SystemTime());
}

void Play(State& own, std::span<float> stereo, bool silent) {
    constexpr float step = 1 / (0.005f * rate);
    std::ranges::fill(stereo, 0.0f);
    const int frames = int(stereo.size() / 2);
    Mix(own.voices, own.time.next, stereo.data(), frames);
    own.time.next += double(frames) / rate;

    const float wanted = silent ? 0 : 1;
    for (size_t i = 0; i < stereo.size(); i += 2) {
        own.loudness += std::clamp(wanted - own.loudness, -step, step);
        stereo[i] = std::clamp(stereo[i] * own.loudness, -1.0f, 1.0f);
        stereo[i + 1] = std::clamp(stereo[i + 1] * own.loudness, -1.0f, 1.0f);
    }
}

} // namespace

void Start(Card card) {
    State& own = state();
    own.loudspeaker.reset();
    {
        std::lock_guard lock(own.mixing);
        for (Source* source : own.sources) {
            source->Stop();
            source->Leave();
        }
        own.voices = {};
        own.once.clear();
        own.time = {};
        own.now = own.given = 0;
        own.away = false;
        own.loudness = card == Card::Simulated;
        own.card = card == Card::Real ? Card::Simulated : card;
        own.picture = -1;
        for (Clock* clock : own.clocks) {
            const bool running = std::exchange(clock->running, false);
            clock->Begin(0);
            clock->running = running;
        }
    }
    Mixer::muted = false;
    if (card == Card::Real) own.loudspeaker.emplace(Asked);
}

void Stop() { Start(Card::Simulated); }

double Elapsed() {
    State& own = state();
    if (own.loudspeaker) own.card = own.loudspeaker->Plays() ? Card::Real : Card::Simulated;
    return Elapsed(SystemTime());
}

double Elapsed(double system) {
    State& own = state();
    std::lock_guard lock(own.mixing);
    // Less than half a step is the loop's rounding and comes back; more was left out on purpose.
    if (const double left = own.given - own.now; left > halfStep) {
        own.time.ahead -= left;
        if (own.card != Card::Simulated) own.time.next -= left;
    }
    if (own.picture < 0)
        own.time.ahead = own.now - system;
    else
        own.time.ahead -= std::max(0.0, system - own.picture - longestGap);
    own.picture = system;
    own.given = std::clamp(own.time.At(system), own.now, own.now + longestGap);
    return own.given - own.now;
}

void Step(double realDelta) {
    Recordings::Step();
    Send();
    State& own = state();
    std::lock_guard lock(own.mixing);
    const double before = own.now;
    own.now += realDelta;
    if (own.card == Card::Simulated) {
        const auto count = size_t(std::max(0l, std::lround((own.now - own.time.next) * rate)));
        own.heard.resize(2 * count);
        for (size_t done = 0; done < count; done += Loudspeaker::portion)
            Play(own, std::span(own.heard).subspan(2 * done, 2 * std::min<size_t>(Loudspeaker::portion, count - done)),
                 own.muted);
    }
    for (Clock* clock : own.clocks) clock->Advance(before, own.now);
    for (Source* source : own.sources) source->Advance(before, own.now, own.time.next);
}

void Send() {
    State& own = state();
    {
        std::lock_guard lock(own.mixing);
        const double from = std::max(own.now, own.time.next);
        for (Clock* clock : own.clocks) clock->Begin(from);
        for (Source* source : own.sources) source->Begin(own.voices, from);
        for (Voice& voice : own.voices) {
            if (voice.clip && voice.ended) own.finished.push_back(std::move(voice.clip));
            if (voice.clip || own.once.empty()) continue;
            const Once& next = own.once.back();
            voice = Voice();
            voice.clip = next.clip;
            voice.line = {from, 0, next.speed};
            voice.volume = voice.reached = next.volume;
            own.once.pop_back();
        }
        own.muted = Mixer::muted;
    }
    own.once.clear();
    own.finished.clear(); // may free a whole song: not while the card waits
}

void Pause(bool away) { Pause(away, SystemTime()); }

void Pause(bool away, double system) {
    State& own = state();
    std::lock_guard lock(own.mixing);
    if (own.away == away) return;
    own.away = away;
    if (away) {
        own.awaySince = system;
    } else {
        own.time.ahead -= system - own.awaySince;
        own.picture += system - own.awaySince;
    }
}

std::span<const float> LastOutput() { return state().heard; }

void Fill(std::span<float> stereo, double system) {
    State& own = state();
    std::lock_guard lock(own.mixing);
    const bool rests = own.away || own.picture < 0 || system - own.picture > longestGap;
    if (rests && own.loudness == 0) {
        std::ranges::fill(stereo, 0.0f);
        own.time.Rest();
        return;
    }
    own.time.Asked(system, double(stereo.size() / 2) / rate);
    Play(own, stereo, rests || own.muted);
}

bool KeepsTime() {
    return std::ranges::any_of(state().clocks, [](const Clock* clock) { return clock->running; });
}

void Add(Clock& clock) { state().clocks.push_back(&clock); }

void Remove(Clock& clock) {
    State& own = state();
    std::erase(own.clocks, &clock);
    for (Source* source : own.sources) source->Forget(clock);
}

void Add(Source& source) { state().sources.push_back(&source); }

void Remove(Source& source) {
    State& own = state();
    std::lock_guard lock(own.mixing);
    source.Leave();
    std::erase(own.sources, &source);
}

} // namespace Sound

void Mixer::PlayOnce(std::shared_ptr<const Clip> clip, float volume, float speed) {
    auto& once = Sound::state().once;
    if (clip && once.size() < once.capacity()) once.push_back({std::move(clip), volume, speed});
}
