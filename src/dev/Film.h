#pragma once
#include "engine/base/Maths.h"

#include <cstdint>
#include <filesystem>
#include <vector>

/// Keeps what a run looks and sounds like: a picture every 50 ms, half as large as the screen, and at the end its
/// sound. Only a run without a sound card can be listened to.
class Film {
public:
    Film(std::filesystem::path folder, ivec2 size) : folder(std::move(folder)), size(size / 2) {}

    void Frame();
    void End() const;

private:
    std::filesystem::path folder;
    ivec2 size;
    int pictures = 0;
    std::vector<int16_t> sound;
};
