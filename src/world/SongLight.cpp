#include "world/SongLight.h"

#include "core/Settings.h"
#include "engine/base/Job.h"
#include "music/Spectrum.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int momentsPerSecond = 60;
constexpr int samplesPerMoment = 2048;
constexpr float beatKept = 0.87f; ///< fraction of a beat's light that is left after 1/60 second
/// How fast the average bass and held notes follow the song: fraction of the gap closed in 1/60 second.
constexpr float bassAdaptation = 0.1f, heldRise = 0.06f, heldFall = 0.03f;
constexpr size_t heldMoments = momentsPerSecond / 4; ///< moments that a note must last to count as held

using Moment = SongLight::Moment;

/// Returns the loudness of an octave. The lowest one ends at 140 Hz.
float LoudnessOf(size_t octave, std::span<const float> spectrum) {
    const size_t end = size_t(6) << octave, begin = octave > 0 ? end / 2 : 0;
    float sum = 0;
    for (const float strength : spectrum.subspan(begin, end - begin)) sum += strength * strength;
    return std::sqrt(sum);
}

/// Scales values so that the loudest parts of the song get 1. Ignores the top 4 percent, because a single bang would
/// otherwise leave the rest of the song dark.
template <class Value>
void Normalise(std::vector<Moment>& moments, Value&& value) {
    std::vector<float> all(moments.size());
    std::ranges::transform(moments, all.begin(), value);
    const auto loud = all.begin() + ptrdiff_t(0.96 * double(all.size()));
    std::ranges::nth_element(all, loud);
    for (Moment& moment : moments) value(moment) = std::min(1.0f, value(moment) / std::max(*loud, 1e-3f));
}

} // namespace

SongLight::SongLight(const Clip& song) : moments(size_t(song.seconds * momentsPerSecond) + 1) {
    Spectrum spectrum(samplesPerMoment, samplesPerMoment / 2);
    std::vector<float> stereo(2 * samplesPerMoment), mono(samplesPerMoment);
    for (size_t i = 0; i < moments.size(); ++i) {
        song.Read(int64_t(i) * song.rate / momentsPerSecond - samplesPerMoment / 2, samplesPerMoment, stereo.data());
        for (size_t k = 0; k < mono.size(); ++k) mono[k] = stereo[2 * k] + stereo[2 * k + 1];
        const auto heard = spectrum.GetSpectrum(mono);
        for (size_t octave = 0; octave < octaves; ++octave) moments[i].tones[octave] = LoudnessOf(octave, heard);
    }
    for (size_t octave = 0; octave < octaves; ++octave)
        Normalise(moments, [=](Moment& moment) -> float& { return moment.tones[octave]; });

    float averageBass = 0;
    for (Moment& moment : moments) {
        moment.beat = std::max(0.0f, moment.tones[0] - averageBass);
        averageBass += bassAdaptation * (moment.tones[0] - averageBass);
    }
    Normalise(moments, [](Moment& moment) -> float& { return moment.beat; });
    for (size_t i = 1; i < moments.size(); ++i) {
        moments[i].beat = std::max(moments[i].beat, beatKept * moments[i - 1].beat);
        float held = 1; // the quietest moment of the last quarter of a second
        for (size_t k = i - std::min(i, heldMoments); k <= i; ++k) held = std::min(held, moments[k].tones[3]);
        const float before = moments[i - 1].held;
        moments[i].held = before + (held > before ? heldRise : heldFall) * (held - before);
    }
    Normalise(moments, [](Moment& moment) -> float& { return moment.held; });
}

void SongLight::Listen(const Living& owner, const std::shared_ptr<const Clip>& song) {
    moments.clear();
    wanted = song.get();
    if (!song || Settings::hasFewEffects) return;
    Job::Start<SongLight>(
        owner, [song](JobStatus&) { return SongLight(*song); },
        [this, song](SongLight heard) { // the result for a previous song may arrive late
            if (song.get() == wanted) moments = std::move(heard.moments);
        });
}

float SongLight::Moment::ToneAt(float pitch) const {
    const float place = pitch * float(octaves - 1);
    const auto below = std::min(size_t(place), octaves - 2);
    return std::lerp(tones[below], tones[below + 1], place - float(below));
}

SongLight::Moment SongLight::At(float seconds) const {
    const float place = seconds * momentsPerSecond;
    return place >= 0 && place < float(moments.size()) ? moments[size_t(place)] : Moment();
}
