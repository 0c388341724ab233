#include "home/DIYSearchWnd.h"

#include "engine/Loop.h"
#include "engine/base/Letters.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "engine/ui/Touch.h"
#include "flow/GameFlowManager.h"
#include "home/ListRows.h"
#include "home/SearchWnd.h"
#include "home/SongMaker.h"
#include "home/SongSearch.h"
#include "music/DIYSongImporter.h"
#include "ui/EmptyFolder.h"
#include "ui/Keyboard.h"

#include <chrono>
#include <map>
#include <mutex>
#include <tuple>

REGISTER(DIYSongItem)
REGISTER(SongWave)
REGISTER(DIYSearchWnd)

/// Room for the sound wave above the list. While something is typed, the list covers the wave.
static constexpr float waveHeight = 420;

/// Tells players where to put their music, or that the game can't read the folder.
static void ShowMusicFolder(EmptyFolder& row, bool hasSounds, bool isStuck) {
    const auto folder = Device::MusicFolder();
    std::error_code problem;
    if (!isStuck) std::filesystem::directory_iterator(folder, problem);
    if (isStuck || problem == std::errc::permission_denied)
        row.Show(folder, "@own_song_locked");
    else
        row.Show(folder, hasSounds ? "@own_songs_info" : "@own_song_none", "@own_song_none_info");
}

void DIYSongItem::OnCreate() {
    object().GetOrAdd<Touch>().onClick = [this](const Pointer&) { btnEnter->Click(); };
    btnPreview->onClick = [this] { SongPreview::Instance().Press(previewSong); };
}

void DIYSongItem::Show(const std::string& name, const Files::Path& file, const std::string& details,
                       const std::string& problem) {
    previewSong.SongId = DIYSongRecord::IdOf(file.string());
    previewSong.File = file.string();
    heard->SetActive(problem.empty());
    btnPreview->SetActive(problem.empty());
    const auto* song = DIYSongImporter::Find(file);
    song ? record->Show(*song) : record->Show(name);
    record->group().grey = !problem.empty();
    songName->text = Text::Plain(name);
    stateText->text = problem.empty() ? Text::Plain(details) : "@" + problem;
    stateText->SetActive(!stateText->text.empty());
    stateText->colour = Style::Colour(problem.empty() ? "mist" : "rose");
    ShowRemoveButton(false);
}

void DIYSongItem::ShowRemoveButton(bool isShown) {
    btnRemove->SetActive(isShown);
    Rect::Of(*words)->right = btnEnter->rect().right + btnEnter->rect().size().x + (isShown ? 96.0f : 24.0f);
}

void DIYSongItem::Show(SongData& song) {
    Show(song.Name, song.File, song.Author, DIYSongImporter::FindSound(song) ? "" : "own_song_missing");
    record->Show(song);
    btnEnter->onClick = [&song] { SongMaker::Instance().Play(song); };
    ShowRemoveButton(true);
    btnRemove->onClick = [&song] { SongMaker::Instance().AskToRemove(song); };
}

void SongWave::Show(float progress) {
    constexpr std::array barHeights{48,  84,  44,  28,  68,  36, 24, 116, 132, 64,  96,  104, 20, 44,
                                    148, 116, 92,  164, 108, 20, 76, 128, 72,  124, 188, 88,  32, 96,
                                    68,  36,  132, 148, 60,  64, 84, 20,  24,  92,  72,  36,  52};
    const auto bar = std::min(size_t(progress * float(barHeights.size())), barHeights.size() - 1);
    laid->fill = mirrored->fill = float(bar + 1) / float(barHeights.size());
    int highest = 0;
    for (size_t i = bar ? bar - 1 : 0; i <= std::min(bar + 1, barHeights.size() - 1); ++i)
        highest = std::max(highest, barHeights[i]);
    ball->object().position = {-480 + 24 * int(bar), highest - 84, 0};
}

