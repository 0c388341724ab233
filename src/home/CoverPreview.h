#pragma once
#include "engine/ui/Progress.h"
#include "home/TryPlaySong.h"
#include "ui/UIItemBase.h"

/// Lies over a cover: its song can be heard, or is.
///
///     { "name": "heard", "use": "CoverPreview", "left": 12, "top": 12, "width": 168, "height": 168 }
class CoverPreview final : public UIItemBase {
public:
    Ref<SceneObject> preview, playing;
    Ref<Progress> playingTime;
    FIELDS(preview, playing, playingTime)

    /// In every frame in which the song is shown.
    TryPlaySong::State Follow(const SongData& song);

private:
    TryPlaySong::State shownState = TryPlaySong::State::Idle;
};
