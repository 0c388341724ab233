/*
 * Reads tags and sound from files with FFmpeg, and packs samples as WAV data. Reading starts with
 * a Reader, which opens the file, picks the audio stream and throws a ReadError at the first
 * problem. Decode sends that stream's packets through the decoder to a Converter, which appends
 * 16-bit stereo, and it watches for cancelling, excessive length and damage on the way. ReadTags
 * and Read catch the ReadError, and return empty tags or its text.
 */
#include "engine/sound/AudioFile.h"

#include "engine/base/Letters.h"
#include "engine/base/Numbers.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
}

namespace AudioFile {
namespace {

/// Says why a file can't be read.
struct ReadError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

template <auto free>
struct Free {
    // FFmpeg's functions for freeing expect the address of a pointer, so that they can set it to
    // null. Here that is the local copy.
    template <class T>
    void operator()(T* what) const {
        free(&what);
    }
};

/// Returns true if a WAV file is shorter than its header says. Other checks miss this.
bool IsIncomplete(AVIOContext& wave) {
    const uint32_t kind = avio_rb32(&wave), size = avio_rl32(&wave);
    avio_seek(&wave, 0, SEEK_SET);
    constexpr uint32_t riff = 0x52494646; // the letters "RIFF"
    // A size of 0xffffffff means that the writer didn't know the length. The 2% tolerance lets
    // small differences pass: if the header says 1,000,000 bytes, a file of 990,000 is accepted
    // and one of 970,000 isn't.
    return kind == riff && size != 0xffffffff && double(avio_size(&wave)) < 0.98 * size;
}

/// Returns the format of a file that begins with an ID3 tag, as most MP3 files do. Returns nullptr for other files, and
/// if it isn't sure. Without this, libavformat would search the whole tag, which takes long if it has a large cover.
const AVInputFormat* FormatAfterTag(AVIOContext& file) {
    constexpr uint32_t id3 = 0x494433; // the letters "ID3"
    const AVInputFormat* format = nullptr;
    if (avio_rb24(&file) == id3) {
        avio_skip(&file, 3); // version and flags
        int64_t length = 0;
        // Each byte of the tag's length holds only 7 bits, so 0, 0, 2, 1 means 2 * 128 + 1 = 257.
        for (int i = 0; i < 4; ++i) length = length << 7 | avio_r8(&file);
        avio_skip(&file, length);
        constexpr size_t maxBytes = 8192;
        // FFmpeg may read a little beyond the data while probing, and expects zeros there.
        std::vector<uint8_t> bytes(maxBytes + AVPROBE_PADDING_SIZE);
        const int count = std::max(0, avio_read(&file, bytes.data(), maxBytes));
        const AVProbeData sound{.filename = "", .buf = bytes.data(), .buf_size = count, .mime_type = nullptr};
        // Only a format with a higher score than this is returned. Otherwise the result stays
        // nullptr, and avformat_open_input probes the file itself.
        int minScore = AVPROBE_SCORE_RETRY;
        format = av_probe_input_format2(&sound, true, &minScore);
    }
    avio_seek(&file, 0, SEEK_SET);
    return format;
}

// The order of the members matters: they are destroyed from last to first, so the decoder and the
// format are gone before the bytes that the format reads from.
struct Reader {
    std::unique_ptr<AVIOContext, Free<avio_closep>> bytes;
    std::unique_ptr<AVFormatContext, Free<avformat_close_input>> format;
    std::unique_ptr<AVCodecContext, Free<avcodec_free_context>> decoder;
    AVStream* stream = nullptr;