void DIYSearchWnd::OnOpen() {
    btnClose->onClick = btnLookAround->onClick = [this] { Close(); };
    btnClear->onClick = [this] {
        input->Set("");
        input->Focus();
    };
    input->onChanged = [this](const std::string&) { Search(); };
    input->onDone = [this] {
        const auto found = Matches();
        const bool hasTyped = !SongSearch::Query(input->text).empty();
        if (found.empty()) return;
        if (hasTyped || found.size() == 1)
            SongMaker::Instance().PlayFile(firstFile);
        else
            Keyboard::ChooseFirstRow(scroll->scroll());
    };
    input->Focus();
    ReadFolders();
}

/// Reads an empty folder again, because players may just have copied music into it.
void DIYSearchWnd::OnFocus(bool hasFocus) {
    if (hasFocus && sounds.empty() && !reading->isRunning()) ReadFolders();
}

void DIYSearchWnd::ReadFolders() {
    reading->Cancel();
    reading = Job::Start<std::vector<Sound>>(
        *this,
        [folder = Device::MusicFolder(), dropped = SongMaker::Dropped(), known = SoundsOfSongs()](JobStatus& status) {
            return FindSounds(folder, dropped, known, status);
        },
        [this](std::vector<Sound> all) {
            scroll->Clear(); // its rows point to the old sounds
            sounds = std::move(all);
            sounds.empty() ? Search() : ReadTags(0);
        });
    isStuck = false;
    WatchDrive();
}

/// If the drive of the music folder doesn't respond, lists what is known without it.
void DIYSearchWnd::WatchDrive() {
    Run(SongMaker::CancelIfStuck(reading, Device::MusicFolder(), [this] {
        isStuck = true;
        if (sounds.empty()) sounds = SoundsOfSongs();
        for (auto& sound : sounds) sound.UpdateKeys();
        Search();
    }));
}

void DIYSearchWnd::Sound::UpdateKeys() {
    searchText = SongSearch::SearchText({name, artist, file.stem().string(), place.string()});
    sortKey = Letters::SortKey(name);
}

/// Returns the artist and the folders, but no folder that only repeats the artist.
std::string DIYSearchWnd::Sound::Details() const {
    std::string about = artist;
    const char* between = about.empty() ? "" : " · ";
    for (const auto& part : place)
        if (Letters::Plain(part.string()) != Letters::Plain(artist))
            about += std::exchange(between, " / ") + part.string();
    return about;
}

/// Returns the files that already have a road, with the titles shown in the game. If a file has moved, no folder is
/// shown: the game only has a link to it in the saves.
std::vector<DIYSearchWnd::Sound> DIYSearchWnd::SoundsOfSongs() {
    std::vector<Sound> known;
    for (const auto* song : DIYSongImporter::Songs()) {
        const Files::Path file = song->File;
        const bool hasMoved = DIYSongImporter::IsLink(file);
        known.push_back({file, song->Name, hasMoved ? "" : file.parent_path().filename(), song->Author});
    }
    return known;
}

/// Returns a sound file with the title and artist from its name.
DIYSearchWnd::Sound DIYSearchWnd::SoundOf(const Files::Path& file, const Files::Path& place) {
    AudioFile::Tags tags;
    DIYSongImporter::CompleteTags(tags, file.stem().string());
    return {.file = file, .name = tags.title, .place = place, .artist = tags.artist};
}

