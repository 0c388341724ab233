#include "music/DIYSongImporter.h"

#include "content/Songs.h"
#include "engine/base/Global.h"
#include "engine/base/Job.h"
#include "engine/base/Letters.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "engine/sound/AudioFile.h"
#include "engine/sound/Recordings.h"
#include "engine/store/Codes.h"
#include "engine/store/Records.h"
#include "engine/store/Store.h"
#include "engine/ui/Text.h"
#include "music/DIYSongData.h"
#include "music/NoteFileWriter.h"

#include <fmt/format.h>
#include <sys/stat.h>

#include <algorithm>
#include <future>
#include <map>
#include <numeric>
#include <set>
#include <thread>

using namespace std::chrono_literals;

namespace {

constexpr int runSpeed = 20;
constexpr float decodingShare = 0.6f; // fraction of an import that is spent on decoding

/// Returns the file's name without its extension, on one line, and short enough to name other files after it.
std::string SongName(const std::filesystem::path& file) {
    std::string name = file.stem().string();
    std::ranges::replace_if(name, [](char letter) { return letter >= 0 && letter < ' '; }, ' ');
    size_t length = std::min<size_t>(name.size(), 200);
    while (length > 0 && length < name.size() && (name[length] & 0xc0) == 0x80) --length;
    return name.substr(0, length);
}

/// The unfinished checks, by file. Their drives haven't responded yet.
Global<std::map<Files::Path, std::future<bool>>> pendingChecks;

/// The player's own songs, as last read from the disk.
Global<std::optional<SongList>> ownSongs;

/// Returns a function that makes sort keys: files after `last` come first, then the folder from its beginning up to
/// `last`.
auto OrderAfter(const Files::Path& last) {
    const auto keyOf = [](const Files::Path& file) { return std::pair(Letters::SortKey(file.stem().string()), file); };
    return [keyOf, end = keyOf(last)](const Files::Path& file) {
        auto key = keyOf(file);
        const bool isUpToLast = key <= end;
        return std::pair(isUpToLast, std::move(key));
    };
}

Files::Path ChartOf(const std::string& name) { return DIYSongImporter::Folder() / (name + ".txt"); }

/// Returns true if the player's song was made from this file, even if the file has been renamed since. If the file has
/// moved to another disk, its content is compared with the link in the saves.
bool IsMadeFrom(const Files::Path& file, const SongData& own) {
    if (own.File == file) return true;
    if (!DIYSongImporter::IsReachable(own.File)) return false;
    std::error_code ignored;
    return std::filesystem::equivalent(own.File, file, ignored) ||
           (DIYSongImporter::IsLink(own.File) && Files::Length(own.File) == Files::Length(file) &&
            Files::Read(own.File) == Files::Read(file));
}

/// Returns true if the chart with this name was made from the same sound. Other versions of the game may have made
/// another chart from it.
bool IsSameSound(const std::string& name, const DIYSong& song) {
    const auto saved = DIYSongData::Load(name, song.analysis.totalFrames);
    return saved && saved->all.magnitude == song.analysis.all.magnitude;
}

/// Returns the name for the song's chart and results. If another song already has this name, a number is added. A song
/// that is imported again keeps its name.
std::string NameFor(const DIYSong& song) {
    for (const auto* own : DIYSongImporter::Songs())
        if (IsMadeFrom(song.file, *own)) return own->Note;

    const auto isTaken = [&](const std::string& name) {
        const auto chart = Files::Read(ChartOf(name));
        // if the chart or the sound is the same, it's the same song, and only its file has moved
        return chart && chart != NoteFileWriter::Text(name, song.notes) && !IsSameSound(name, song);
    };
    std::string name = song.name;
    for (int number = 2; isTaken(name); ++number) name = fmt::format("{} ({})", song.name, number);
    return name;
}

Files::Path TagsOf(std::string_view name) { return DIYSongImporter::Folder() / fmt::format("{}.json", name); }

AudioFile::Tags SavedTags(std::string_view name) {
    return Records::Load<AudioFile::Tags>(TagsOf(name)).value_or(AudioFile::Tags());
}

/// Returns the path of a hard link to the sound file, which still works after the player has moved the file. The link
/// takes no space, but only works on the same disk.
Files::Path LinkOf(std::string_view name, const Files::Path& file) {
    return Files::Saves("sounds") / fmt::format("{}{}", name, file.extension().string());
}

/// Returns the file's inode number. A renamed file keeps its number, but a copy gets a new one.
std::string FileNumber(const Files::Path& file) {
    struct stat facts{};
    return stat(file.c_str(), &facts) == 0 ? fmt::format("{}", facts.st_ino) : "";
}
std::string FileNumberKey(std::string_view name) { return fmt::format("sound {}", name); }

/// Returns true if a file with the same name is really the song, with the same title and artist. Files without a title
/// must have the same size as the link in the saves, because many CDs have a "Track 01.wav".
bool IsSoundOf(std::string_view name, const Files::Path& file) {
    const auto known = SavedTags(name);
    if (known.title.empty()) return Files::Length(file) == Files::Length(LinkOf(name, file));
    const auto tags = AudioFile::ReadTags(file);
    return tags.title == known.title && tags.artist == known.artist;
}

/// Looks for the file in the music folder, because on another computer or disk the same folders may be in a different
/// place. Returns an empty path if it isn't there.
Files::Path FindInMusicFolder(std::string_view name, const Files::Path& file) {
    const Files::Path music = Device::MusicFolder();
    for (auto part = file.begin(); part != file.end(); ++part) {
        const auto there = std::accumulate(part, file.end(), music, std::divides());
        if (DIYSongImporter::IsReachable(there) && IsSoundOf(name, there)) return there;
    }
    return {};
}

/// Returns true if the player's own file is gone, and only the link is left. Returns false for saves copied from
/// another computer, because they contain the sound file itself instead of a link.
bool IsOnlyLinkLeft(std::string_view name, const Files::Path& link) {
    std::error_code ignored;
    return std::filesystem::hard_link_count(link, ignored) == 1 &&
           Store::Get(FileNumberKey(name), "") == FileNumber(link);
}

/// Links to the song's file. If that fails, for example because the file is on another disk, keeps the old link: it may
/// be the last copy of the song.
void Link(std::string_view name, const Files::Path& file) {
    const auto link = LinkOf(name, file);
    std::error_code error;
    const auto target = std::filesystem::canonical(file, error);
    if (error || std::filesystem::equivalent(target, link, error)) return;
    std::filesystem::create_directories(link.parent_path(), error);
    auto newLink = link;
    newLink += Files::unfinished;
    Files::Remove(newLink); // a move may have failed before
    std::filesystem::create_hard_link(target, newLink, error);
    if (error || !Files::Move(newLink, link)) return;
    Store::Set(FileNumberKey(name), std::string_view(FileNumber(link)));
}

void SaveTags(std::string_view name, const AudioFile::Tags& tags, const std::optional<Picture>& cover) {
    const auto place = DIYSongImporter::CoverOf(name);
    if (!cover || !cover->Save(place)) Files::Remove(place);
    Records::Save(TagsOf(name), tags);
}

/// Sets title, artist and cover. Songs without a title are named after their file.
void ApplyTags(SongData& song) {
    auto tags = SavedTags(song.Note);
    DIYSongImporter::CompleteTags(tags, SongName(song.File));
    song.Name = Text::Plain(tags.title);
    song.Author = Text::Plain(tags.artist);
    if (const auto cover = DIYSongImporter::CoverOf(song.Note); Files::Exists(cover)) song.Cover = cover.string();
}

/// If several songs have the same title and artist, replaces their titles with the names of their charts, which are
/// unique.
void DistinguishNamesakes(const SongList& songs) {
    std::map<std::pair<std::string, std::string>, SongList> titles;
    for (auto* song : songs) titles[{song->Name, song->Author}].push_back(song);
    for (const auto& [title, namesakes] : titles)
        if (namesakes.size() > 1)
            for (auto* song : namesakes) song->Name = Text::Plain(song->Note);
}

/// Returns the key of the text that tells players why a sound file can't be read.
const char* TextFor(std::string_view error) {
    if (error == AudioFile::tooLong) return "own_song_long";
    if (error == AudioFile::empty) return "own_song_empty";
    return error.starts_with(AudioFile::incomplete) ? "own_song_incomplete" : "own_song_unreadable";
}

/// Returns the cover, shrunk to about the size it is shown at.
std::optional<Picture> ReadCover(std::string_view bytes) {
    constexpr int width = 256;
    auto cover = Picture::Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    while (cover && std::min(cover->size.x, cover->size.y) >= 2 * width) cover = cover->Half();
    return cover;
}

/// Saved values whose keys begin like this are copies of charts. They replace damaged and missing charts at the next
/// start of the game.
constexpr std::string_view copyPrefix = "chart ";
std::string ChartCopyKey(std::string_view name) { return fmt::format("{}{}", copyPrefix, name); }

/// Returns false if the player has deleted the song's file. Returns true if its folder is gone too, because the file
/// has probably moved to another disk. If a program that edits tags has replaced the file, saves the new tags and links
/// to the new file.
bool RepairSound(std::string_view name) {
    DIYSongRecord record;
    record.Load(name);
    const Files::Path file = record.audioPath;
    if (!IsOnlyLinkLeft(name, LinkOf(name, file))) return true;
    if (DIYSongImporter::IsLink(file) || !Files::Exists(file))
        return !Files::Exists(file.parent_path()) || !FindInMusicFolder(name, file).empty();
    const auto tags = AudioFile::ReadTags(file);
    SaveTags(name, tags, ReadCover(tags.cover));
    Link(name, file);
    return true;
}

Global<bool> areChartsRepaired;
void RepairCharts() {
    if (std::exchange(*areChartsRepaired, true)) return;
    for (const auto& chart : Files::List(DIYSongImporter::Folder(), "*.txt"))
        if (const auto copy = ChartCopyKey(chart.stem().string()); !Store::Has(copy))
            Store::Set(copy, std::string_view(Files::Read(chart).value_or("")));
    for (const auto& copy : Store::Keys(copyPrefix))
        if (const auto name = copy.substr(copyPrefix.size()); !RepairSound(name))
            DIYSongImporter::Forget(name);
        else if (Files::Read(ChartOf(name)) != *Store::Find(copy))
            Files::Write(ChartOf(name), *Store::Find(copy));
}

} // namespace

