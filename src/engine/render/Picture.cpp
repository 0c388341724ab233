/*
 * Decodes image files into upright RGBA pixels with FFmpeg, and shrinks, blurs and saves such
 * pictures. `Decode` passes a frame through three steps: `ReadFrame` unpacks it, `ToRgba` converts
 * its pixel format, and `Turned` copies it in the direction that the camera noted. A failed step
 * yields an empty frame, which the next one passes on, so `Decode` needs a single check. The
 * FFmpeg objects are held by smart pointers and are freed on every return.
 */
#include "engine/render/Picture.h"

#include "engine/base/Log.h"
#include "engine/store/Files.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libswscale/swscale.h>
}

#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

namespace {

using RawFrame = std::unique_ptr<AVFrame, decltype([](AVFrame* frame) { av_frame_free(&frame); })>;
using Packet = std::unique_ptr<AVPacket, decltype([](AVPacket* packet) { av_packet_free(&packet); })>;
using Decoder = std::unique_ptr<AVCodecContext, decltype([](AVCodecContext* one) { avcodec_free_context(&one); })>;
using Converter = std::unique_ptr<SwsContext, decltype([](SwsContext* one) { sws_freeContext(one); })>;

/// Finds the decoder by the first bytes of a file, because many images have the wrong ending.
const AVCodec* DecoderFor(std::string_view file) {
    // Only the start is compared. Other kinds of files also begin with RIFF, so a match doesn't
    // prove that the decoder can read the file.
    constexpr std::pair<std::string_view, AVCodecID> formats[] = {{"\x89PNG", AV_CODEC_ID_PNG},
                                                                  {"\xFF\xD8", AV_CODEC_ID_MJPEG},
                                                                  {"RIFF", AV_CODEC_ID_WEBP},
                                                                  {"GIF8", AV_CODEC_ID_GIF},
                                                                  {"BM", AV_CODEC_ID_BMP}};
    for (auto& [start, codec] : formats)
        if (file.starts_with(start)) return avcodec_find_decoder(codec);
    return nullptr;
}

/// Returns the image in its own pixel format, or nullptr.
RawFrame ReadFrame(std::span<const uint8_t> file) {
    constexpr int64_t maxPixels = 120'000'000; // the largest photos of most phones
    av_log_set_level(AV_LOG_QUIET);
    const AVCodec* codec = DecoderFor({reinterpret_cast<const char*>(file.data()), file.size()});
    const Decoder decoder(avcodec_alloc_context3(codec));
    const Packet packet(av_packet_alloc());
    // The limits have to be set before `avcodec_open2`. The decoder's context may be created with
    // a null codec; the check for an unknown format follows below.
    decoder->max_pixels = maxPixels;
    decoder->err_recognition = AV_EF_EXPLODE; // otherwise, the missing part of an unfinished download would be green
    if (!codec || avcodec_open2(decoder.get(), codec, nullptr) < 0 || av_new_packet(packet.get(), int(file.size())) < 0)
        return {};
    // The file is copied because FFmpeg's decoders may read a little beyond the end of their
    // input, and `av_new_packet` adds the padding for that.
    std::ranges::copy(file, packet->data);
    RawFrame frame(av_frame_alloc());
    if (avcodec_send_packet(decoder.get(), packet.get()) < 0 || avcodec_receive_frame(decoder.get(), frame.get()) < 0)
        return {};
    return frame;
}

RawFrame ToRgba(RawFrame from) {
    if (!from || from->format == AV_PIX_FMT_RGBA) return from;
    const Converter converter(sws_getContext(from->width, from->height, AVPixelFormat(from->format), from->width,
                                             from->height, AV_PIX_FMT_RGBA, SWS_BILINEAR | SWS_FULL_CHR_H_INT, nullptr,
                                             nullptr, nullptr));
    RawFrame frame(av_frame_alloc());
    // `sws_scale_frame` allocates the pixels of the new frame. Copying the properties keeps the
    // display matrix, without which `Decode` would leave photos lying on their side.
    if (!converter || sws_scale_frame(converter.get(), frame.get(), from.get()) < 0 ||
        av_frame_copy_props(frame.get(), from.get()) < 0)
        return {};
    return frame;
}

/// Copies the pixels of a frame, turned and mirrored by a display matrix.
Picture Turned(const AVFrame& frame, const int32_t* matrix) {
    // Entries 0 and 1 tell where the x axis of the stored image points, entries 3 and 4 the same
    // for its y axis. If entry 0 is 0, x has become vertical: a quarter turn. A negative entry
    // means that this axis is read backwards.
    const bool isOnSide = matrix[0] == 0;
    const bool fromRight = std::min(matrix[0], matrix[1]) < 0, fromBelow = std::min(matrix[3], matrix[4]) < 0;
    // A line can be longer than its visible pixels, so rows are found by `linesize`, not by the
    // width.
    const ptrdiff_t line = frame.linesize[0];
    const uint8_t* corner =
        frame.data[0] + (fromRight ? 4 * (frame.width - 1) : 0) + (fromBelow ? line * (frame.height - 1) : 0);
    ptrdiff_t right = fromRight ? -4 : 4, down = fromBelow ? -line : line;
    Picture picture{{frame.width, frame.height}, std::vector<uint8_t>(size_t(frame.width) * frame.height * 4)};
    // For a quarter turn, a step to the right in the result moves along a column of the source.
    // With the entries 0, 1, -1, 0, a 4 × 3 image becomes 3 × 4, and its first row is the source's
    // left column from bottom to top.
    if (isOnSide) {
        std::swap(right, down);
        std::swap(picture.size.x, picture.size.y);
    }
    auto* to = picture.pixels.data();
    for (int y = 0; y < picture.size.y; ++y)
        for (int x = 0; x < picture.size.x; ++x, to += 4) std::copy_n(corner + y * down + x * right, 4, to);
    return picture;
}

} // namespace

