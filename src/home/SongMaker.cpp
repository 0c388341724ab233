#include "home/SongMaker.h"

#include "content/Localize.h"
#include "content/OwnPicture.h"
#include "core/Switches.h"
#include "data/SavedOf.h"
#include "engine/base/Letters.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/sound/AudioFile.h"
#include "flow/GameFlowManager.h"
#include "home/DIYSearchWnd.h"
#include "music/DIYSongImporter.h"
#include "play/GameScene.h"
#include "services/Video.h"
#include "ui/HintBoxWnd.h"
#include "ui/MessageBoxWnd.h"
#include "ui/WindowRegistry.h"

#include <algorithm>

/// Returns the reason why a file couldn't become a song. It is empty again once the file has changed.
static Stored<std::string>& Problem(const Files::Path& file) {
    const auto written = DIYSongImporter::ChangedAt(file).time_since_epoch().count();
    return Saved<std::string, "OwnSongProblem">[DIYSongRecord::IdOf(fmt::format("{} {}", file.string(), written))];
}

/// Saved values whose keys begin like this are the folders and files in `SongMaker::Dropped`.
static constexpr std::string_view droppedPrefix = "dropped ";
static std::string DroppedKey(const Files::Path& path) { return fmt::format("{}{}", droppedPrefix, path.string()); }

/// Returns the first sound files in a folder and the folders below it, sorted by name.
static std::vector<DIYSongFile> FirstIn(const Files::Path& folder, JobStatus& status) {
    constexpr size_t maxFiles = 12;
    auto files = Device::FindMusic({folder}, status);
    const auto end = files.begin() + std::ptrdiff_t(std::min(files.size(), maxFiles));
    std::ranges::partial_sort(files, end, {}, [](auto& file) { return Letters::SortKey(file.string()); });
    std::vector<DIYSongFile> first;
    for (auto file = files.begin(); file != end; ++file) first.push_back({*file, {}, {}});
    return first;
}

void SongMaker::Init() {
    Input::OnFile().Add(*this, [this](const std::string& file) {
        using enum Performance::State;
        const auto state = Performance::IsOn() ? Performance::Instance()->state : Over;
        // a hint would distract players who are steering
        if (state != Paused && state != Fallen && state != Over) return;
        if (OwnPicture::Import(*this, file) || !Switches::Now().diyFeature) return;
        std::error_code none;
        std::filesystem::is_directory(file, none) ? PlayFolder(file) : PlayDropped({{file, {}, {}}});
    });
}

void SongMaker::PlayFolder(const Files::Path& folder) {
    Job::Start<std::vector<DIYSongFile>>(
        *this, [folder](JobStatus& status) { return FirstIn(folder, status); },
        [this, folder](const std::vector<DIYSongFile>& files) {
            if (files.empty()) return HintBoxWnd::Show("@own_song_none");
            AddToList(folder);
            PlayDropped(files);
        });
}

void SongMaker::PlayDropped(const std::vector<DIYSongFile>& files) {
    const auto& file = files.front().file;
    if (auto* song = DIYSongImporter::Find(file)) return Performance::IsOn() ? ShowReady(*song) : Play(*song);
    const bool isBusy = isMaking() || GameFlowManager::IsLeaving();
    if (!isBusy || !Device::IsMusic(file)) return Make(file, {files.begin() + 1, files.end()});
    AddToList(file);
    HintBoxWnd::Show("@own_song_later");
}

void SongMaker::AddToList(const Files::Path& dropped) {
    Store::Set(DroppedKey(dropped), 1);
    if (const auto list = DIYSearchWnd::Instance()) list->ListDropped();
}

std::vector<Files::Path> SongMaker::Dropped() {
    std::vector<Files::Path> dropped;
    for (const auto& key : Store::Keys(droppedPrefix)) dropped.emplace_back(key.substr(droppedPrefix.size()));
    return dropped;
}

void SongMaker::ShowReady(const SongData& song) {
    HintBoxWnd::Show(fmt::format("{}: {}", song.Name, Localize::Text("own_song_ready")));
}

