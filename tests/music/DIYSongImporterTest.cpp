#include "music/DIYSongImporter.h"

#include "engine/base/Job.h"
#include "engine/store/Files.h"
#include "level/ChartNote.h"
#include "music/Rhythm.h"

#include <gtest/gtest.h>

namespace {

template <class T>
std::string Bytes(T value) {
    return {reinterpret_cast<const char*>(&value), sizeof value};
}

/// A wave file of 16 bits, every channel alike.
std::string Wave(const Rhythm& rhythm, uint16_t channels = 1) {
    std::string data;
    for (const float sample : rhythm.samples)
        for (int i = 0; i < channels; ++i) data += Bytes(int16_t(std::clamp(sample, -1.0f, 1.0f) * 32767));
    const auto rate = uint32_t(rhythm.rate);
    return "RIFF" + Bytes(uint32_t(36 + data.size())) + "WAVEfmt " + Bytes(uint32_t(16)) + Bytes(uint16_t(1)) +
           Bytes(channels) + Bytes(rate) + Bytes(rate * channels * 2) + Bytes(uint16_t(channels * 2)) +
           Bytes(uint16_t(16)) + "data" + Bytes(uint32_t(data.size())) + data;
}

Rhythm Band(double seconds, int rate) {
    Rhythm rhythm(seconds, rate);
    for (double time = 0; time < seconds; time += 0.5) rhythm.Drum(time, 180, 0.5f, 0.5f, 0.05);
    return rhythm;
}

TEST(DIYSongImporter, EveryFileBecomesASongOrAReason) {
    const std::string song = Wave(Band(31, 8000));
    const std::tuple<const char*, std::string, const char*> cases[] = {
        {"song.wav", song, ""},
        {"名前 \"öäü\" مرحبا.wav", song, ""},
        {"six channels.mp3", Wave(Band(31, 8000), 6), ""},
        {"rain.wav",
         [] {
             Rhythm rain(40, 8000);
             rain.Hiss(0.2f);
             return Wave(rain);
         }(),
         ""},
        {"short.wav", Wave(Band(29.9, 8000)), "own_song_short"},
        {"long.wav", Wave(Rhythm(901, 4000)), "own_song_long"},
        {"silent.wav", Wave(Rhythm(31, 8000)), "own_song_failed"},
        {"cut off.wav", song.substr(0, song.size() / 2), "own_song_unreadable"},
        {"empty.ogg", "", "own_song_unreadable"},
        {"letter.mp3", "Dear Anselm, the lamps are lit.", "own_song_unreadable"},
    };
    const auto folder = std::filesystem::path(testing::TempDir()) / "own songs";
    Files::Remove(folder);
    for (const auto& [name, bytes, problem] : cases) {
        ASSERT_TRUE(Files::Write(folder / name, bytes));
        JobSide side;
        const auto made = DIYSongImporter::Import(folder / name, side, folder / "charts");
        EXPECT_EQ(problem, made.problem) << name << ": " << made.details;
        const auto text = Files::Read(folder / "charts" / (made.name + ".txt"));
        EXPECT_EQ(made.problem.empty(), text.has_value()) << name;
        if (!text) continue;
        const auto chart = ReadChart(*text);
        EXPECT_EQ(made.notes.size(), chart.notes.size()) << name;
        EXPECT_TRUE(chart.complaints.empty()) << name << ": " << chart.complaints.front();
    }
    Files::Remove(folder);
}

} // namespace
