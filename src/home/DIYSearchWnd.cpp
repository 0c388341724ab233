#include "home/DIYSearchWnd.h"

#include "engine/Loop.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "flow/GameFlowManager.h"
#include "home/ListRows.h"
#include "home/SearchWnd.h"
#include "home/SongMaker.h"
#include "home/SongSearch.h"
#include "music/DIYSongImporter.h"
#include "ui/EmptyFolder.h"
#include "ui/Keyboard.h"

#include <span>
#include <tuple>

using namespace std::chrono_literals;

REGISTER(SongWave)
REGISTER(DIYSearchWnd)

/// Room for the sound wave above the list. While something is typed, the list covers the wave.
static constexpr float waveHeight = 420;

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
        if (hasTyped || found.size() == 1) // quick players press Enter before there are any rows
            SongMaker::Instance().PlayFile(scroll->count() > 0 ? firstFile : found.front()->file);
        else
            Keyboard::ChooseFirstRow(scroll->scroll());
    };
    input->Focus();
    ReadFolders();
}

/// Reads the folders again, because players may just have copied music into them.
void DIYSearchWnd::OnFocus(bool hasFocus) {
    if (hasFocus && !reading->isRunning()) ReadFolders();
}

/// Looks for sound files in the music folder, and for those that players have dropped on the window.
void DIYSearchWnd::ReadFolders() {
    const bool isComplete = !sounds.empty() && !reading->isRunning() && !isStuck;
    reading->Cancel();
    auto dropped = SongMaker::Dropped();
    auto known = SoundFinder::FilesOfSongs();
    // a single file on a drive that doesn't respond would keep the whole list empty
    std::erase_if(dropped, [](auto& path) { return !DIYSongImporter::IsReachable(path); });
    std::erase_if(known, [](auto& sound) { return !DIYSongImporter::IsReachable(sound.file); });
    reading = Job::Start<std::vector<SoundFile>>(
        *this,
        [folder = Device::MusicFolder(), dropped = std::move(dropped), known = std::move(known)](JobStatus& status) {
            return SoundFinder::Find(folder, dropped, known, status);
        },
        [this, isComplete](std::vector<SoundFile> found) {
            isStuck = false;
            const bool hasSameFiles = std::ranges::equal(found, sounds, {}, &SoundFile::file, &SoundFile::file);
            if (isComplete && hasSameFiles) return;
            scroll->Clear(); // its rows point to the old sounds
            firstFile.clear();
            sounds = std::move(found);
            if (sounds.empty()) return Search();
            ReadTitles(0);
            WatchDrive();
        });
    WatchDrive();
}

/// If the drive of the music folder doesn't respond, lists what is known without it.
void DIYSearchWnd::WatchDrive() {
    Run(SongMaker::CancelIfStuck(reading, Device::MusicFolder(), [this] {
        isStuck = true;
        if (sounds.empty()) sounds = SoundFinder::FilesOfSongs();
        Search();
    }));
}

/// Reads titles and artists in the background, and shows each batch as soon as it has been read. The first batch also
/// shows the list, so most players see it in its final order at once.
void DIYSearchWnd::ReadTitles(size_t from) {
    if (from >= sounds.size()) return;
    // headless runs have to be repeatable, so their batches end after a number of files instead of a time
    const size_t maxFiles = Loop::waitsForJobs ? 200 : 10'000; // copying many more would take longer than a frame
    const std::chrono::milliseconds maxTime = Loop::waitsForJobs ? 1h : from == 0 ? 1000ms : 300ms;
    const auto batch = std::span(sounds).subspan(from, std::min(maxFiles, sounds.size() - from));
    reading = Job::Start<std::vector<SoundFile>>(
        *this,
        [next = std::vector(batch.begin(), batch.end()), maxTime](JobStatus& status) mutable {
            return SoundFinder::ReadTitles(std::move(next), maxTime, status);
        },
        [this, from](std::vector<SoundFile> read) {
            const size_t next = from + read.size();
            ShowTitles(from, std::move(read));
            ReadTitles(next);
        });
}

