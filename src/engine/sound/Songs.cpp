/*
 * Decodes files in threads of their own and keeps the clips for later requests. Load adds an
 * Entry, whose constructor starts the thread. Answer copies progress and results into the SongLoad
 * that callers hold, then MakeRoom frees the clips unused for longest if they take too much
 * memory.
 */
#include "engine/sound/Songs.h"

#include "engine/base/Global.h"
#include "engine/sound/AudioFile.h"

#include <algorithm>
#include <future>
#include <list>

namespace Songs {
namespace {

constexpr int64_t room = 150'000'000;

struct Entry {
    std::filesystem::path file;
    std::shared_ptr<SongLoad> song = std::make_shared<SongLoad>();
    int64_t used = 0;
    AudioFile::Progress progress;
    // Declared last, so it is destroyed first: the destructor of a future from std::async waits
    // for the thread, which still uses `file` and `progress`.
    std::future<AudioFile::Result> result;

    explicit Entry(const std::filesystem::path& from)
        : file(from),
          result(std::async(std::launch::async, [this] { return AudioFile::Read(file, Sound::rate, &progress); })) {}
    ~Entry() { progress.stop = true; }

    // The entry holds `song` once and `song` holds the clip once; higher counts come from outside.
    bool wanted() const { return song.use_count() > 1 || song->clip.use_count() > 1; }
    int64_t bytes() const { return song->clip ? song->clip->bytes() : 0; }

    void Answer() {
        auto [clip, error] = result.get();
        song->clip = std::move(clip);
        song->error = std::move(error);
        song->progress = 1;
        song->done = true;
    }
};

struct Shelf {
    // A list, because the threads keep pointers to their entries, which mustn't move.
    std::list<Entry> entries;
    int64_t turn = 0;
};
Global<Shelf> shelf;

void MakeRoom() {
    int64_t bytes = 0;
    for (const Entry& entry : shelf->entries) bytes += entry.bytes();
    while (bytes > room) {
        const auto oldest = std::ranges::min_element(shelf->entries, {}, [](const Entry& entry) {
            return entry.bytes() == 0 || entry.wanted() ? std::numeric_limits<int64_t>::max() : entry.used;
        });
        // If nothing can go, the minimum is itself an entry to keep.
        if (oldest->bytes() == 0 || oldest->wanted()) return;
        bytes -= oldest->bytes();
        shelf->entries.erase(oldest);
    }
}

} // namespace

std::shared_ptr<const SongLoad> Load(const std::filesystem::path& file) {
    for (const Entry& entry : shelf->entries)
        if (entry.file == file && !entry.progress.stop) return entry.song;
    return shelf->entries.emplace_back(file).song;
}

void Answer() {
    ++shelf->turn;
    for (Entry& entry : shelf->entries) {
        if (entry.wanted()) entry.used = shelf->turn;
        // A future gives its result only once.
        if (entry.song->done) continue;
        entry.song->progress = entry.progress.share;
        if (!entry.wanted()) entry.progress.stop = true;
        if (entry.result.wait_for(std::chrono::seconds(0)) == std::future_status::ready) entry.Answer();
    }
    std::erase_if(shelf->entries,
                  [](const Entry& entry) { return entry.song->done && !entry.song->clip && !entry.wanted(); });
    MakeRoom();
}

void Finish() {
    // After this loop, Answer finds every result ready.
    for (Entry& entry : shelf->entries)
        if (!entry.song->done) entry.result.wait();
    Answer();
}

} // namespace Songs
