/*
 * Checks hashes, Base64 and the cipher against known results and by reading back what was written.
 * The hash functions return raw bytes, which Hex or Base64 turn into text.
 */
#include "engine/store/Codes.h"

#include <gtest/gtest.h>

using namespace std::string_literals;

TEST(Codes, HashesMatchKnownValues) {
    EXPECT_EQ("900150983cd24fb0d6963f7d28e17f72", Codes::Hex(Codes::Md5("abc")));
    EXPECT_EQ("qZk+NkcGgWq6PiVxeFDCbJzQ2J0=", Codes::Base64(Codes::Sha1("abc")));
    EXPECT_EQ(0xE40C292Cu, Codes::Hash("a"));
}

TEST(Codes, Base64ReadsBackOnlyWhatItWrote) {
    // The lengths 0 to 3 cover each kind of padding, and the s suffix keeps the zero bytes of the
    // last text.
    for (std::string text : {""s, "a"s, "ab"s, "abc"s, "\0\xFF\0"s})
        EXPECT_EQ(text, Codes::FromBase64(Codes::Base64(text)));
    for (const char* text : {"abc", "ab=c", "a===", "====", "ab c", "ab\nc"})
        EXPECT_FALSE(Codes::FromBase64(text)) << text;
}

TEST(Codes, CipherPadsWithZerosAndRemovesThem) {
    // the first block of the standard's example for AES-256 in CBC mode
    auto bytes = [](std::initializer_list<int> all) { return std::string(all.begin(), all.end()); };
    // A key of 32 bytes and a start vector of 16.
    Codes::Cipher cipher{
        bytes({0x60, 0x3d, 0xeb, 0x10, 0x15, 0xca, 0x71, 0xbe, 0x2b, 0x73, 0xae, 0xf0, 0x85, 0x7d, 0x77, 0x81,
               0x1f, 0x35, 0x2c, 0x07, 0x3b, 0x61, 0x08, 0xd7, 0x2d, 0x98, 0x10, 0xa3, 0x09, 0x14, 0xdf, 0xf4}),
        bytes({0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15})};
    std::string block =
        bytes({0x6b, 0xc1, 0xbe, 0xe2, 0x2e, 0x40, 0x9f, 0x96, 0xe9, 0x3d, 0x7e, 0x11, 0x73, 0x93, 0x17, 0x2a});
    EXPECT_EQ("f58c4c04d6e5f1ba779eabfb5f7bfbd6", Codes::Hex(cipher.Encipher(block)));

    // The length is rounded up to whole blocks of 16: 3 becomes 16 and 17 becomes 32, but 16 gets
    // no extra block. Zeros at the end of a text would be lost with the padding.
    const std::pair<std::string, size_t> cases[] = {
        {"", 0}, {"-12", 16}, {"sixteen letters!", 16}, {"seventeen letters", 32}};
    for (auto& [text, length] : cases) {
        std::string ciphered = cipher.Encipher(text);
        EXPECT_EQ(length, ciphered.size());
        EXPECT_EQ(text, cipher.Decipher(ciphered));
    }
    // These are 17 letters, so no multiple of 16.
    EXPECT_FALSE(cipher.Decipher("not a whole block"));
}
