#include "music/Segmenter.h"

#include <cmath>

namespace {

/// Limits for a rise in loudness. For a fall, the curve is turned upside down.
struct Limits {
    float sign;             ///< 1 for a rise, -1 for a fall
    float start, end;       ///< slopes where the change starts and ends
    float minSizeIfSteady;  ///< smallest rise that counts if the loudness then stays the same
    float minSizeIfTurning; ///< smallest rise that counts if the loudness then falls again
};
constexpr Limits rise{1, 0.05f, 0.04f, 12, 22}, fall{-1, 0.08f, 0.04f, 15, 22};

class SlopeTracker {
public:
    SlopeTracker(const Analysis& analysis, const Limits& limits) : analysis(analysis), limits(limits) {}

    /// Moves on to the next frame. Returns a change if a large rise ends there.
    std::optional<Change> Step(int index, float slope, float lastSlope) {
        slope *= limits.sign;
        lastSlope *= limits.sign;
        std::optional<Change> change;
        if (isRising && slope < limits.end && lastSlope > limits.end) {
            isRising = false;
            if (Size(index) > (slope > -limits.end ? limits.minSizeIfSteady : limits.minSizeIfTurning))
                change = {SteepestFrame(index), limits.sign * analysis.magnitudeAvg[size_t(index)]};
        } else if (!isRising && slope >= limits.start && lastSlope < limits.start) {
            isRising = true;
            start = index;
        }
        return change;
    }

private:
    float Size(int end) const {
        const auto& level = analysis.magnitudeAvg;
        return std::hypot(level[size_t(end)] - level[size_t(start)], 0.1f * float(end - start));
    }

    int SteepestFrame(int end) const {
        const auto& smooth = analysis.magnitudeSmooth;
        int fastest = start;
        float most = 0;
        for (int i = start; i < end; ++i) {
            const float step = limits.sign * (smooth[size_t(i) + 1] - smooth[size_t(i)]);
            if (step > most) {
                most = step;
                fastest = i;
            }
        }
        return fastest;
    }

    const Analysis& analysis;
    const Limits& limits;
    bool isRising = false;
    int start = 0;
};

} // namespace

std::vector<Change> Segmenter::DetectChanges(const Analysis& analysis) {
    const auto& level = analysis.magnitudeAvg;
    std::vector<Change> changes;
    SlopeTracker up(analysis, rise), down(analysis, fall);
    float lastSlope = 0;
    for (int i = 0; i + 1 < int(level.size()); ++i) {
        const float slope = level[size_t(i) + 1] - level[size_t(i)];
        for (auto* tracker : {&up, &down})
            if (const auto change = tracker->Step(i, slope, lastSlope)) changes.push_back(*change);
        lastSlope = slope;
    }
    return changes;
}