std::filesystem::path DIYSongImporter::Folder() { return Files::Saves("charts"); }

Files::Path DIYSongImporter::CoverOf(std::string_view name) { return Folder() / fmt::format("{}.png", name); }

bool DIYSongImporter::IsLink(const Files::Path& file) { return file.parent_path() == Files::Saves("sounds"); }

void DIYSongImporter::CompleteTags(AudioFile::Tags& tags, std::string_view name) {
    if (!tags.title.empty()) return;
    constexpr std::string_view digits = "0123456789";
    const size_t number = name.find_first_not_of(digits), rest = name.find_first_not_of(" .-_", number);
    constexpr std::string_view dash = " - ";
    // "07 Rain", "7. Rain" and "12 June Ferrant - Rain" start with a track number, but "7 Bridges", "24 Lamps",
    // "1000 Lamps" and "24.12. Party" don't
    if ((number == 1 || number == 2) && rest >= 3 && rest < name.size() && digits.find(name[rest]) == digits.npos &&
        (name[0] == '0' || name[number] != ' ' || name.find(dash, number) != name.npos))
        name.remove_prefix(rest);
    const size_t end = name.find(dash);
    const bool hasArtist = end != name.npos && end + dash.size() < name.size();
    if (hasArtist && tags.artist.empty()) tags.artist = name.substr(0, end);
    tags.title = hasArtist ? name.substr(end + dash.size()) : name;
}