    explicit Reader(const std::filesystem::path& file) {
        av_log_set_level(AV_LOG_QUIET);
        std::error_code failure;
        if (!std::filesystem::is_regular_file(file, failure)) throw ReadError("there is no such file");
        if (std::filesystem::file_size(file, failure) == 0) throw ReadError(std::string(empty));

        AVIOContext* opened = nullptr;
        // The prefix keeps FFmpeg from taking a colon in the path for the end of a protocol's
        // name.
        if (avio_open(&opened, ("file:" + file.string()).c_str(), AVIO_FLAG_READ) < 0)
            throw ReadError("the file can't be read");
        bytes.reset(opened);
        if (IsIncomplete(*opened)) throw ReadError(std::string(incomplete));

        AVFormatContext* context = avformat_alloc_context();
        context->pb = opened;
        AVDictionary* options = nullptr;
        av_dict_set(&options, "protocol_whitelist", "none", 0); // a playlist must not open any other file
        const int result = avformat_open_input(&context, nullptr, FormatAfterTag(*opened), &options);
        av_dict_free(&options);
        if (result < 0) throw ReadError("this is not a sound file");
        // Takes ownership only now, because avformat_open_input frees the context itself if it
        // fails.
        format.reset(context);

        if (avformat_find_stream_info(context, nullptr) < 0) throw ReadError("the file is damaged");
        const AVCodec* codec = nullptr;
        const int found = av_find_best_stream(context, AVMEDIA_TYPE_AUDIO, -1, -1, &codec, 0);
        if (found < 0) throw ReadError("the file contains no sound");
        stream = context->streams[found];
        // Skipping the other streams saves time. If only the total length is known, they are kept,
        // because Decode then needs to see where the last of them ends.
        for (unsigned i = 0; i < context->nb_streams; ++i)
            if (int(i) != found && hasOwnLength()) context->streams[i]->discard = AVDISCARD_ALL;

        decoder.reset(avcodec_alloc_context3(codec));
        if (avcodec_parameters_to_context(decoder.get(), stream->codecpar) < 0 ||
            avcodec_open2(decoder.get(), codec, nullptr) < 0)
            throw ReadError("the file is damaged");
        decoder->pkt_timebase = stream->time_base;
    }

    /// False if the file only says how long all of its streams are together, such as picture and sound.
    bool hasOwnLength() const { return stream->duration > 0; }
    double seconds() const {
        // A stream counts in its own unit, so 441,000 at 1/44,100 are 10 seconds, while the file's
        // length is in microseconds. An unknown length is negative and becomes 0.
        const double length = hasOwnLength() ? double(stream->duration) * av_q2d(stream->time_base)
                                             : double(format->duration) / AV_TIME_BASE;
        return std::max(0.0, length);
    }
    bool isLengthEstimated() const { return format->duration_estimation_method == AVFMT_DURATION_FROM_BITRATE; }

    /// Returns the exact length in seconds. Reads the whole file, which can take minutes on a slow drive. Afterwards,
    /// the sound can't be decoded, because going back to the start would skip parts of some files.
    double Measure(JobStatus& status, float maxProgress) {
        // Adds up the lengths of the audio packets without decoding them, and takes the progress
        // from the position in the file.
        const std::unique_ptr<AVPacket, Free<av_packet_free>> packet(av_packet_alloc());
        constexpr double maxPacketSeconds = 10; // recorded radio can contain packets with a wrong length
        double length = 0;
        for (; av_read_frame(format.get(), packet.get()) >= 0; av_packet_unref(packet.get())) {
            const double seconds = double(packet->duration) * av_q2d(stream->time_base);
            if (packet->stream_index == stream->index && std::abs(seconds) < maxPacketSeconds) length += seconds;
            status.progress = maxProgress * float(avio_tell(bytes.get())) / float(avio_size(bytes.get()));
            if (status.isCancelled) throw ReadError("cancelled");
            if (length > maxSeconds) throw ReadError(std::string(tooLong));
        }
        return length;
    }
};

/// Converts decoded sound to 16-bit stereo at one rate.
struct Converter {
    int rate;
    std::vector<int16_t> stereo;
    std::unique_ptr<SwrContext, Free<swr_free>> context;
    // No frame has these values, so the first one calls Begin.
    int fromRate = 0, fromFormat = -1, fromChannels = 0;

    void Add(const AVFrame& frame) {
        // The format can change in the middle of a file, and each change needs a new context.
        if (frame.sample_rate != fromRate || frame.format != fromFormat || frame.ch_layout.nb_channels != fromChannels)
            Begin(frame);
        Convert(frame.nb_samples, const_cast<const uint8_t**>(frame.extended_data));
    }

    void Finish() {
        // The resampler holds back some samples, and a call without input fetches them. Before the
        // first frame there is no context and nothing to fetch.
        if (context) Convert(0, nullptr);
    }

private:
    void Begin(const AVFrame& frame) {
        // Fetches the rest of the old context before it is replaced, or the sound would lose a few
        // samples at the change.
        Finish();
        AVChannelLayout from{}, to{};
        av_channel_layout_default(&to, 2);
        // Layouts that are invalid or in an unusual order are replaced by the usual one for that
        // number of channels.
        if (av_channel_layout_check(&frame.ch_layout) && frame.ch_layout.order == AV_CHANNEL_ORDER_NATIVE)
            av_channel_layout_copy(&from, &frame.ch_layout);
        else
            av_channel_layout_default(&from, frame.ch_layout.nb_channels);
        SwrContext* made = nullptr;
        swr_alloc_set_opts2(&made, &to, AV_SAMPLE_FMT_S16, rate, &from, AVSampleFormat(frame.format), frame.sample_rate,
                            0, nullptr);
        context.reset(made);
        constexpr double both[] = {1, 1};
        // Copies mono sound to both sides at full volume. The matrix must be set before swr_init.
        if (made && from.nb_channels == 1) swr_set_matrix(made, both, 1);
        if (!made || swr_init(made) < 0) throw ReadError("the file is damaged");
        fromRate = frame.sample_rate;
        fromFormat = frame.format;
        fromChannels = frame.ch_layout.nb_channels;
    }

