#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Digests, ciphers and ways to write bytes as text. Bytes are kept in strings.
namespace Codes {

std::string Md5(std::string_view bytes);  ///< 16 bytes
std::string Sha1(std::string_view bytes); ///< 20 bytes

std::string Hex(std::string_view bytes); ///< two small digits a byte
std::string Base64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

/// AES-256 in CBC mode. The text is filled up with zeros to whole blocks of 16, which Decipher takes off again.
struct Cipher {
    std::string key;    ///< 32 bytes
    std::string vector; ///< 16 bytes

    std::string Encipher(std::string_view text) const;
    std::optional<std::string> Decipher(std::string_view bytes) const; ///< nothing unless these are whole blocks
};

/// The same number for the same text in every run and version: ids are made of it.
uint32_t Hash(std::string_view text);

std::string RandomBytes(size_t count); ///< for keys: nobody can guess them

} // namespace Codes