bool DIYSongImporter::IsReachable(const Files::Path& path) {
    auto& check = (*pendingChecks)[path];
    auto waitTime = 0ms;
    if (!check.valid()) {
        waitTime = pendingChecks->size() == 1 ? 1000ms : 20ms;
        std::packaged_task<bool()> ask([path] { return Files::Exists(path); });
        check = ask.get_future();
        std::thread(std::move(ask)).detach();
    }
    if (check.wait_for(waitTime) != std::future_status::ready) return false;
    const bool exists = check.get();
    pendingChecks->erase(path);
    return exists;
}

std::filesystem::file_time_type DIYSongImporter::ChangedAt(const Files::Path& file) {
    std::error_code ignored;
    return IsReachable(file) ? std::filesystem::last_write_time(file, ignored) : std::filesystem::file_time_type::min();
}

SongData* DIYSongImporter::Find(const Files::Path& file) {
    const auto song = std::ranges::find(KnownSongs(), file.native(), &SongData::File);
    if (song == KnownSongs().end()) return nullptr;
    std::error_code ignored;
    const auto madeAt = std::filesystem::last_write_time(ChartOf((*song)->Note), ignored);
    // in copied saves, links can be newer than their charts
    return IsLink(file) || ChangedAt(file) < madeAt ? *song : nullptr;
}