    void Convert(int count, const uint8_t** samples) {
        const size_t before = stereo.size();
        // Makes room for the largest possible result, and afterwards cuts the vector to what was
        // really made. Sizes here count single values, while FFmpeg counts pairs of left and
        // right, hence the factor 2.
        stereo.resize(before + 2 * size_t(std::max(0, swr_get_out_samples(context.get(), count))));
        auto* out = reinterpret_cast<uint8_t*>(stereo.data() + before);
        const int made = swr_convert(context.get(), &out, int((stereo.size() - before) / 2), samples, count);
        stereo.resize(before + 2 * size_t(std::max(0, made)));
    }
};

std::string TagOf(const Reader& reader, const char* name) {
    // Some formats store the tags with the audio stream.
    const AVDictionaryEntry* tag = nullptr;
    // The file's own tags come first, and the stream's are used only if the name is missing there.
    for (const AVDictionary* tags : {reader.format->metadata, reader.stream->metadata})
        if (!tag) tag = av_dict_get(tags, name, nullptr, 0);
    if (!tag) return {};

    constexpr size_t maxLineLength = 100;
    const std::string_view bytes = tag->value;
    std::u32string line;
    if (Letters::IsUtf8(bytes))
        line = Letters::Characters(bytes);
    else // Old files use Latin-1, where each byte is a character.
        for (const char byte : bytes) line += char32_t(uint8_t(byte));
    // Line breaks and other control characters become spaces, so that the text stays on one line.
    std::ranges::replace_if(line, [](char32_t letter) { return letter < ' '; }, U' ');
    // Cutting characters instead of bytes can't split a letter that takes several bytes in UTF-8.
    line.resize(std::min(line.size(), maxLineLength));
    return std::string(Numbers::Trim(Letters::Text(line)));
}

/// Returns the first image that `Picture` can read.
std::string CoverOf(const AVFormatContext& format) {
    constexpr AVCodecID readable[] = {AV_CODEC_ID_MJPEG, AV_CODEC_ID_PNG, AV_CODEC_ID_WEBP, AV_CODEC_ID_GIF,
                                      AV_CODEC_ID_BMP};
    for (const AVStream* stream : std::span(format.streams, format.nb_streams))
        if (stream->disposition & AV_DISPOSITION_ATTACHED_PIC &&
            std::ranges::count(readable, stream->codecpar->codec_id) > 0)
            return {reinterpret_cast<const char*>(stream->attached_pic.data), size_t(stream->attached_pic.size)};
    return {};
}

// If `rate` is 0, it is set to the file's own rate, which the caller then also needs for the clip.
std::vector<int16_t> Decode(const std::filesystem::path& file, int& rate, JobStatus& status, float maxProgress) {
    const Reader reader(file);
    if (rate == 0) rate = reader.decoder->sample_rate;
    // An estimated length can be far off, so it is measured with a second Reader, which can't be
    // used for decoding afterwards. Measuring gets the first half of the progress: with a
    // `maxProgress` of 0.8 it ends near 0.4, and decoding continues from there.
    const double expected =
        reader.isLengthEstimated() ? Reader(file).Measure(status, maxProgress / 2) : reader.seconds();
    const float progressBefore = status.progress;
    if (expected > maxSeconds) throw ReadError(std::string(tooLong));
    // Allows one second more than the maximum, in single values of which each moment has two.
    const auto limit = size_t((maxSeconds + 1) * rate * 2);
    Converter converter{.rate = rate, .stereo = {}, .context = {}};
    // Reserving the expected length avoids copying while the sound grows. For 180 seconds at
    // 44,100 Hz that is 181 * 44,100 * 2 = 15,964,200 values.
    converter.stereo.reserve(std::min(limit, size_t((expected + 1) * rate * 2)));

    const std::unique_ptr<AVPacket, Free<av_packet_free>> packet(av_packet_alloc());
    const std::unique_ptr<AVFrame, Free<av_frame_free>> frame(av_frame_alloc());
    int good = 0, bad = 0;
    double end = 0; // when the last packet of any stream ends, in seconds
    const auto decode = [&](const AVPacket* from) {
        if (avcodec_send_packet(reader.decoder.get(), from) < 0) ++bad;
        // A packet can give no frame, one or several, so this asks until the decoder wants more
        // input, has reached its end or fails.
        for (int result = 0; (result = avcodec_receive_frame(reader.decoder.get(), frame.get())) != AVERROR(EAGAIN);) {
            if (result == AVERROR_EOF) break;
            if (result < 0) {
                ++bad;
                break;
            }
            ++good;
            converter.Add(*frame);
        }
    };
    while (av_read_frame(reader.format.get(), packet.get()) >= 0) {
        const AVStream& from = *reader.format->streams[packet->stream_index];
        end = std::max(end, double(packet->pts + packet->duration) * av_q2d(from.time_base));
        if (&from == reader.stream) decode(packet.get());
        av_packet_unref(packet.get());
        if (status.isCancelled) throw ReadError("cancelled");
        // Checked here too, because the length stated by the file may be wrong or missing.
        if (converter.stereo.size() > limit) throw ReadError(std::string(tooLong));
        // Without an expected length there is nothing to compare with, and the division would be
        // by zero.
        if (expected > 0)
            status.progress = std::lerp(progressBefore, maxProgress,
                                        std::min(1.0f, float(double(converter.stereo.size()) / (expected * rate * 2))));
    }
    // An empty packet makes the decoder hand out the frames it still holds. This must come before
    // Finish, which empties the converter after them.
    decode(nullptr);
    converter.Finish();

    const double seconds = double(converter.stereo.size()) / 2 / rate;
    // A few damaged packets are tolerated, as long as at least as many frames were good.
    if (bad > good) throw ReadError("the file is damaged");
    // Up to half a second or 2% may be missing, whichever is more: a file of 20 seconds must reach
    // 19.5, and one of 200 must reach 196. `end` counts as well, because the sound may rightly
    // stop before the picture does.
    if (!reader.isLengthEstimated() && std::max(seconds, end) < expected - std::max(0.5, expected / 50))
        throw ReadError(fmt::format("{}: it ends after {:.1f} of {:.1f} seconds", incomplete, seconds, expected));
    // Nothing was decoded and nothing failed, since any failure without a good frame has already
    // been reported as damage.
    if (good == 0) throw ReadError(std::string(empty));
    // A member isn't moved automatically on return, so without this the whole sound would be
    // copied.
    return std::move(converter.stereo);
}

} // namespace

Tags ReadTags(const std::filesystem::path& file) {
    try {
        const Reader reader(file);
        return {TagOf(reader, "title"), TagOf(reader, "artist"), CoverOf(*reader.format)};
    } catch (const ReadError&) {
        // A file that can't be read looks the same as one without tags, so callers learn the
        // reason only from Read.
        return {};
    }
}

Result Read(const std::filesystem::path& file, int rate, JobStatus* status, float maxProgress) {
    JobStatus own;
    try {
        // Decode replaces a rate of 0 in this function's own copy, so it has to run before the
        // clip is made with that rate.
        auto stereo = Decode(file, rate, status ? *status : own, maxProgress);
        return {.clip = std::make_shared<Clip>(file.stem().string(), rate, std::move(stereo)), .error = {}};
    } catch (const ReadError& error) {
        return {.clip = nullptr, .error = error.what()};
    }
}

std::string ToWave(std::span<const int16_t> samples, int channels, int rate) {
    // Copies the value as it lies in memory. WAV wants the lowest byte first, so this relies on a
    // processor that stores numbers that way.
    const auto bytes = [](auto value) { return std::string(reinterpret_cast<const char*>(&value), sizeof value); };
    const auto length = uint32_t(samples.size_bytes());
    // The size after "RIFF" leaves out the first 8 bytes of the 44-byte header, hence 36. At
    // 44,100 Hz in stereo, the header states 176,400 bytes per second and 4 bytes for each pair of
    // samples.
    std::string wave = "RIFF" + bytes(36 + length) + "WAVEfmt " + bytes(uint32_t(16)) + bytes(uint16_t(1)) +
                       bytes(uint16_t(channels)) + bytes(uint32_t(rate)) + bytes(uint32_t(2 * channels * rate)) +
                       bytes(uint16_t(2 * channels)) + bytes(uint16_t(16)) + "data" + bytes(length);
    return wave.append(reinterpret_cast<const char*>(samples.data()), length);
}

} // namespace AudioFile
