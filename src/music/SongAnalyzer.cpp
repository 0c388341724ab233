#include "music/SongAnalyzer.h"

#include "engine/base/Job.h"
#include "music/AttackCurve.h"
#include "music/FourierTransform.h"
#include "music/SpectrumUtil.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr size_t window = 2048;
constexpr size_t bandStart = 0, bandEnd = 900; // 21.5 Hz to 19.4 kHz
constexpr float gain = 1.4f;

/// Quiet recordings are heard as loud as others, unless there is nothing but noise of the recording itself.
void LiftQuiet(std::vector<float>& magnitude) {
    constexpr double usual = 47, silent = 0.1;
    double power = 0;
    for (const float value : magnitude) power += double(value) * value;
    const double loudness = std::sqrt(power / double(magnitude.size()));
    if (loudness < silent || loudness > usual) return;
    for (float& value : magnitude) value *= float(usual / loudness);
}

} // namespace

std::optional<SongAnalysis> SongAnalyzer::AnalyzeSong(const SongSound& song, JobSide& side) {
    MonoStream stream(song);
    SongAnalysis analysis;
    analysis.totalFrames = int(stream.length() / frameSpacing);

    FourierTransform transform(window);
    AttackCurve attacks;
    std::vector<float> heard(window), spectrum(window), bins(window / 2 - 1), magnitude;
    for (int frame = 0; frame < analysis.totalFrames; ++frame) {
        if (side.stop) return {};
        side.progress = float(frame) / float(analysis.totalFrames);

        std::ranges::transform(heard, spectrum.begin(), [](float sample) { return sample * gain; });
        transform.RealFFT(spectrum);
        SpectrumUtil::SpectrumMagnitude(spectrum, bins);
        magnitude.push_back(SpectrumUtil::Sum(bins, bandStart, bandEnd));

        std::ranges::copy(heard.begin() + frameSpacing, heard.end(), heard.begin());
        const auto fresh = std::span(heard).last(frameSpacing);
        stream.Read(fresh);
        attacks.Add(fresh);
    }

    LiftQuiet(magnitude);
    analysis.all = Analysis(std::move(magnitude));
    for (auto& onset : analysis.all.onsets) {
        const float time = float(onset.index) * frameLength;
        onset.time = attacks.Steepest(time - 0.055f, time + 0.015f);
    }
    analysis.beatTracker = BeatTracker(analysis.all.flux, frameLength);
    analysis.changes = Segmenter::DetectChanges(analysis.all);
    return analysis;
}
