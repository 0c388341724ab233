#pragma once
#include "engine/base/Maths.h"

#include <cstdint>
#include <filesystem>
#include <vector>

/// Saves a screenshot at half size every 50 ms, and the sound at the end. It can only record sound if the game runs
/// without a sound card.
class Film {
public:
    Film(std::filesystem::path folder, ivec2 size) : folder(std::move(folder)), size(size / 2) {}

    void Capture();
    void End() const;

private:
    std::filesystem::path folder;
    ivec2 size;
    int screenshots = 0;
    std::vector<int16_t> sound;
};
