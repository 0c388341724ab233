/*
 * Keeps one entry per path, so that requests for the same song share one load and its clip. Load
 * starts a job that decodes the file, Finish stores the result both in the caller's SongLoad and
 * in the entry, and Step notes in each frame which entries are in use. FreeMemory relies on these
 * notes to pick what to drop.
 */
#include "engine/sound/Recordings.h"

#include "engine/base/Global.h"
#include "engine/sound/AudioFile.h"

#include <algorithm>
#include <vector>

namespace Recordings {
namespace {

constexpr int64_t maxBytes = 150'000'000;

struct Entry {
    std::filesystem::path file;
    // Weak, so that the cache doesn't keep a load alive that nobody waits for.
    std::weak_ptr<SongLoad> song{};
    std::shared_ptr<const Clip> clip{};
    int64_t lastUsed = 0; ///< the last frame in which the song was in use

    // The entry itself holds the clip once, so a count above 1 means somebody else has it.
    bool isInUse() const { return !song.expired() || clip.use_count() > 1; }
    int64_t bytes() const { return clip ? clip->bytes() : 0; }
};
struct Cache {
    std::vector<Entry> entries;
    int64_t frame = 0;
};
Global<Cache> cache;

void FreeMemory() {
    int64_t bytes = 0;
    for (const Entry& entry : cache->entries) bytes += entry.bytes();
    // false sorts before true, so unused entries come first, the longest unused ahead. If even the
    // first is in use, the total stays above the limit.
    const auto order = [](const Entry& entry) { return std::pair(entry.isInUse(), entry.lastUsed); };
    while (bytes > maxBytes) {
        const auto oldest = std::ranges::min_element(cache->entries, {}, order);
        if (oldest->isInUse()) return;
        bytes -= oldest->bytes();
        cache->entries.erase(oldest);
    }
}

void Finish(SongLoad& song, AudioFile::Result result) {
    song.isDone = true;
    song.clip = std::move(result.clip);
    song.error = std::move(result.error);
    for (Entry& entry : cache->entries)
        if (entry.song.lock().get() == &song) entry.clip = song.clip;
    FreeMemory();
}

Entry& EntryOf(const std::filesystem::path& file) {
    auto& entries = cache->entries;
    const auto found = std::ranges::find(entries, file, &Entry::file);
    return found != entries.end() ? *found : entries.emplace_back(Entry{.file = file, .lastUsed = cache->frame});
}

} // namespace

std::shared_ptr<const SongLoad> Load(const std::filesystem::path& file) {
    Entry& entry = EntryOf(file);
    // A load that failed isn't shared; asking again makes a new attempt.
    if (auto song = entry.song.lock(); song && (!song->isDone || song->clip)) return song;

    auto song = std::make_shared<SongLoad>();
    entry.song = song;
    song->clip = entry.clip;
    song->isDone = song->clip != nullptr;
    if (!song->isDone)
        song->job = Job::Start<AudioFile::Result>(
            *song, [file](JobStatus& status) { return AudioFile::Read(file, Sound::rate, &status); },
            [to = song.get()](AudioFile::Result result) { Finish(*to, std::move(result)); });
    return song;
}

void Add(const std::filesystem::path& file, std::shared_ptr<const Clip> clip) {
    // Replaces the whole entry, including `song`. A load that is still running then no longer
    // finds it in Finish and can't overwrite this clip.
    EntryOf(file) = {.file = file, .clip = std::move(clip), .lastUsed = cache->frame};
    FreeMemory();
}

void Step() {
    ++cache->frame;
    for (Entry& entry : cache->entries)
        if (entry.isInUse()) entry.lastUsed = cache->frame;
    std::erase_if(cache->entries, [](const Entry& entry) { return !entry.clip && !entry.isInUse(); });
}

} // namespace Recordings
