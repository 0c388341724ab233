#pragma once
#include "core/Singletons.h"
#include "engine/base/Job.h"
#include "engine/base/Signal.h"
#include "engine/store/Files.h"

struct DIYSong;
struct SongData;
class GameScene;

/// Lays the road for one of the player's sound files, while he waits or looks around, and leads onto it. Every way to
/// his own music ends here: a file that he has chosen, and one that he drops on the window.
class SongMaker final : public ComponentSingleton<SongMaker> {
public:
    /// One at a time: false, and nothing happens, while another one is made or the game is on its way to a level. Nor
    /// is there anything to make of a file that has its road: that begins at once.
    bool Make(const Files::Path& file);

    /// Leads onto the road of a song that has one. When its sound is gone it says so, and the song may go, too.
    void Play(SongData& song);
    void AskToRemove(const SongData& song, const std::string& about = "@own_song_remove_info");
    Signal<> onRemoved; ///< one has left the player's songs

    bool isMaking() const { return work->running(); }
    float progress() const { return work->progress(); }
    const std::string& name() const { return title; }

    /// Why a file has not become a song: the key of a text, empty for all others.
    static std::string ProblemOf(const Files::Path& file);

protected:
    void Init() override;

private:
    void Finish(const DIYSong& song);

    Ref<Job> work;
    std::string title;
    Ref<GameScene> askedOver; ///< the level that stood there, if any
};