/// Finds all sound files below `folder` and in the dropped folders, and adds the dropped files and those in `known`,
/// which may be anywhere. Each `place` holds the folders, such as "Band/Album". It includes the file name if another
/// file there differs only in its ending.
std::vector<DIYSearchWnd::Sound> DIYSearchWnd::FindSounds(const Files::Path& folder,
                                                          const std::vector<Files::Path>& dropped,
                                                          std::vector<Sound> known, JobStatus& status) {
    std::vector<Files::Path> folders{folder};
    for (const auto& path : dropped) {
        std::error_code none;
        if (std::filesystem::is_directory(path, none))
            folders.push_back(path);
        else // before the songs, because those have better titles
            known.insert(known.begin(), SoundOf(path, path.parent_path().filename()));
    }
    const auto files = Device::FindMusic(folders, status);
    std::map<Files::Path, int> namesakes;
    for (auto file : files) {
        if (status.isCancelled) return {};
        ++namesakes[file.replace_extension()];
    }
    std::vector<Sound> all;
    for (const auto& file : files) {
        if (status.isCancelled) return {};
        const bool isAlone = namesakes.at(file.parent_path() / file.stem()) == 1;
        const auto path = isAlone ? file.parent_path() : file;
        auto place = path.lexically_relative(folder);
        if (place == ".") place.clear();
        if (place.native().starts_with("..")) place = path.filename(); // in a dropped folder
        all.push_back(SoundOf(file, place));
    }
    for (const auto& song : known) {
        if (status.isCancelled) return {};
        // a moved file keeps its own title, because the song's may come from the file's old name
        const bool hasMoved = song.place.empty();
        const auto name = song.file.filename();
        const auto isSame = [&](const Sound& sound) {
            std::error_code none;
            const bool canBeSame = hasMoved || sound.file.native().ends_with(name.native()); // saves most disk accesses
            return canBeSame && std::filesystem::equivalent(sound.file, song.file, none);
        };
        const auto same = std::ranges::find_if(all, isSame);
        if (same == all.end() && Files::Exists(song.file))
            all.insert(all.begin(), song);
        else if (same != all.end() && !hasMoved) {
            same->file = song.file; // the music folder may only have a link to it
            same->name = song.name;
            same->artist = song.artist;
        }
    }
    for (auto& sound : all) {
        if (status.isCancelled) return {};
        sound.UpdateKeys();
    }
    return all;
}

