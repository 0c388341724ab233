/*
 * Decodes images built in memory and checks their size, direction and colours. Photo encodes a
 * JPEG with two marked corners, Insert slips extra segments into it, and Corner tells where a
 * colour ended up after decoding. This way a turned or mirrored result shows as a different pair
 * of corners. The other formats are tiny files written out as strings.
 */
#include "engine/render/Picture.h"

#include <gmock/gmock.h>

#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

namespace {

using Bytes = std::vector<uint8_t>;

// A JPEG begins with a two-byte start marker, which has to stay in front of every segment.
void Insert(Bytes& file, std::string_view segment) { file.insert(file.begin() + 2, segment.begin(), segment.end()); }

/// A black JPEG of 32 × 16 pixels, with a red corner at the upper left and a green one at the upper right.
Bytes Photo() {
    Bytes pixels(32 * 16 * 3), file;
    // JPEG compresses blocks of 8 × 8 pixels. Each marked corner fills one block exactly, so its
    // colour doesn't blur into black within a block. Red starts at column 0, green at column 24.
    for (size_t y = 0; y < 8; ++y)
        for (size_t x = 0; x < 8; ++x) pixels[(y * 32 + x) * 3] = pixels[(y * 32 + x + 24) * 3 + 1] = 255;
    // The encoder hands over its output in pieces, so each one is appended to the vector passed as
    // `to`.
    const auto write = [](void* to, void* bytes, int count) {
        auto* from = static_cast<uint8_t*>(bytes);
        static_cast<Bytes*>(to)->insert(static_cast<Bytes*>(to)->end(), from, from + count);
    };
    stbi_write_jpg_to_func(write, &file, 32, 16, 3, pixels.data(), 100);
    return file;
}

/// Returns the corner where a colour channel is strong, such as "upper left".
std::string Corner(const Picture& picture, size_t colour) {
    for (const bool lower : {false, true})
        for (const bool right : {false, true}) {
            // Both positions lie inside a marked square, whatever the direction: in a width of 32
            // they are 3 and 28, and the right square covers 24 to 31. The threshold of 128 leaves
            // room for losses from compression.
            const int x = right ? picture.size.x - 4 : 3, y = lower ? picture.size.y - 4 : 3;
            if (picture.pixels[size_t(y * picture.size.x + x) * 4 + colour] > 128)
                return std::string(lower ? "lower " : "upper ") + (right ? "right" : "left");
        }
    return "nowhere";
}

TEST(Picture, PhotosAreUprightHoweverTheCameraWasHeld) {
    // Values 1 to 8 are the valid orientations; 0 and 9 must leave the photo as it is. 6, for
    // example, is a quarter turn clockwise: the upper left corner moves to the upper right and the
    // upper right one to the lower right.
    const struct {
        char orientation;
        const char *red, *green;
    } cases[] = {
        {0, "upper left", "upper right"},  {1, "upper left", "upper right"},  {2, "upper right", "upper left"},
        {3, "lower right", "lower left"},  {4, "lower left", "lower right"},  {5, "upper left", "lower left"},
        {6, "upper right", "lower right"}, {7, "lower right", "upper right"}, {8, "lower left", "upper left"},
        {9, "upper left", "upper right"},
    };
    for (const auto& [orientation, red, green] : cases)
        for (const bool lowFirst : {true, false}) {
            SCOPED_TRACE(testing::Message() << int(orientation) << (lowFirst ? " low first" : " high first"));
            using namespace std::string_literals;
            // Insert changes the file, so each case needs a new photo.
            Bytes file = Photo();
            // Both strings hold the same data in opposite byte orders. The orientation takes two
            // bytes, so its zero byte comes after it in the first and before it in the second. The
            // s suffix keeps the zeros inside the literals, which would otherwise end the string.
            Insert(file, lowFirst ? "\xFF\xE1\0\x22"s
                                    "Exif\0\0II*\0\x08\0\0\0\x01\0\x12\x01\x03\0\x01\0\0\0"s +
                                        orientation + "\0\0\0\0\0\0\0"s
                                  : "\xFF\xE1\0\x22"s
                                    "Exif\0\0MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0"s +
                                        orientation + "\0\0\0\0\0\0"s);
            const auto picture = Picture::Decode(file);
            ASSERT_TRUE(picture);
            // The quarter turns, 5 to 8, swap width and height.
            EXPECT_EQ(orientation >= 5 && orientation <= 8 ? ivec2(16, 32) : ivec2(32, 16), picture->size);
            EXPECT_EQ(red, Corner(*picture, 0));
            EXPECT_EQ(green, Corner(*picture, 1));
        }
}

TEST(Picture, ReadsEveryFormatButNoHugeImages) {
    using namespace std::string_literals;
    const std::string
        png = "\x89PNG\r\n\x1A\n\0\0\0\x0DIHDR\0\0\0\x01\0\0\0\x01\x08\x02\0\0\0\x90wS\xDE"
              "\0\0\0\x0CIDATx\xDA\x63\xF8\xCF\xC0\0\0\x03\x01\x01\0\xF7\x03\x41\x43\0\0\0\0IEND\xAE\x42`\x82"s,
        webp = "RIFF\x1C\0\0\0WEBPVP8L\x0F\0\0\0/\0\0\0\0\x07\x10\xFD\x8F\xFE\x07\x22\xA2\xFF\x01\0"s,
        gif = "GIF89a\x01\0\x01\0\xF0\0\0\xFF\0\0\0\0\0!\xF9\x04\0\0\0\0\0,\0\0\0\0\x01\0\x01\0\0\x02\x02\x44\x01\0;"s,
        bmp = "BM:\0\0\0\0\0\0\0\x36\0\0\0\x28\0\0\0\x01\0\0\0\x01\0\0\0\x01\0\x18\0"s + std::string(24, '\0') +
              "\0\0\xFF\0"s;
    for (const std::string& file : {png, webp, gif, bmp}) {
        const auto red = Picture::Decode(Bytes(file.begin(), file.end()));
        ASSERT_TRUE(red) << file;
        // Each file holds one red pixel. The result has four channels in any case, with alpha at
        // full strength.
        EXPECT_EQ(Bytes({255, 0, 0, 255}), red->pixels) << file;
    }
    std::string huge = webp;
    // Four bytes replace four, so the rest of the file stays in its place.
    huge.replace(21, 4, "\xE0\x2E\xB8\x0B"); // 12,001 pixels wide and high
    EXPECT_FALSE(Picture::Decode(Bytes(huge.begin(), huge.end())));
}

TEST(Picture, RejectsDamagedPhotos) {
    Bytes file = Photo();
    // The explicit length of 5 is needed because the literal contains zeros, at the first of which
    // the string would end.
    Insert(file, std::string("\xFF\xC4\0\x13\0", 5) + std::string(16, '\xFF')); // a Huffman table with too many codes
    EXPECT_FALSE(Picture::Decode(file));

    file = Photo();
    const auto first = [&](size_t count) { return Picture::Decode(std::span(file).first(count)); };
    constexpr size_t endMark = 2;
    // Without its end mark the photo still has all its image data and is accepted. With 5 bytes
    // missing, 3 of them belong to the data, and a partly decoded photo must not be returned.
    EXPECT_TRUE(first(file.size() - endMark));
    for (const size_t missing : {5, 50}) EXPECT_FALSE(first(file.size() - missing)) << missing;
}

} // namespace
