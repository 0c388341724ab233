#include "music/DIYSongImporter.h"

#include "engine/base/Global.h"
#include "engine/base/Job.h"
#include "engine/base/Random.h"
#include "engine/sound/AudioFile.h"
#include "engine/sound/Recordings.h"
#include "engine/store/Codes.h"
#include "engine/store/Records.h"
#include "engine/store/Store.h"
#include "music/DIYSongData.h"
#include "music/NoteFileWriter.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

constexpr int runSpeed = 20;
constexpr float decoding = 0.6f; // of the time that an import takes

/// The file's name without its extension, on one line and short enough to be a file's name again.
std::string SongName(const std::filesystem::path& file) {
    std::string name = file.stem().string();
    std::ranges::replace_if(name, [](char letter) { return letter >= 0 && letter < ' '; }, ' ');
    size_t length = std::min<size_t>(name.size(), 200);
    while (length > 0 && length < name.size() && (name[length] & 0xc0) == 0x80) --length;
    return name.substr(0, length);
}

Files::Path ChartOf(const std::string& name) { return DIYSongImporter::Folder() / (name + ".txt"); }

/// Chart and stars of a song hang on its name. So namesakes get numbers, and a song that comes again keeps its own,
/// also when its file has another name now.
std::string OwnName(const DIYSong& song) {
    std::error_code none;
    for (const auto* own : DIYSongImporter::Songs())
        if (own->File == song.file || std::filesystem::equivalent(own->File, song.file, none)) return own->Note;

    const auto isTaken = [&](const std::string& name) {
        const auto chart = Files::Read(ChartOf(name));
        return chart && chart != NoteFileWriter::Text(name, song.notes); // the same chart: a file that was moved
    };
    std::string name = song.name;
    for (int number = 2; isTaken(name); ++number) name = fmt::format("{} ({})", song.name, number);
    return name;
}

Files::Path TagsOf(std::string_view name) { return DIYSongImporter::Folder() / fmt::format("{}.json", name); }

/// A second name for the sound's file, so that it may move: it takes no room, and none is made of a file on another
/// disk.
Files::Path LinkOf(std::string_view name, const Files::Path& file) {
    return Files::Saves("sounds") / fmt::format("{}{}", name, file.extension().string());
}

/// The player has deleted the song's file: no other name of its sound is left.
bool IsDeleted(std::string_view name) {
    DIYSongRecord record;
    record.GetFromPrefs(name);
    const Files::Path file = record.audioPath;
    std::error_code none;
    return (DIYSongImporter::IsLink(file) || !Files::Exists(file)) &&
           std::filesystem::hard_link_count(LinkOf(name, file), none) == 1;
}

void Link(std::string_view name, const Files::Path& file) {
    const auto link = LinkOf(name, file);
    std::error_code error;
    const auto target = std::filesystem::canonical(file, error);
    if (target == link) return;
    std::filesystem::create_directories(link.parent_path(), error);
    Files::Remove(link);
    std::filesystem::create_hard_link(target, link, error);
}

/// A song without tags is called like its file and has no cover of its own.
void ShowTags(SongData& song) {
    const auto tags = Records::Load<AudioFile::Tags>(TagsOf(song.Note)).value_or(AudioFile::Tags());
    if (!tags.title.empty()) song.Name = tags.title;
    song.Author = tags.artist;
    if (const auto cover = DIYSongImporter::CoverOf(song.Note); Files::Exists(cover)) song.Cover = cover.string();
}

/// As large as songs show it.
std::optional<Picture> CoverFrom(std::string_view bytes) {
    constexpr int width = 256;
    auto cover = Picture::Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    while (cover && std::min(cover->size.x, cover->size.y) >= 2 * width) cover = cover->Half();
    return cover;
}

/// Each chart also lies among the saved values: a file that is damaged or gone comes back with the next start.
constexpr std::string_view copies = "chart ";
std::string CopyOf(std::string_view name) { return fmt::format("{}{}", copies, name); }

Global<bool> areChartsWhole;
void MendCharts() {
    if (std::exchange(*areChartsWhole, true)) return;
    for (const auto& chart : Files::List(DIYSongImporter::Folder(), "*.txt"))
        if (const auto copy = CopyOf(chart.stem().string()); !Store::Has(copy))
            Store::Set(copy, std::string_view(Files::Read(chart).value_or("")));
    for (const auto& copy : Store::Keys(copies))
        if (const auto name = copy.substr(copies.size()); IsDeleted(name))
            DIYSongImporter::Forget(name);
        else if (Files::Read(ChartOf(name)) != *Store::Find(copy))
            Files::Write(ChartOf(name), *Store::Find(copy));
}

} // namespace