/// Shows the titles of a batch. Rows stay in place, and new matches are added at the end, until `OnFrame` sorts the
/// list.
void DIYSearchWnd::ShowTitles(size_t from, std::vector<SoundFile> read) {
    const SongSearch::Query query(input->text);
    const bool hasRows = !firstFile.empty();
    for (size_t i = 0; i < read.size(); ++i) {
        SoundFile& sound = sounds[from + i];
        const bool wasListed = query.Matches(sound.searchText);
        sound = std::move(read[i]);
        if (hasRows && !wasListed && query.Matches(sound.searchText)) AddRow(sound);
    }
    isSorted = false;
    hasRows ? scroll->Refresh() : Search();
}

void DIYSearchWnd::Search() {
    btnClear->SetActive(!input->text.empty());
    scroll->scroll().offset = 0;
    ShowMatches();
}

std::vector<const SoundFile*> DIYSearchWnd::Matches() const {
    std::vector<const SoundFile*> sorted;
    for (const auto& sound : sounds) sorted.push_back(&sound);
    std::ranges::sort(sorted, {}, [](auto* sound) { return std::tie(sound->sortKey, sound->file); });
    return SongSearch::Query(input->text).Find(sorted, &SoundFile::searchText);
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
    const auto found = Matches();
    firstFile = found.empty() ? Files::Path() : found.front()->file;
    scroll->Clear();
    scroll->paddingTop = query.empty() ? waveHeight : 12;
    if (sounds.empty() && !reading->isRunning()) return AddFolder();
    if (query.empty()) scroll->Add<UISongGroup>([](UISongGroup& row) { row.Show("@own_song_pick"); });
    for (const auto* sound : found) AddRow(*sound);
    if (found.empty() && !query.empty()) scroll->Add<SearchNothing>([](auto&) {});
    if (!found.empty() && query.empty()) AddFolder();
}

/// Returns false if the player may be about to press a row. Without a search, rows also stay until all titles have been
/// read, because the whole list would keep moving.
bool DIYSearchWnd::MayMoveRows() const {
    if (input->text.empty() && reading->isRunning()) return false;
    const auto isOnList = [list = scroll->rect().inCanvas()](const Finger& finger) {
        return list.Contains(Canvas::ToUnits(finger.position));
    };
    return input->hasFocus() && scroll->scroll().offset == 0 && std::ranges::none_of(Input::Pointing(), isOnList);
}

void DIYSearchWnd::AddRow(const SoundFile& sound) {
    scroll->Add<DIYSongItem>([&sound](DIYSongItem& row) {
        row.Show(sound.name, sound.file, sound.Details(), SongMaker::ProblemOf(sound.file));
        row.btnEnter->onClick = [file = sound.file] { SongMaker::Instance().PlayFile(file); };
    });
}

/// Adds a row that tells players where to put their music, or that the game can't read the folder.
void DIYSearchWnd::AddFolder() {
    scroll->Add<EmptyFolder>([this](EmptyFolder& row) {
        const auto folder = Device::MusicFolder();
        std::error_code problem;
        if (!isStuck && DIYSongImporter::IsReachable(folder)) std::filesystem::directory_iterator(folder, problem);
        if (isStuck || problem == std::errc::permission_denied)
            row.Show(folder, "@own_song_locked");
        else
            row.Show(folder, sounds.empty() ? "@own_song_none" : "@own_songs_info", "@own_song_none_info");
    });
}

void DIYSearchWnd::OnFrame() {
    constexpr float crossingSeconds = 12;
    crossed = std::fmod(crossed + Time::delta / crossingSeconds, 1.0f);
    wave->Show(crossed);
    const bool showsWave = scroll->paddingTop == waveHeight;
    night->alpha = showsWave ? glm::clamp(scroll->scroll().offset / 300, 0.0f, 1.0f) : 1;

    if (GameFlowManager::IsLeaving()) return; // the page fades out as it is
    if (std::exchange(hasNewFiles, false)) ReadFolders();
    if (!isSorted && MayMoveRows()) ShowMatches();
    ShowProgress();
}

/// While the game makes a road, shows the progress instead of the list.
void DIYSearchWnd::ShowProgress() {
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
