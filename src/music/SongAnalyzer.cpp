/*
 * Analyses a recording in one pass over its frames, then evaluates the collected curves. The pass
 * feeds each frame to the bands, the loudness, the attacks and the pulse. The evaluation has to
 * wait for the end, because the gain depends on the loudness of the whole song. Beats come from
 * the finished pulse, and the taps are chosen last, from pulse, beats and attacks.
 */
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
constexpr int bandEnd = 900; // 19.4 kHz
constexpr float bandGain = 1.4f;

constexpr float usualLoudness = 0.16f; // average of published music
constexpr float silence = 0.0003f;     // anything softer is only background noise

float Loudness(std::span<const float> samples) {
    return std::sqrt(std::inner_product(samples.begin(), samples.end(), samples.begin(), 0.0f) / float(samples.size()));
}

// Counts from the start of the first audible frame to the end of the last. If only frames 1 and 2
// of four are audible, the range is 1 to 3 frames. In a silent song the start lies after the end.
SoundRange FindSoundRange(const std::vector<float>& loudness) {
    const auto isAudible = [](float value) { return value > silence; };
    const auto first = std::ranges::find_if(loudness, isAudible);
    const auto last = std::find_if(loudness.rbegin(), loudness.rend(), isAudible);
    return {float(first - loudness.begin()) * SongAnalyzer::frameSeconds,
            float(loudness.rend() - last) * SongAnalyzer::frameSeconds};
}

} // namespace

std::optional<SongAnalysis> SongAnalyzer::AnalyzeSong(const SongSound& song, JobStatus& status,
                                                      std::vector<AnalysisBand> bands) {
    MonoStream stream(song);
    SongAnalysis analysis;
    analysis.totalFrames = TotalFrames(song.frames, song.rate);
    // This extra band must stay last, since it is taken off the back again after the pass.
    bands.push_back({"all", 0, bandEnd});

    Spectrum spectrum(window, fade);
    AttackCurve attacks;
    SongPulse pulse;
    const float progressBefore = status.progress; // decoding the song has already made some progress
    std::vector<float> heard(window), loudness;
    for (int frame = 0; frame < analysis.totalFrames; ++frame) {
        if (status.isCancelled) return {};
        status.progress = progressBefore + (1 - progressBefore) * float(frame) / float(analysis.totalFrames);

        // The spectrum covers the 2048 samples before this frame, so the first one sees only
        // silence.
        const auto bins = spectrum.GetSpectrum(heard);
        for (auto& [name, start, end, band] : bands)
            band.magnitude.push_back(std::accumulate(bins.begin() + start, bins.begin() + end, 0.0f));

        // Moves the last 578 samples to the front, and 1470 new ones fill the rest.
        std::ranges::copy(heard.begin() + samplesPerFrame, heard.end(), heard.begin());
        const auto newSamples = std::span(heard).last(samplesPerFrame);
        stream.Read(newSamples);
        loudness.push_back(Loudness(newSamples));
        attacks.Add(newSamples);
        pulse.Add(newSamples);
    }

    // Raise quiet recordings to the usual loudness.
    const float gain = std::max(usualLoudness / std::max(Loudness(loudness), silence), 1.0f);
    // A loudness of 0.04 gives a gain of 4, while 0.32 keeps a gain of 1, so loud songs are never
    // turned down.
    for (auto& band : bands) {
        for (float& value : band.heard.magnitude) value *= bandGain * gain;
        band.heard = Analysis(std::move(band.heard.magnitude));
    }
    analysis.all = std::move(bands.back().heard);
    bands.pop_back();
    analysis.bands = std::move(bands);
    pulse.Finish(gain);
    analysis.beatTracker = BeatTracker(pulse);
    analysis.changes = Segmenter::DetectChanges(analysis.all);
    // These taps replace the onsets found in the magnitudes, so they must be ranked anew.
    analysis.all.onsets = ChooseTaps(pulse, analysis.beatTracker.beats(), attacks, FindSoundRange(loudness));
    RankOnsets(analysis.all.onsets);
    return analysis;
}
