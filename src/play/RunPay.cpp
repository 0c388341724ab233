#include "play/RunPay.h"

#include <algorithm>

namespace {

constexpr int gemsAGrade = 100;
constexpr float aGrade = 0.38f; // of a song, and so many landings: what is less pays less
constexpr float aGradeLands = 30;
constexpr float shortestSong = 80; // seconds

} // namespace

int RunPay::GradeOf(float progress) { return progress >= 0.91f ? 3 : progress >= 0.8f ? 2 : 1; }

float RunPay::WorthOf(float songSeconds) { return std::min(1.0f, songSeconds / shortestSong); }

/// In tens, so that a run of a second is worth nothing.
int RunPay::DiamondsFor(const RunScore& score, float progress, float songSeconds) {
    const auto grade = float(GradeOf(progress));
    const float played = progress < 1 ? std::min(grade, progress / aGrade) : grade;
    const float grades = std::min(WorthOf(songSeconds) * played, float(score.Landings()) / aGradeLands);
    return int(grades * 10 + 0.001f) * gemsAGrade / 10;
}
