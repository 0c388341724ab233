/*
 * Mirrors the state of a song's preview on its cover.
 */
#include "flow/CoverPreview.h"

#include "engine/object/Register.h"
#include "engine/ui/Image.h"

REGISTER(CoverPreview)

SongPreview::State CoverPreview::Follow(const SongData& song) {
    using enum SongPreview::State;
    const auto state = SongPreview::Instance().KeepPlaying(song);
    // Signs change only with the state. `shownState` starts as Idle, so the layout must start with
    // `playing` hidden.
    if (std::exchange(shownState, state) != state) {
        preview->SetActive(state == Idle);
        playing->SetActive(state != Idle);
        playing->Below<Image>(true)->icon = state == Playing ? "pause" : "play";
    }
    if (state != Idle) playingTime->value = SongPreview::Instance().progress();
    return state;
}
