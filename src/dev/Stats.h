#pragma once
#include <vector>

/// Measures a run frame by frame, and prints the results as `name: value`.
class Stats {
public:
    Stats();
    void Frame();
    void Print() const;

private:
    double started, last = 0;
    double firstFrame = 0, ready = 0, levelLoadStart = 0, levelLoadSeconds = 0;
    std::vector<double> gameMs, frameSeconds, clockErrorMs;
    long allocations = 0;
    int calls = 0, triangles = 0;
};