std::filesystem::path DIYSongImporter::Folder() { return Files::Saves("charts"); }

Files::Path DIYSongImporter::CoverOf(std::string_view name) { return Folder() / fmt::format("{}.png", name); }

bool DIYSongImporter::IsLink(const Files::Path& file) { return file.parent_path() == Files::Saves("sounds"); }

void DIYSongImporter::FindSound(SongData& song) {
    const auto link = LinkOf(song.Note, song.File);
    if (!Files::Exists(song.File) && Files::Exists(link)) song.File = link.string();
}

void DIYSongImporter::Forget(std::string_view name) {
    DIYSongRecord record;
    record.GetFromPrefs(name);
    for (const auto& file : {ChartOf(std::string(name)), TagsOf(name), CoverOf(name), LinkOf(name, record.audioPath)})
        Files::Remove(file);
    Store::Remove(CopyOf(name));
}

DIYSong DIYSongImporter::Import(const std::filesystem::path& file, JobSide& side) {
    std::error_code none; // of no file at all
    DIYSong song{.name = SongName(file), .file = std::filesystem::absolute(file, none)};
    const auto refuse = [&](std::string problem, std::string details) {
        song.clip = nullptr;
        song.problem = std::move(problem);
        song.details = std::move(details);
        return song;
    };

    if (!Files::Exists(file)) return refuse("own_song_missing", "it is not there any more");
    auto [clip, error] = AudioFile::Read(file, Sound::rate, &side, decoding);
    if (!clip) return refuse(error == AudioFile::tooLong ? "own_song_long" : "own_song_unreadable", error);
    if (clip->seconds < BasicController::shortest) return refuse("own_song_short", "it is shorter than 30 seconds");

    const SongSound sound{.rate = clip->rate,
                          .frames = clip->frames,
                          .read = [&](int64_t frame, int count, float* stereo) { clip->Read(frame, count, stereo); }};
    auto analysis = SongAnalyzer::AnalyzeSong(sound, side);
    if (!analysis) return refuse("own_song_failed", "nobody waits for it any more");

    // The same song gets the same road, however often it is brought along.
    RandomSource random(Codes::Hash(song.name));
    std::vector<float> changes;
    for (const auto& change : analysis->changes) changes.push_back(float(change.index) * SongAnalyzer::frameLength);
    song.notes = BasicController::CreatePoint(analysis->all.onsets, float(clip->seconds), random, changes);
    if (song.notes.size() < BasicController::fewestNotes)
        return refuse("own_song_failed", "there is nothing to tap to");
    song.tags = AudioFile::ReadTags(file);
    song.cover = CoverFrom(song.tags.cover);
    song.clip = std::move(clip);
    song.analysis = std::move(*analysis);
    return song;
}

SongData* DIYSongImporter::Keep(const DIYSong& song) {
    const auto name = OwnName(song);
    if (!NoteFileWriter::Write(name, song.notes, Folder())) return nullptr;
    Store::Set(CopyOf(name), std::string_view(NoteFileWriter::Text(name, song.notes)));
    if (!song.cover || !song.cover->Save(CoverOf(name))) Files::Remove(CoverOf(name));
    Records::Save(TagsOf(name), song.tags);
    DIYSongData::Serialize(name, song.analysis);
    Link(name, song.file);
    Recordings::Keep(song.file, song.clip);
    const DIYSongRecord record{.songName = name,
                               .songId = DIYSongRecord::IdOf(name),
                               .audioPath = song.file.string(),
                               .noteName = name,
                               .speed = runSpeed,
                               .type = 0,
                               .videoId = {}};
    record.WriteToPrefs();
    auto* row = SongTable::Instance().CreateOneDIYData(record);
    ShowTags(*row);
    return row;
}

SongList DIYSongImporter::Songs() {
    MendCharts();
    SongList songs;
    for (const auto& chart : Files::List(DIYSongImporter::Folder(), "*.txt"))
        if (auto* song = SongTable::Instance().GetOneDIYData(chart.string()); !song->File.empty()) {
            ShowTags(*song);
            FindSound(*song);
            songs.push_back(song);
        }
    std::ranges::sort(songs, {}, [](auto* song) {
        return std::pair(-playedAt[song->SongId]->time_since_epoch(), std::string_view(song->Note));
    });
    return songs;
}
