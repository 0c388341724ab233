#pragma once
#include "core/Singletons.h"
#include "engine/base/Job.h"
#include "engine/base/Signal.h"
#include "engine/store/Files.h"

#include <set>

struct DIYSong;
struct DIYSongFile;
struct SongData;
class GameScene;

/// Makes a road for one of the player's sound files in the background, then starts the song. Files come from the
/// player's list or are dropped on the window. Dropped images go to `OwnPicture`.
class SongMaker final : public ComponentSingleton<SongMaker> {
public:
    /// Starts the song of a sound file. If it has no road yet, makes one and shows the progress.
    void PlayFile(const Files::Path& file);
    /// Starts the first of these files that can be played, and says why the ones before it can't.
    void PlayFirst(const std::vector<DIYSongFile>& files);
    /// Finds the files that follow one of the player's songs in its folder, and calls `then` with them. Includes files
    /// without a road, but not those known to be unplayable, or those of songs that the player has just removed.
    static void FindNext(const Living& owner, const SongData& song, Function<void(std::vector<DIYSongFile>)> then);
    /// Starts one of the player's songs. If its sound file has changed, makes a new road first. If the file is missing,
    /// says so and offers to remove the song.
    void Play(SongData& song);
    void AskToRemove(const SongData& song, const std::string& about = "@own_song_remove_info");
    Signal<> onRemoved; ///< called after one of the player's songs has been removed

    /// Files that can't become a song are usually refused sooner, so only longer work needs to be announced.
    static constexpr float noticeableSeconds = 0.15f;
    bool isMaking() const { return job->isRunning(); }
    float progress() const { return job->progress(); }
    const std::string& songTitle() const { return title; }
    /// Cancels the work and calls `onCancelled` if there is no progress for half a minute. Then the drive of this file
    /// or folder doesn't respond.
    static Routine CancelIfStuck(Ref<Job> work, Files::Path path, Function<void()> onCancelled);

    /// Returns the folders that players have dropped on the window, and the files that they dropped while the game was
    /// busy with another song. `DIYSearchWnd` lists them, too.
    static std::vector<Files::Path> Dropped();

    /// Returns the key of a text that says why a file couldn't become a song, or an empty string.
    static std::string ProblemOf(const Files::Path& file);

protected:
    void Init() override;

private:
    /// Starts the first song in a dropped folder that can be played. `DIYSearchWnd` lists the others.
    void PlayFolder(const Files::Path& folder);
    /// Starts the first of the dropped files that can be played. During a run, only makes its road. If the game is busy
    /// with another song, adds the file to the list in `DIYSearchWnd` instead.
    void PlayDropped(const std::vector<DIYSongFile>& files);
    static void AddToList(const Files::Path& dropped);
    static void ShowReady(const SongData& song);
    void Make(const Files::Path& file, const std::vector<DIYSongFile>& others);
    void Finish(const DIYSong& song, const std::vector<DIYSongFile>& others);

    std::set<Files::Path> removed; ///< files of songs that the player has removed since the game started
    Ref<Job> job, readingTitle;
    std::string title;
    bool startsWhenReady = true; ///< false if the player dropped the file during a run
    Ref<GameScene> levelAtStart; ///< the level that was open when the player chose the file, or nullptr
};