/// Returns a file's title and artist, without its cover. Remembers them until the game ends or the file changes,
/// because reading thousands of files takes seconds.
static AudioFile::Tags TagsOf(const Files::Path& file) {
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

/// Reads titles and artists in the background, and shows each batch as soon as it has been read. The first batch also
/// shows the list, so most players see it in its final order at once.
void DIYSearchWnd::ReadTags(size_t from) {
    if (from >= sounds.size()) return;
    // headless runs have to be repeatable, so their batches end after a number of files instead
    const bool hasTimeLimit = !Loop::waitsForJobs;
    const size_t maxFiles = hasTimeLimit ? sounds.size() : 200;
    const auto maxTime = std::chrono::milliseconds(from == 0 ? 1000 : 300);
    const auto first = sounds.begin() + std::ptrdiff_t(from);
    std::vector<Sound> next(first, first + std::ptrdiff_t(std::min(maxFiles, sounds.size() - from)));
    reading = Job::Start<std::vector<Sound>>(
        *this,
        [next = std::move(next), hasTimeLimit, maxTime](JobStatus& status) mutable {
            const auto end = std::chrono::steady_clock::now() + maxTime;
            size_t count = 0;
            for (auto& sound : next) {
                const bool isLate = hasTimeLimit && count > 0 && std::chrono::steady_clock::now() > end;
                if (status.isCancelled || isLate) break;
                ++count;
                const auto tags = TagsOf(sound.file);
                // without a title, the name from `FindSounds` stays, because it may be the one shown in the game
                if (!tags.title.empty()) sound.name = tags.title;
                if (!tags.title.empty() || !tags.artist.empty()) sound.artist = tags.artist;
                sound.UpdateKeys();
            }
            next.resize(count);
            return std::move(next);
        },
        [this, from](std::vector<Sound> read) {
            const SongSearch::Query query(input->text);
            const auto matches = [&](const Sound& sound) { return query.Matches(sound.searchText); };
            const bool hasRows = scroll->count() > 0 && std::ranges::any_of(sounds, matches);
            size_t next = from;
            for (auto& sound : read) {
                const bool isNew = !matches(sounds[next]) && matches(sound);
                sounds[next] = std::move(sound);
                if (hasRows && isNew) AddRow(sounds[next]); // at the end, until `OnFrame` sorts the list
                ++next;
            }
            isSorted = false;
            hasRows ? scroll->Refresh() : Search();
            ReadTags(next);
        });
    if (from == 0) WatchDrive();
}

/// Returns true if the player may be about to press a row, so that none may move.
bool DIYSearchWnd::IsChoosing() const {
    const Area list = scroll->rect().inCanvas();
    return !input->hasFocus() || scroll->scroll().offset != 0 ||
           std::ranges::any_of(Input::Pointing(),
                               [&](const Finger& finger) { return list.Contains(Canvas::ToUnits(finger.position)); });
}

void DIYSearchWnd::Search() {
    btnClear->SetActive(!input->text.empty());
    scroll->scroll().offset = 0;
    ShowMatches();
}

std::vector<const DIYSearchWnd::Sound*> DIYSearchWnd::Matches() const {
    std::vector<const Sound*> sorted;
    for (const auto& sound : sounds) sorted.push_back(&sound);
    std::ranges::sort(sorted, {}, [](auto* sound) { return std::tie(sound->sortKey, sound->file); });
    return SongSearch::Query(input->text).Find(sorted, &Sound::searchText);
}

bool DIYSearchWnd::Shows(const Files::Path& file) const {
    constexpr bool includesHidden = true; // the progress may still cover the list
    const Area list = scroll->rect().inCanvas();
    return std::ranges::any_of(scroll->object().AllBelow<DIYSongItem>(includesHidden), [&](auto& row) {
        return file == row->file() && list.Contains(row->stateText->rect().inCanvas().middle());
    });
}

void DIYSearchWnd::ShowMatches() {
    isSorted = true;
    const SongSearch::Query query(input->text);
    scroll->Clear();
    scroll->paddingTop = query.empty() ? waveHeight : 12;
    const auto addFolder = [this] {
        scroll->Add<EmptyFolder>([this](EmptyFolder& row) { ShowMusicFolder(row, !sounds.empty(), isStuck); });
    };
    if (sounds.empty() && !reading->isRunning()) return addFolder();
    if (query.empty()) scroll->Add<UISongGroup>([](UISongGroup& row) { row.Show("@own_song_pick"); });
    const auto found = Matches();
    if (!found.empty()) firstFile = found.front()->file;
    for (const auto* sound : found) AddRow(*sound);
    if (found.empty() && !query.empty()) scroll->Add<SearchNothing>([](auto&) {});
    if (!found.empty() && query.empty()) addFolder();
}

void DIYSearchWnd::AddRow(const Sound& sound) {
    scroll->Add<DIYSongItem>([this, &sound](DIYSongItem& row) { Fill(row, sound); });
}

void DIYSearchWnd::Fill(DIYSongItem& row, const Sound& sound) {
    row.Show(sound.name, sound.file, sound.Details(), SongMaker::ProblemOf(sound.file));
    row.btnEnter->onClick = [file = sound.file] { SongMaker::Instance().PlayFile(file); };
}

void DIYSearchWnd::OnFrame() {
    constexpr float crossingSeconds = 12;
    crossed = std::fmod(crossed + Time::delta / crossingSeconds, 1.0f);
    wave->Show(crossed);
    const bool showsWave = scroll->paddingTop == waveHeight;
    night->alpha = showsWave ? glm::clamp(scroll->scroll().offset / 300, 0.0f, 1.0f) : 1;

    if (GameFlowManager::IsLeaving()) return; // the page fades out as it is
    const bool hasBetterOrder = !isSorted && (!reading->isRunning() || !input->text.empty());
    if (hasBetterOrder && !IsChoosing()) ShowMatches();
    const auto& maker = SongMaker::Instance();
    const bool hasEnded = makingSeconds > 0 && !maker.isMaking();
    makingSeconds = maker.isMaking() ? makingSeconds + Time::delta : 0;
    if (hasEnded) scroll->Refresh(); // if the file couldn't become a song, its row now says why
    const bool showsProgress = makingSeconds > SongMaker::noticeableSeconds;
    making->SetActive(showsProgress);
    scroll->SetActive(!showsProgress);
    if (!showsProgress) return;
    makingWave->Show(maker.progress());
    makingName->text = maker.songTitle();
}
