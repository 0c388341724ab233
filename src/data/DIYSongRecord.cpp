/*
 * Keeps each song's fields in the store under keys made of the field's name and the song's id. The
 * id is derived from the song's name, so the name alone is enough to load it.
 */
#include "data/DIYSongRecord.h"

#include "engine/store/Codes.h"
#include "engine/store/Store.h"

#include <limits>

int DIYSongRecord::IdOf(std::string_view name) {
    // The remainder is at most 2147483646, so ids run from -1 down to -2147483647 and fit an int.
    return -int(Codes::Hash(name) % uint32_t(std::numeric_limits<int>::max())) - 1;
}

namespace {

std::string Key(const char* field, int song) { return field + std::to_string(song); }

} // namespace

void DIYSongRecord::Load(std::string_view name) {
    songName = name;
    songId = IdOf(name);
    audioPath = Store::Get(Key("audioPath", songId), audioPath);
    noteName = Store::Get(Key("noteName", songId), noteName);
    speed = Store::Get(Key("speed", songId), speed);
    type = Store::Get(Key("type", songId), type);
    videoId = Store::Get(Key("videoId", songId), videoId);
}

void DIYSongRecord::Save() const {
    Store::Set(Key("audioPath", songId), std::string_view(audioPath));
    Store::Set(Key("noteName", songId), std::string_view(noteName));
    Store::Set(Key("speed", songId), speed);
    Store::Set(Key("type", songId), type);
    Store::Set(Key("videoId", songId), std::string_view(videoId));
}
