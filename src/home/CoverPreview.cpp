/*
 * Switches a cover between its preview sign and the playing song's progress.
 */
#include "home/CoverPreview.h"

#include "engine/object/Register.h"
#include "engine/ui/Image.h"

REGISTER(CoverPreview)

TryPlaySong::State CoverPreview::Follow(const SongData& song) {
    using enum TryPlaySong::State;
    const auto state = TryPlaySong::Instance().KeepPlaying(song);
    // Objects change only with the state; as it starts as Idle, a first Idle leaves them
    // untouched.
    if (std::exchange(shownState, state) != state) {
        preview->SetActive(state == Idle);
        playing->SetActive(state != Idle);
        playing->Below<Image>(true)->icon = state == Playing ? "pause" : "play";
    }
    if (state != Idle) playingTime->value = TryPlaySong::Instance().progress();
    return state;
}