bool DIYSongImporter::FindSound(SongData& song) {
    if (IsReachable(song.File)) return true;
    if (const auto link = LinkOf(song.Note, song.File); Files::Exists(link)) {
        song.File = link.string();
        return true;
    }
    if (pendingChecks->contains(song.File)) return false;
    const auto there = FindInMusicFolder(song.Note, song.File);
    if (there.empty()) return false;
    song.File = there.string();
    DIYSongRecord record;
    record.Load(song.Note);
    record.audioPath = song.File;
    record.Save();
    Link(song.Note, there);
    return true;
}

void DIYSongImporter::Forget(std::string_view name) {
    DIYSongRecord record;
    record.Load(name);
    for (const auto& file : {ChartOf(std::string(name)), TagsOf(name), CoverOf(name), LinkOf(name, record.audioPath)})
        Files::Remove(file);
    DIYSongData::Remove(std::string(name));
    if (*ownSongs) std::erase_if(**ownSongs, [&](auto* song) { return song->Note == name; });
    for (const auto& key : {ChartCopyKey(name), FileNumberKey(name)}) Store::Remove(key);
}

DIYSong DIYSongImporter::Import(const std::filesystem::path& file, JobStatus& status) {
    std::error_code ignored; // without it, absolute() would throw for an empty path
    DIYSong song{.name = SongName(file), .file = std::filesystem::absolute(file, ignored)};
    const auto refuse = [&](std::string problem, std::string details) {
        song.problem = std::move(problem);
        song.details = std::move(details);
        return song;
    };

    if (!Files::Exists(file)) return refuse("own_song_missing", "the file no longer exists");
    auto [clip, error] = AudioFile::Read(file, Sound::rate, &status, decodingShare);
    if (!clip) return refuse(TextFor(error), error);
    if (clip->seconds < ChartMaker::minSeconds) return refuse("own_song_short", "the song is shorter than 30 seconds");

    auto analysis = SongAnalyzer::AnalyzeSong(SongSound::Of(clip), status);
    if (!analysis) return refuse("own_song_failed", "the import was cancelled");

    // The same song always gets the same road.
    RandomSource random(Codes::Hash(song.name));
    std::vector<float> changes;
    for (const auto& change : analysis->changes) changes.push_back(float(change.index) * SongAnalyzer::frameSeconds);
    song.notes = ChartMaker::MakeChart(analysis->all.onsets, float(clip->seconds), random, changes);
    if (song.notes.empty()) return refuse("own_song_failed", "the song has no sounds to tap to");
    song.tags = AudioFile::ReadTags(file);
    song.cover = ReadCover(song.tags.cover);
    song.clip = std::move(clip);
    song.analysis = std::move(*analysis);
    return song;
}

