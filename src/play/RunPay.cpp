#include "play/RunPay.h"

#include <algorithm>

namespace {

constexpr int diamondsPerGrade = 100;
// each grade of pay takes this much progress and this many landings
constexpr float progressPerGrade = 0.38f, landingsPerGrade = 30;
constexpr float fullSongSeconds = 80;

} // namespace

int RunPay::GradeOf(float progress) { return progress >= 0.91f ? 3 : progress >= 0.8f ? 2 : 1; }

float RunPay::WorthOf(float songSeconds) { return std::min(1.0f, songSeconds / fullSongSeconds); }

/// Rounds down to tens, so that a run of one second pays nothing.
int RunPay::DiamondsFor(const RunScore& score, float progress, float songSeconds) {
    const auto grade = float(GradeOf(progress));
    const float played = progress < 1 ? std::min(grade, progress / progressPerGrade) : grade;
    const float grades = std::min(WorthOf(songSeconds) * played, float(score.Landings()) / landingsPerGrade);
    return int(grades * 10 + 0.001f) * diamondsPerGrade / 10;
}