/// Starts making a road and shows the progress, unless another road is being made or the game is changing to another
/// screen. If the file can't be played, continues with the others. During a run, only a hint says that the road is
/// being made.
void SongMaker::Make(const Files::Path& file, const std::vector<DIYSongFile>& others) {
    if (isMaking()) return HintBoxWnd::Show("@own_song_one");
    if (GameFlowManager::IsLeaving()) return;
    const auto showTitle = [this, name = file.stem().string()](AudioFile::Tags tags) {
        DIYSongImporter::CompleteTags(tags, name);
        title = Text::Plain(tags.title);
    };
    showTitle({});
    readingTitle->Cancel(); // the last file's title may still arrive from a slow drive
    readingTitle =
        Job::Start<AudioFile::Tags>(*this, [file](JobStatus&) { return AudioFile::ReadTags(file); }, showTitle);
    Problem(file) = "";
    removed.erase(file);
    levelAtStart = GameScene::Instance();
    job = Job::Start<DIYSong>(
        *this, [file](JobStatus& status) { return DIYSongImporter::Import(file, status); },
        [this, others](const DIYSong& song) { Finish(song, others); });
    // otherwise, a drive that doesn't respond would block all other songs
    Run(CancelIfStuck(job, file, [] {
        HintBoxWnd::Show("@own_song_unreadable"); // not saved as the file's problem, because it may work later
    }));
    startsWhenReady = !Performance::IsOn();
    if (startsWhenReady)
        DIYSearchWnd::Open();
    else
        After(noticeableSeconds, [this] {
            if (isMaking()) HintBoxWnd::Show("@own_song_prepare");
        });
}

Routine SongMaker::CancelIfStuck(Ref<Job> work, Files::Path path, Function<void()> onCancelled) {
    constexpr float maxSilentSeconds = 30;
    for (float before = -1; work->isRunning() && work->progress() > before;) {
        before = work->progress();
        co_await Seconds(maxSilentSeconds);
    }
    if (!work->isRunning()) co_return;
    work->Cancel();
    Log::Warning("{}: its drive doesn't respond", path.string());
    onCancelled();
}

/// Starts the new song, or says why it couldn't be made. If the player dropped the file during a run, has started
/// another song or is watching a video for a reward, only says that the new song is ready.
void SongMaker::Finish(const DIYSong& song, const std::vector<DIYSongFile>& others) {
    const bool isStillWaiting =
        startsWhenReady && levelAtStart == GameScene::Instance() && !Performance::IsOn() && !Video::Running();
    auto* row = song.problem.empty() ? DIYSongImporter::Add(song) : nullptr;
    if (!row) {
        const std::string problem = song.problem.empty() ? "own_song_failed" : song.problem;
        Problem(song.file) = problem;
        Log::Warning("{}: {}", song.file.string(), song.details.empty() ? "its road can't be saved" : song.details);
        const auto list = DIYSearchWnd::Instance();
        const bool continues = isStillWaiting && list && !others.empty(); // players may have left the progress page
        if (continues || !list || !list->Shows(song.file)) HintBoxWnd::Show(fmt::format("@{}", problem));
        if (continues) PlayFirst(others);
        return;
    }
    if (!isStillWaiting || !GameFlowManager::EnterGame({.song = row, .from = "own song"})) ShowReady(*row);
}

void SongMaker::PlayFile(const Files::Path& file) { PlayFirst({{file, {}, {}}}); }

void SongMaker::PlayFirst(const std::vector<DIYSongFile>& files) {
    if (files.empty()) return;
    const auto& file = files.front().file;
    auto* song = DIYSongImporter::Find(file);
    song ? Play(*song) : Make(file, {files.begin() + 1, files.end()});
}

void SongMaker::FindNext(const Living& owner, const SongData& song, Function<void(std::vector<DIYSongFile>)> then) {
    Job::Start<std::vector<DIYSongFile>>(
        owner,
        [file = Files::Path(song.File)](JobStatus& status) { return DIYSongImporter::NextInFolder(file, status); },
        [then = std::move(then)](std::vector<DIYSongFile> files) mutable {
            std::erase_if(
                files, [](auto& one) { return !ProblemOf(one.file).empty() || Instance().removed.contains(one.file); });
            then(std::move(files));
        });
}

void SongMaker::Play(SongData& song) {
    const bool hasSound = DIYSongImporter::FindSound(song);
    const Files::Path file = song.File;
    const bool hasNewRecording = hasSound && !DIYSongImporter::Find(file);
    if (hasNewRecording) return Make(file, {});
    if (hasSound) return void(GameFlowManager::EnterGame({.song = &song, .from = "own song"}));
    const std::string missing =
        fmt::format("{}\n{}\n{}\n\n{}", Localize::Text("own_song_missing"), file.filename().string(),
                    file.parent_path().string(), Localize::Text("own_song_missing_info"));
    AskToRemove(song, missing);
}

void SongMaker::AskToRemove(const SongData& song, const std::string& about) {
    MessageBoxWnd::Show(*this, {.content = fmt::format("{}\n\n{}", song.Name, Text::Translated(about)),
                                .ok = "@own_song_remove",
                                .cancel = "@not_now",
                                .isRisky = true,
                                .onOk = [this, name = song.Note, file = Files::Path(song.File)] {
                                    DIYSongImporter::Forget(name);
                                    removed.insert(file);
                                    Store::Remove(DroppedKey(file));
                                    onRemoved();
                                }});
}

std::string SongMaker::ProblemOf(const Files::Path& file) { return Problem(file); }
