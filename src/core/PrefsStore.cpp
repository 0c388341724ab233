#include "core/PrefsStore.h"

#include "engine/base/Global.h"
#include "engine/base/Letters.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/store/Codes.h"
#include "engine/store/Files.h"
#include "engine/store/Store.h"

#include <set>

namespace PrefsStore {
namespace {

struct Key {
    Files::Path saves; ///< the file it belongs to
    Codes::Cipher cipher;
};
Global<Key> ours;
Global<std::set<std::string>> unreadable; ///< told once each

/// Two lines beside the saves: the key's 32 letters, and the vector's 16 bytes in Base64.
std::optional<Codes::Cipher> ReadCipher(const Files::Path& file) {
    std::string text = Files::Read(file).value_or("");
    size_t line = std::min(text.find('\n'), text.size());
    auto vector = Codes::FromBase64(Numbers::Trim(std::string_view(text).substr(line)));
    if (line != 32 || !vector || vector->size() != 16) return {};
    return Codes::Cipher{text.substr(0, line), *vector};
}

Codes::Cipher MakeCipher() { return {Codes::Base64(Codes::RandomBytes(24)), Codes::RandomBytes(16)}; }

const Codes::Cipher& OurCipher() {
    if (ours->cipher.key.empty() || ours->saves != Store::File()) {
        ours->saves = Store::File();
        Files::Path file = ours->saves.empty() ? "" : ours->saves.parent_path() / "key";
        auto known = ReadCipher(file);
        ours->cipher = known ? *known : MakeCipher();
        if (!known && !file.empty())
            Files::Write(file, ours->cipher.key + "\n" + Codes::Base64(ours->cipher.vector) + "\n");
    }
    return ours->cipher;
}

std::optional<std::string> Read(std::string_view key) {
    std::string hashed = HashKey(key);
    const std::string* stored = Store::Find(hashed);
    if (!stored) return {};
    auto bytes = Codes::FromBase64(*stored);
    auto text = bytes ? OurCipher().Decipher(*bytes) : std::nullopt;
    if (text && Letters::IsText(*text)) return text;
    if (unreadable->insert(hashed).second) Log::Error("saved value {}: cannot be read, its default counts", hashed);
    return {};
}

} // namespace

std::string HashKey(std::string_view key) { return Codes::Hex(Codes::Md5(key)); }

std::string GetString(std::string_view key, std::string_view defaultValue) {
    return Read(key).value_or(std::string(defaultValue));
}

int GetInt(std::string_view key, int defaultValue) {
    auto text = Read(key);
    return text ? Numbers::Read<int>(*text).value_or(0) : defaultValue;
}

float GetFloat(std::string_view key, float defaultValue) {
    auto text = Read(key);
    return text ? Numbers::Read<float>(*text).value_or(0) : defaultValue;
}

void SetString(std::string_view key, std::string_view value) {
    Store::Set(HashKey(key), std::string_view(Codes::Base64(OurCipher().Encipher(value))));
}

void SetInt(std::string_view key, int value) { SetString(key, Numbers::Text(value)); }
void SetFloat(std::string_view key, float value) { SetString(key, Numbers::Text(value)); }

bool HasKey(std::string_view key) { return Store::Has(HashKey(key)); }
void DeleteKey(std::string_view key) { Store::Remove(HashKey(key)); }
void DeleteAll() { Store::Clear(); }
void Save() { Store::Flush(); }

} // namespace PrefsStore