SongData* DIYSongImporter::Add(const DIYSong& song) {
    const auto name = NameFor(song);
    if (!NoteFileWriter::Write(name, song.notes, Folder())) return nullptr;
    Store::Set(ChartCopyKey(name), std::string_view(NoteFileWriter::Text(name, song.notes)));
    SaveTags(name, song.tags, song.cover);
    DIYSongData::Save(name, song.analysis);
    Link(name, song.file);
    Recordings::Add(song.file, song.clip);
    const DIYSongRecord record{.songName = name,
                               .songId = DIYSongRecord::IdOf(name),
                               .audioPath = song.file.string(),
                               .noteName = name,
                               .speed = runSpeed,
                               .type = 0,
                               .videoId = {}};
    record.Save();
    auto* row = SongTable::Instance().AddOwnSong(record);
    Songs(); // sets the new song's title, which depends on the titles of the other songs
    return row;
}

/// Returns when the song was last played, or `never` if the clock was ahead then. Otherwise this song would stay the
/// last one played until that date.
static Calendar::Moment LastPlayedAt(const SongData& song) {
    const auto moment = *DIYSongImporter::playedAt[song.SongId];
    return moment <= Calendar::Now() + std::chrono::days(1) ? moment : Daily::never;
}

/// Returns the player's own songs in the order of `Songs`. Fills `silent` with those whose file can't be found.
static SongList FindSongs(std::set<const SongData*>& silent) {
    RepairCharts();
    SongList songs;
    for (const auto& chart : Files::List(DIYSongImporter::Folder(), "*.txt"))
        if (auto* song = SongTable::Instance().LoadOwnSong(chart.string()); !song->File.empty()) {
            ApplyTags(*song);
            if (!DIYSongImporter::FindSound(*song)) silent.insert(song);
            songs.push_back(song);
        }
    DistinguishNamesakes(songs);
    std::ranges::sort(songs, {}, [&](auto* song) {
        return std::tuple(silent.contains(song), -LastPlayedAt(*song).time_since_epoch(), std::string_view(song->Note));
    });
    *ownSongs = songs;
    return songs;
}

SongList DIYSongImporter::Songs() {
    std::set<const SongData*> silent;
    return FindSongs(silent);
}

const SongList& DIYSongImporter::KnownSongs() {
    if (!*ownSongs) Songs();
    return **ownSongs;
}

SongData* DIYSongImporter::LastPlayed() {
    SongList songs = KnownSongs();
    std::ranges::sort(songs, {}, [](auto* song) {
        // players can open a song without playing it
        return std::pair(song->SongId != Songs::lastPlayed, -LastPlayedAt(*song).time_since_epoch());
    });
    const auto last = std::ranges::find_if(songs, [](auto* song) { return FindSound(*song); });
    return last != songs.end() ? *last : nullptr;
}

SongList DIYSongImporter::NextAfter(const SongData& song) {
    if (song.SongId >= 0) return {};
    std::set<const SongData*> silent;
    SongList next, elsewhere;
    const SongList songs = FindSongs(silent);
    const Files::Path file = song.File;
    for (auto* other : songs) {
        if (other->SongId == song.SongId || silent.contains(other)) continue;
        // all links are in one folder, which isn't an album
        const bool isNear = !IsLink(file) && Files::Path(other->File).parent_path() == file.parent_path();
        (isNear ? next : elsewhere).push_back(other);
    }
    std::ranges::sort(next, {}, [order = OrderAfter(file)](auto* other) { return order(other->File); });
    next.insert(next.end(), elsewhere.rbegin(), elsewhere.rend());
    return next;
}

std::vector<DIYSongFile> DIYSongImporter::NextInFolder(const Files::Path& file, JobStatus& status) {
    if (IsLink(file)) return {};
    constexpr size_t maxNext = 12;
    auto files = Device::FindMusic({file.parent_path()}, status, 1);
    std::erase(files, file);
    const size_t count = std::min(files.size(), maxNext);
    std::ranges::partial_sort(files, files.begin() + std::ptrdiff_t(count), {}, OrderAfter(file));
    std::vector<DIYSongFile> next;
    for (const auto& each : std::span(files).first(count)) {
        if (status.isCancelled) return {};
        auto tags = AudioFile::ReadTags(each);
        CompleteTags(tags, each.stem().string());
        next.push_back({each, tags.title, tags.artist});
    }
    return next;
}
