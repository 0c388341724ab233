#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Job.h"
#include "engine/sound/Clip.h"
#include "engine/sound/Sound.h"

#include <filesystem>
#include <memory>
#include <span>
#include <string>

/// Reads sound files of any format. If a file can't be read, the result contains the reason.
///
///     auto click = AudioFile::Read("click.flac");
///     if (!click.clip) Log::Warning("click.flac: {}", click.error);
///
/// Reading a whole song takes seconds. `Recordings` does it in the background.
namespace AudioFile {

constexpr double maxSeconds = 15 * 60;
constexpr std::string_view tooLong = "it lasts longer than 15 minutes"; ///< the error for longer files
constexpr std::string_view empty = "the file is empty";
constexpr std::string_view incomplete = "the file is incomplete"; ///< errors for incomplete files start with this

/// Title and artist, one line each, and the cover as a JPEG or PNG file. Empty if the file doesn't have them.
struct Tags {
    std::string title, artist, cover;
    FIELDS(title, artist)
};
Tags ReadTags(const std::filesystem::path& file);

struct Result {
    std::shared_ptr<const Clip> clip;
    std::string error;
};
/// Decodes a whole file. A rate of 0 keeps the file's own rate. `status` shows the progress, which stops at
/// `maxProgress` to leave room for the job's other work.
Result Read(const std::filesystem::path& file, int rate = Sound::rate, JobStatus* status = nullptr,
            float maxProgress = 0.99f);

/// Returns the bytes of a WAV file. `samples` are interleaved.
std::string ToWave(std::span<const int16_t> samples, int channels, int rate);

} // namespace AudioFile
