#pragma once
#include "core/Singletons.h"
#include "data/SongTable.h"
#include "engine/sound/Recordings.h"

/// Plays a part of a song again and again, so that the player hears what it is. There is one preview at a time, and it
/// lasts as long as a card or a window shows its song.
class TryPlaySong final : public ComponentSingleton<TryPlaySong> {
public:
    enum class State { Idle, Loading, Playing };

    void Play(const SongData& song);
    /// A press on the song: begins, or ends what has begun.
    void Press(const SongData& song);
    /// The music of the home screen goes on.
    void End();
    /// Leaves the music to whoever asked for this.
    void Stop();

    State StateOf(const SongData& song) const { return song.SongId == songId ? state : State::Idle; }
    /// The same, for who shows the song, in every frame: a preview that nobody shows any more ends.
    State Watch(const SongData& song);
    /// How much is loaded, then how much of the part has been heard.
    float share() const;

protected:
    void OnFrame() override;

private:
    void Begin();

    State state = State::Idle;
    int songId = 0;
    Ref<Running> coming; ///< from the content server
    std::shared_ptr<const SongLoad> load;
    std::string mClipName;
    float mStartTime = 0, mLength = 0, mElapsed = 0;
    float unseen = 0; ///< seconds since somebody has shown it
    bool fades = false;
};
