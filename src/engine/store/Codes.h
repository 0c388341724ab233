#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Hashes, encryption and text encodings. Binary data is kept in strings.
namespace Codes {

std::string Md5(std::string_view bytes);  ///< 16 bytes
std::string Sha1(std::string_view bytes); ///< 20 bytes

std::string Hex(std::string_view bytes); ///< two lower-case digits per byte
std::string Base64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

/// AES-256 in CBC mode. Encipher pads the text with zeros to whole blocks of 16 bytes, and Decipher removes them.
struct Cipher {
    std::string key;    ///< 32 bytes
    std::string vector; ///< initialisation vector, 16 bytes

    std::string Encipher(std::string_view text) const;
    std::optional<std::string> Decipher(std::string_view bytes) const; ///< nullopt if the length isn't a multiple of 16
};

/// Returns a hash that is the same in every run and version of the game, so ids can be made from it. Not for security.
uint32_t Hash(std::string_view text);

std::string RandomBytes(size_t count); ///< cryptographically secure

} // namespace Codes
