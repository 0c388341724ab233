/*
 * Records the running game as numbered pictures and one sound file. Capture collects sound on each
 * call but saves a picture only when one is due, and End writes the collected sound.
 */
#include "dev/Film.h"

#include "engine/Loop.h"
#include "engine/render/Screen.h"
#include "engine/sound/AudioFile.h"
#include "engine/store/Files.h"
#include "engine/time/Time.h"

#include <fmt/format.h>

#include <algorithm>

void Film::Capture() {
    constexpr double intervalSeconds = 0.05;
    // Clamped first, because a louder sample would not fit into 16 bits.
    for (const float sample : Sound::LastOutput()) sound.push_back(int16_t(std::clamp(sample, -1.0f, 1.0f) * 32767));
    // The due time comes from the number of pictures, so delays don't add up: picture 3 is due at
    // 0.15 s.
    if (Time::real < screenshots * intervalSeconds) return;
    if (screenshots == 0) std::filesystem::create_directories(folder);
    Screen::Capture(size, [] { Loop::OnDraw()(); }).Save(folder / fmt::format("{:05}.png", screenshots++));
}

void Film::End() const {
    if (!sound.empty()) Files::Write(folder / "sound.wav", AudioFile::ToWave(sound, 2, Sound::rate));
}
