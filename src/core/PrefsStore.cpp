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
    Files::Path saves; ///< the saves that this key deciphers
    std::string text;  ///< two lines: the key's 32 characters, and the 16 bytes of the initialisation vector in Base64
    Codes::Cipher cipher;
};
Global<Key> ours;
Global<std::set<std::string>> unreadable; ///< hashed keys of values that the log has already reported

/// The saves hold a copy of the key, in case the file with the key is lost.
constexpr std::string_view copyOfKey = "key";

std::optional<Codes::Cipher> ReadCipher(std::string_view text) {
    const size_t line = std::min(text.find('\n'), text.size());
    auto vector = Codes::FromBase64(Numbers::Trim(text.substr(line)));
    if (line != 32 || !vector || vector->size() != 16) return {};
    return Codes::Cipher{std::string(text.substr(0, line)), *vector};
}

std::optional<std::string> Decipher(const Codes::Cipher& cipher, std::string_view stored) {
    auto bytes = Codes::FromBase64(stored);
    auto text = bytes ? cipher.Decipher(*bytes) : std::nullopt;
    return text && Letters::IsUtf8(*text) && text->find('\0') == text->npos ? text : std::nullopt;
}

std::string MakeKey() {
    return Codes::Base64(Codes::RandomBytes(24)) + "\n" + Codes::Base64(Codes::RandomBytes(16)) + "\n";
}

/// Returns the key for saves that hold no copy of it: new ones, and those of older versions. Drops the values that this
/// key can't decipher.
std::string KeyOfOldSaves(const Files::Path& file) {
    const std::string text = Files::Read(file).value_or("");
    const auto cipher = ReadCipher(text);
    std::vector<std::string> lost;
    for (const std::string& key : Store::Keys()) {
        const bool isHashed = key.size() == HashKey("").size(); // the values of other keys aren't encrypted
        if (isHashed && !(cipher && Decipher(*cipher, *Store::Find(key)))) lost.push_back(key);
    }
    Store::DropUnreadable(lost);
    if (cipher) return text;
    if (!text.empty()) Files::Move(file, Files::NameForDamaged(file));
    return MakeKey();
}

const Key& OurKey() {
    if (!ours->text.empty() && ours->saves == Store::File()) return *ours;
    const Files::Path file = Store::File().empty() ? "" : Store::File().parent_path() / "key";
    std::string text = Store::Get(copyOfKey, "");
    if (!ReadCipher(text)) text = KeyOfOldSaves(file);
    *ours = {.saves = Store::File(), .text = text, .cipher = *ReadCipher(text)};
    if (!file.empty() && Files::Read(file) != text) Files::Write(file, text);
    return *ours;
}

std::optional<std::string> Read(std::string_view key) {
    const Codes::Cipher& cipher = OurKey().cipher;
    const std::string hashed = HashKey(key);
    const std::string* stored = Store::Find(hashed);
    if (!stored) return {};
    if (auto text = Decipher(cipher, *stored)) return text;
    if (unreadable->insert(hashed).second) Log::Error("saved value {}: can't be read, using the default", hashed);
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
    const Key& secret = OurKey();
    Store::Set(copyOfKey, std::string_view(secret.text));
    Store::Set(HashKey(key), std::string_view(Codes::Base64(secret.cipher.Encipher(value))));
}

void SetInt(std::string_view key, int value) { SetString(key, Numbers::Text(value)); }
void SetFloat(std::string_view key, float value) { SetString(key, Numbers::Text(value)); }

bool HasKey(std::string_view key) { return Store::Has(HashKey(key)); }
void DeleteKey(std::string_view key) { Store::Remove(HashKey(key)); }
void DeleteAll() { Store::Clear(); }
void Save() { Store::Flush(); }

} // namespace PrefsStore
