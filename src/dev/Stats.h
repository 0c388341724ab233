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
    double firstPicture = 0, ready = 0, loadBegun = 0, levelLoad = 0;
    std::vector<double> game, shown, apart;
    long allocations = 0;
    int calls = 0, triangles = 0;
};
