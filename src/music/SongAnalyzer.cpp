#include "music/SongAnalyzer.h"

#include "engine/base/Job.h"
#include "music/AttackCurve.h"
#include "music/Spectrum.h"
#include "music/Taps.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

constexpr size_t window = 2048, fade = 128;
constexpr long bandEnd = 900; // up to 19.4 kHz
constexpr float gain = 1.4f;

constexpr float usualLoudness = 0.16f; // of music as it is published
constexpr float silence = 0.0003f;     // below it there is only the noise of the recording

float Loudness(std::span<const float> samples) {
    return std::sqrt(std::inner_product(samples.begin(), samples.end(), samples.begin(), 0.0f) / float(samples.size()));
}

/// When the last sound is over, in seconds.
float SoundEnd(const std::vector<float>& loudness) {
    const auto last = std::find_if(loudness.rbegin(), loudness.rend(), [](float value) { return value > silence; });
    return float(loudness.rend() - last) * SongAnalyzer::frameLength;
}

} // namespace

std::optional<SongAnalysis> SongAnalyzer::AnalyzeSong(const SongSound& song, JobSide& side) {
    MonoStream stream(song);
    SongAnalysis analysis;
    analysis.totalFrames = int(stream.length() / frameSpacing);

    Spectrum spectrum(window, fade);
    AttackCurve attacks;
    const float begun = side.progress; // who has decoded the song before has come some way already
    std::vector<float> heard(window), loudness, magnitude;
    for (int frame = 0; frame < analysis.totalFrames; ++frame) {
        if (side.stop) return {};
        side.progress = begun + (1 - begun) * float(frame) / float(analysis.totalFrames);

        const auto bins = spectrum.GetSpectrum(heard);
        magnitude.push_back(std::accumulate(bins.begin(), bins.begin() + bandEnd, 0.0f));

        std::ranges::copy(heard.begin() + frameSpacing, heard.end(), heard.begin());
        const auto fresh = std::span(heard).last(frameSpacing);
        stream.Read(fresh);
        loudness.push_back(Loudness(fresh));
        attacks.Add(fresh);
    }

    // Quiet recordings are heard as loud as others.
    const float lift = std::max(usualLoudness / std::max(Loudness(loudness), silence), 1.0f);
    for (float& value : magnitude) value *= gain * lift;

    analysis.all = Analysis(std::move(magnitude));
    analysis.beatTracker = BeatTracker(analysis.all.flux, frameLength);
    analysis.changes = Segmenter::DetectChanges(analysis.all);
    ChooseTaps(analysis.all.onsets, analysis.beatTracker.beats(), attacks, SoundEnd(loudness));
    RankOnsets(analysis.all.onsets);
    return analysis;
}
