#include "music/Segmenter.h"

#include <cmath>

namespace {

/// The limits for a rise. A fall is a rise of the curve turned upside down.
struct Kind {
    float sign, start, end;
    float levelsOff; ///< minimum size if the loudness stays there
    float turns;     ///< minimum size if it turns back at once
};
constexpr Kind rise{1, 0.05f, 0.04f, 12, 22}, fall{-1, 0.08f, 0.04f, 15, 22};

class Stretch {
public:
    Stretch(const Analysis& analysis, const Kind& kind) : analysis(analysis), kind(kind) {}

    /// Moves one frame on. Returns a change if a rise that is large enough ends here.
    std::optional<Change> Step(int index, float slope, float before) {
        slope *= kind.sign, before *= kind.sign;
        std::optional<Change> change;
        if (open && slope < kind.end && before > kind.end) {
            open = false;
            if (Size(index) > (slope > -kind.end ? kind.levelsOff : kind.turns))
                change = {Fastest(index), kind.sign * analysis.magnitudeAvg[size_t(index)]};
        } else if (!open && slope >= kind.start && before < kind.start) {
            open = true;
            start = index;
        }
        return change;
    }

private:
    float Size(int end) const {
        const auto& level = analysis.magnitudeAvg;
        return std::hypot(level[size_t(end)] - level[size_t(start)], 0.1f * float(end - start));
    }

    int Fastest(int end) const {
        const auto& swell = analysis.magnitudeSmooth;
        int fastest = start;
        float most = 0;
        for (int i = start; i < end; ++i) {
            const float step = kind.sign * (swell[size_t(i) + 1] - swell[size_t(i)]);
            if (step > most) most = step, fastest = i;
        }
        return fastest;
    }

    const Analysis& analysis;
    const Kind& kind;
    bool open = false;
    int start = 0;
};

} // namespace

std::vector<Change> Segmenter::DetectChanges(const Analysis& analysis) {
    const auto& level = analysis.magnitudeAvg;
    std::vector<Change> changes;
    Stretch up(analysis, rise), down(analysis, fall);
    float before = 0;
    for (int i = 0; i + 1 < int(level.size()); ++i) {
        const float slope = level[size_t(i) + 1] - level[size_t(i)];
        for (auto* stretch : {&up, &down})
            if (const auto change = stretch->Step(i, slope, before)) changes.push_back(*change);
        before = slope;
    }
    return changes;
}
