#include "level/Simulation.h"

#include <algorithm>

namespace {

constexpr float secondsPerFrame = 1 / 60.0f;

} // namespace

/// The path eases from block to block and reaches each one shortly before the landing.
float Simulation::PathAt(const LevelRun& run, float clock) {
    const auto placeOf = [](const NotePoint& point) { return Road::PlaceOf(point, point.landTime).x; };
    const auto next = std::ranges::upper_bound(run.points, clock, {}, &NotePoint::landTime);
    const bool isFirst = next == run.points.begin();
    const float from = isFirst ? 0 : placeOf(*std::prev(next));
    const float start = isFirst ? 0 : std::prev(next)->leaveTime;
    if (next == run.points.end()) return from;
    const float share = (clock - start) / std::max(secondsPerFrame, next->landTime - start);
    return glm::mix(from, placeOf(*next), glm::smoothstep(0.0f, 0.8f, share));
}

float Simulation::FingerAt(const LevelRun& run, float clock, float steeringSpeed, float frameSeconds) {
    // In each frame, the ball closes only 30% of its distance to the finger, so the finger has to be ahead of the ball.
    const float now = PathAt(run, clock), before = PathAt(run, clock - frameSeconds);
    return 0.5f + (now + (now - before) * 0.7f / 0.3f) / steeringSpeed;
}

Simulation::Result Simulation::Simulate(std::span<const ChartNote> notes, int lives, const Steer& steer,
                                        SongData::Mode mode) {
    LevelRun run;
    run.Start(notes, {.mode = mode}, lives);
    Result result;
    float clock = 0;
    for (int frames = 0; run.state == LevelRun::State::Playing; clock = float(++frames) * secondsPerFrame) {
        const Finger touch{.position = {steer(run, clock), 0}, .phase = Finger::Moved};
        run.Steer({&touch, 1}, 1, LevelSettings::usualSteeringSpeed, secondsPerFrame);
        while (run.NextLanding(clock)) ++result.landings;
        if (run.state != LevelRun::State::Dead) continue;
        result.falls.push_back(run.points[size_t(run.target)].noteId);
        frames = int(run.Revive(lives) / secondsPerFrame);
    }
    result.score = run.score;
    result.seconds = clock;
    return result;
}
