#include "home/SoundFinder.h"

#include "engine/base/Letters.h"
#include "engine/device/Device.h"
#include "home/SongSearch.h"
#include "music/DIYSongImporter.h"

#include <map>
#include <mutex>

namespace {

/// Returns a sound file with the title and artist from its name.
SoundFile SoundOf(const Files::Path& file, const Files::Path& place) {
    AudioFile::Tags tags;
    DIYSongImporter::CompleteTags(tags, file.stem().string());
    return {.file = file, .name = tags.title, .place = place, .artist = tags.artist};
}

/// Returns the sound files in these folders. Each `place` holds the folders below the first one, such as "Band/Album".
/// It includes the file name if another file there differs only in its ending.
std::vector<SoundFile> SoundsIn(const std::vector<Files::Path>& folders, JobStatus& status) {
    const auto files = Device::FindMusic(folders, status);
    std::map<Files::Path, int> namesakes;
    for (auto file : files) ++namesakes[file.replace_extension()];
    std::vector<SoundFile> sounds;
    for (const auto& file : files) {
        const bool isAlone = namesakes.at(file.parent_path() / file.stem()) == 1;
        const auto path = isAlone ? file.parent_path() : file;
        auto place = path.lexically_relative(folders.front());
        if (place == ".") place.clear();
        if (place.native().starts_with("..")) place = path.filename(); // in a dropped folder
        sounds.push_back(SoundOf(file, place));
    }
    return sounds;
}

/// Adds a file. If it is in the list already, that entry takes over the known title and artist.
void AddKnown(const SoundFile& known, std::vector<SoundFile>& sounds, JobStatus& status) {
    // a moved file keeps its own title, because the song's may come from the file's old name
    const bool hasMoved = known.place.empty();
    const auto name = known.file.filename();
    std::error_code none;
    // a moved file may have a new name, but it is gone if only the game's own link to it is left
    const bool canHaveOtherName = hasMoved && std::filesystem::hard_link_count(known.file, none) > 1;
    const auto same = std::ranges::find_if(sounds, [&](const SoundFile& sound) {
        const bool canBeSame = canHaveOtherName || sound.file.native().ends_with(name.native());
        if (!canBeSame) return false;          // saves most disk accesses
        status.progress = status.progress + 1; // slow drives take minutes for thousands of files
        return std::filesystem::equivalent(sound.file, known.file, none);
    });
    if (same == sounds.end()) {
        if (Files::Exists(known.file)) sounds.insert(sounds.begin(), known);
    } else if (!hasMoved) {
        same->file = known.file; // the music folder may only have a link to it
        same->name = known.name;
        same->artist = known.artist;
    }
}

/// Returns a file's title and artist, without its cover. Remembers them until the game ends or the file changes,
/// because reading thousands of files takes seconds.
AudioFile::Tags TagsOf(const Files::Path& file) {
    static auto& known = *new std::map<std::pair<Files::Path, std::filesystem::file_time_type>, AudioFile::Tags>;
    static std::mutex mutex;
    std::error_code ignored;
    const std::pair version(file, std::filesystem::last_write_time(file, ignored));
    {
        const std::lock_guard lock(mutex);
        if (const auto tags = known.find(version); tags != known.end()) return tags->second;
    }
    auto tags = AudioFile::ReadTags(file);
    tags.cover.clear();
    const std::lock_guard lock(mutex);
    return known[version] = std::move(tags);
}

} // namespace

void SoundFile::UpdateKeys() {
    searchText = SongSearch::SearchText({name, artist, file.stem().string(), place.string()});
    sortKey = Letters::SortKey(name);
}

std::string SoundFile::Details() const {
    std::string about = artist;
    const char* between = about.empty() ? "" : " · ";
    for (const auto& part : place)
        if (Letters::Plain(part.string()) != Letters::Plain(artist))
            about += std::exchange(between, " / ") + part.string();
    return about;
}

std::vector<SoundFile> SoundFinder::FilesOfSongs() {
    std::vector<SoundFile> sounds;
    for (const auto* song : DIYSongImporter::Songs()) {
        const Files::Path file = song->File;
        const bool hasMoved = DIYSongImporter::IsLink(file);
        sounds.push_back({file, song->Name, hasMoved ? "" : file.parent_path().filename(), song->Author});
        sounds.back().UpdateKeys();
    }
    return sounds;
}

std::vector<SoundFile> SoundFinder::Find(const Files::Path& folder, const std::vector<Files::Path>& dropped,
                                         std::vector<SoundFile> known, JobStatus& status) {
    std::vector<Files::Path> folders{folder};
    for (const auto& path : dropped) {
        std::error_code none;
        if (std::filesystem::is_directory(path, none))
            folders.push_back(path);
        else // before the songs, because those have better titles
            known.insert(known.begin(), SoundOf(path, path.parent_path().filename()));
    }
    auto sounds = SoundsIn(folders, status);
    for (const auto& sound : known) {
        if (status.isCancelled) return {};
        AddKnown(sound, sounds, status);
    }
    for (auto& sound : sounds) sound.UpdateKeys();
    return sounds;
}

std::vector<SoundFile> SoundFinder::ReadTitles(std::vector<SoundFile> sounds, std::chrono::milliseconds maxTime,
                                               const JobStatus& status) {
    const auto end = std::chrono::steady_clock::now() + maxTime;
    size_t count = 0;
    for (auto& sound : sounds) {
        if (status.isCancelled || (count > 0 && std::chrono::steady_clock::now() > end)) break;
        ++count;
        const auto tags = TagsOf(sound.file);
        // without a title, the name from `Find` stays, because it may be the one shown in the game
        if (!tags.title.empty()) sound.name = tags.title;
        if (!tags.title.empty() || !tags.artist.empty()) sound.artist = tags.artist;
        sound.UpdateKeys();
    }
    sounds.resize(count);
    return sounds;
}
