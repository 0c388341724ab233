#pragma once
#include "core/Singletons.h"
#include "data/SongTable.h"
#include "engine/sound/Recordings.h"

/// Repeats part of a song as a preview. Only one plays at a time, and it ends as soon as no card or window shows its
/// song.
class SongPreview final : public ComponentSingleton<SongPreview> {
public:
    enum class State { Idle, Loading, Playing };

    void Play(const SongData& song);
    /// Starts the song's preview, or ends it if it is already playing.
    void Press(const SongData& song);
    /// Ends the preview and continues the music of the home screen.
    void End();
    /// Ends the preview, but lets its sound play on until the next screen or song takes over.
    void HandOver();

    State StateOf(const SongData& song) const { return song.SongId == songId ? state : State::Idle; }
    /// Returns the same as `StateOf`, and keeps the preview playing. Call it in every frame that shows the song.
    State KeepPlaying(const SongData& song);
    /// Returns how much of the song has loaded or, once the preview plays, how much of the preview is over, 0 to 1.
    float progress() const;

protected:
    void OnFrame() override;

private:
    void Restart();

    State state = State::Idle;
    int songId = 0;
    Ref<Running> download;
    std::shared_ptr<const SongLoad> load;
    std::string file;
    float startSeconds = 0, lengthSeconds = 0, elapsedSeconds = 0;
    float unseenSeconds = 0; ///< time since a card or window last showed the song
    bool hasStart = false;   ///< the table of songs says where the preview starts
    bool isFading = false;
};