std::optional<Picture> Picture::Decode(std::span<const uint8_t> file) {
    const RawFrame frame = ToRgba(ReadFrame(file));
    if (!frame) return {};
    // `Turned` looks only at entries 0, 1, 3 and 4, and only at their signs and zeros, so five
    // small numbers are enough.
    constexpr int32_t upright[] = {1, 0, 0, 0, 1};
    const auto* camera = av_frame_get_side_data(frame.get(), AV_FRAME_DATA_DISPLAYMATRIX);
    return Turned(*frame, camera ? reinterpret_cast<const int32_t*>(camera->data) : upright);
}

Picture Picture::Half() const {
    // An odd last column or row is dropped: 5 pixels become 2. A side of 1 pixel becomes 0, which
    // leaves the picture empty.
    Picture half{size / 2, {}};
    half.pixels.resize(size_t(half.size.x) * half.size.y * 4);
    auto* to = half.pixels.data();
    for (int y = 0; y < half.size.y; ++y)
        for (int x = 0; x < half.size.x; ++x) {
            auto* upper = &pixels[(size_t(2 * y) * size.x + 2 * x) * 4];
            auto* lower = upper + size_t(size.x) * 4;
            // Adding 2 rounds to the nearest value: 10, 10, 11 and 11 give 44 / 4 = 11 instead of
            // 10.
            for (int i = 0; i < 4; ++i) *to++ = uint8_t((upper[i] + upper[i + 4] + lower[i] + lower[i + 4] + 2) / 4);
        }
    return half;
}

Picture Picture::Blurred(int reach, int times) const {
    Picture blurred = *this, before;
    // blurs all rows or all columns; `step` is the distance between the pixels of a line, `next` between two lines
    const auto blur = [&](int step, int length, int next, int count) {
        // Reads from a copy, because pixels that are already blurred would otherwise flow into
        // their neighbours.
        before.pixels = blurred.pixels;
        for (int line = 0; line < count; ++line)
            for (int i = 0; i < length; ++i) {
                // Near the border, the average covers only the pixels that exist. With a reach of
                // 2, the first pixel of a long line uses 3 pixels instead of 5, so edges don't
                // darken.
                const int from = std::max(i - reach, 0), to = std::min(i + reach, length - 1), many = to - from + 1;
                for (int colour = 0; colour < 4; ++colour) {
                    int sum = 0;
                    for (int k = from; k <= to; ++k)
                        sum += before.pixels[size_t((line * next + k * step) * 4 + colour)];
                    blurred.pixels[size_t((line * next + i * step) * 4 + colour)] = uint8_t((sum + many / 2) / many);
                }
            }
    };
    for (int i = 0; i < times && reach > 0; ++i) {
        // Rows first and then columns gives the average of a whole square, with far fewer
        // additions than visiting the square for each pixel.
        blur(1, size.x, size.x, size.y);
        blur(size.x, size.y, 1, size.x);
    }
    return blurred;
}

bool Picture::Save(const std::string& path) const {
    // The PNG is built in memory first, so nothing is written if encoding fails. The encoder may
    // hand over its output in several pieces.
    std::string file;
    const auto append = [](void* to, void* bytes, int count) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(bytes), size_t(count));
    };
    if (size.x > 0 && size.y > 0 &&
        stbi_write_png_to_func(append, &file, size.x, size.y, 4, pixels.data(), size.x * 4) && Files::Write(path, file))
        return true;
    Log::Error("{}: can't save the image", path);
    return false;
}
