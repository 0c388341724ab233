#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Job.h"
#include "engine/sound/Clip.h"
#include "engine/sound/Sound.h"

#include <filesystem>
#include <memory>
#include <span>
#include <string>

/// Sound files of any kind. What cannot be read gives a reason.
///
///     auto click = AudioFile::Read("click.flac");
///     if (!click.clip) Log::Warning("click.flac: {}", click.error);
///
/// Short sounds only: songs load beside the game, see Songs.h.
namespace AudioFile {

/// No sound may last longer, in seconds.
constexpr double longest = 15 * 60;
constexpr std::string_view tooLong = "it lasts longer than 15 minutes"; ///< the error that says so

/// What the makers of a file wrote into it, as far as they did: one line each, and a picture as a JPEG or PNG file.
struct Tags {
    std::string title, artist, cover;
    FIELDS(title, artist)
};
Tags ReadTags(const std::filesystem::path& file);

struct Result {
    std::shared_ptr<const Clip> clip;
    std::string error;
};
/// Decodes the whole file, to the card's rate or, with 0, at its own. Inside a `Job` it tells how far it is, up to
/// `share` where more work follows.
Result Read(const std::filesystem::path& file, int rate = Sound::rate, JobStatus* status = nullptr,
            float share = 0.99f);

/// A wave file of these samples; those of all channels at one moment stand together.
std::string ToWave(std::span<const int16_t> samples, int channels, int rate);

} // namespace AudioFile
