/*
 * Wraps OpenSSL's hashes, AES and random bytes, and adds hexadecimal digits, checked Base64 and a
 * small hash. Results are created with room for what the library writes, and cut where the real
 * length is shorter. A failure seen by `Check` becomes an exception, while text or bytes of the
 * wrong form give nullopt when decoded.
 */
#include "engine/store/Codes.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

namespace Codes {
namespace {

const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

// OpenSSL returns 1 for success, but a failure can be 0 or negative, so a test for non-zero
// wouldn't do.
void Check(int success) {
    if (success != 1) throw std::runtime_error("the encryption library reports an error");
}

std::string Digest(std::string_view bytes, const EVP_MD* kind) {
    std::string result(EVP_MAX_MD_SIZE, '\0');
    unsigned length = 0;
    Check(EVP_Digest(bytes.data(), bytes.size(), Bytes(result), &length, kind, nullptr));
    result.resize(length);
    return result;
}

std::string Run(const Cipher& cipher, std::string_view blocks, bool encipher) {
    // OpenSSL gets bare pointers and would read 32 and 16 bytes whatever the strings hold.
    if (cipher.key.size() != 32 || cipher.vector.size() != 16)
        throw std::invalid_argument("a cipher needs a key of 32 bytes and a vector of 16");
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> work(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    Check(EVP_CipherInit_ex(work.get(), EVP_aes_256_cbc(), nullptr, Bytes(std::string_view(cipher.key)),
                            Bytes(std::string_view(cipher.vector)), encipher));
    // Without padding, whole blocks all come out of a single update. With it, the last deciphered
    // block would be held back for a final call.
    EVP_CIPHER_CTX_set_padding(work.get(), 0);
    std::string result(blocks.size(), '\0');
    int length = 0;
    Check(EVP_CipherUpdate(work.get(), Bytes(result), &length, Bytes(blocks), int(blocks.size())));
    return result;
}

} // namespace

std::string Md5(std::string_view bytes) { return Digest(bytes, EVP_md5()); }
std::string Sha1(std::string_view bytes) { return Digest(bytes, EVP_sha1()); }

std::string Hex(std::string_view bytes) {
    constexpr std::string_view digits = "0123456789abcdef";
    std::string result;
    for (unsigned char byte : bytes) {
        result += digits[byte >> 4];
        result += digits[byte & 15];
    }
    return result;
}

std::string Base64(std::string_view bytes) {
    // One more than the digits, for the zero that `EVP_EncodeBlock` appends: 4 bytes become 8
    // digits, so 9 are reserved.
    std::string result((bytes.size() + 2) / 3 * 4 + 1, '\0');
    result.resize(size_t(EVP_EncodeBlock(Bytes(result), Bytes(bytes), int(bytes.size()))));
    return result;
}

std::optional<std::string> FromBase64(std::string_view text) {
    constexpr std::string_view digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    size_t length = text.find_last_not_of('=') + 1;
    size_t filling = text.size() - length;
    if (text.size() % 4 != 0 || filling > 2 || text.substr(0, length).find_first_not_of(digits) != text.npos) return {};
    std::string result(text.size() / 4 * 3, '\0');
    EVP_DecodeBlock(Bytes(result), Bytes(text), int(text.size()));
    // The decoder takes each `=` as zero bits and still delivers 3 bytes per group, so "TQ=="
    // gives 3, of which 2 are cut off.
    result.resize(result.size() - filling);
    return result;
}

std::string Cipher::Encipher(std::string_view text) const {
    std::string blocks(text);
    blocks.resize((text.size() + 15) / 16 * 16, '\0');
    return Run(*this, blocks, true);
}

std::optional<std::string> Cipher::Decipher(std::string_view bytes) const {
    if (bytes.size() % 16 != 0) return {};
    std::string text = Run(*this, bytes, false);
    // Zeros that belonged to the text go too, so it has to end in another byte to come back
    // unchanged.
    text.resize(text.find_last_not_of('\0') + 1);
    return text;
}

uint32_t Hash(std::string_view text) {
    uint32_t hash = 2166136261;
    // This is FNV-1a, which wraps at 32 bits. The cast matters outside ASCII, where a signed
    // `char` would be negative and change the hash.
    for (char byte : text) hash = (hash ^ static_cast<unsigned char>(byte)) * 16777619;
    return hash;
}

std::string RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    Check(RAND_bytes(Bytes(bytes), int(count)));
    return bytes;
}

} // namespace Codes
