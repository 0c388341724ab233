#pragma once
#include <vector>

/// Measures every frame, and prints the results as `name: value`.
class Stats {
public:
    Stats();
    void MeasureFrame();
    void Print() const;

private:
    double startTime, lastFrameTime = 0;
    double firstFrameSeconds = 0, readySeconds = 0, levelLoadStart = 0, levelLoadSeconds = 0;
    std::vector<double> gameMs, frameSeconds, clockErrorMs;
    long allocations = 0;
    int maxDrawCalls = 0, maxTriangles = 0;
};
