#include "engine/sound/Recordings.h"

#include "engine/base/Global.h"
#include "engine/sound/AudioFile.h"

#include <algorithm>
#include <vector>

namespace Recordings {
namespace {

constexpr int64_t room = 150'000'000;

struct Entry {
    std::filesystem::path file;
    std::weak_ptr<SongLoad> song{};
    std::shared_ptr<const Clip> clip{};
    int64_t used = 0; ///< the last frame in which somebody had it

    bool held() const { return !song.expired() || clip.use_count() > 1; }
    int64_t bytes() const { return clip ? clip->bytes() : 0; }
};
struct Shelf {
    std::vector<Entry> entries;
    int64_t frame = 0;
};
Global<Shelf> shelf;

void MakeRoom() {
    int64_t bytes = 0;
    for (const Entry& entry : shelf->entries) bytes += entry.bytes();
    while (bytes > room) {
        const auto oldest = std::ranges::min_element(shelf->entries, {}, &Entry::used);
        if (oldest->held()) return;
        bytes -= oldest->bytes();
        shelf->entries.erase(oldest);
    }
}

void Answer(SongLoad& song, AudioFile::Result result) {
    song.done = true;
    song.clip = std::move(result.clip);
    song.error = std::move(result.error);
    for (Entry& entry : shelf->entries)
        if (entry.song.lock().get() == &song) entry.clip = song.clip;
    MakeRoom();
}

Entry& EntryOf(const std::filesystem::path& file) {
    auto& entries = shelf->entries;
    const auto found = std::ranges::find(entries, file, &Entry::file);
    return found != entries.end() ? *found : entries.emplace_back(Entry{.file = file, .used = shelf->frame});
}

} // namespace

std::shared_ptr<const SongLoad> Load(const std::filesystem::path& file) {
    Entry& entry = EntryOf(file);
    if (auto song = entry.song.lock(); song && (!song->done || song->clip)) return song;

    auto song = std::make_shared<SongLoad>();
    entry.song = song;
    song->clip = entry.clip;
    song->done = song->clip != nullptr;
    if (!song->done)
        song->job = Job::Start<AudioFile::Result>(
            *song, [file](JobStatus& status) { return AudioFile::Read(file, Sound::rate, &status); },
            [to = song.get()](AudioFile::Result result) { Answer(*to, std::move(result)); });
    return song;
}

void Add(const std::filesystem::path& file, std::shared_ptr<const Clip> clip) {
    EntryOf(file) = {.file = file, .clip = std::move(clip), .used = shelf->frame};
    MakeRoom();
}

void Step() {
    ++shelf->frame;
    for (Entry& entry : shelf->entries)
        if (entry.held()) entry.used = shelf->frame;
    std::erase_if(shelf->entries, [](const Entry& entry) { return !entry.clip && !entry.held(); });
}

} // namespace Recordings
