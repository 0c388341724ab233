#pragma once
#include "engine/ui/Progress.h"
#include "flow/SongPreview.h"
#include "ui/UIItemBase.h"

/// Shows on a song's cover that the song has a preview. While the preview loads or plays, a ring shows the progress.
///
///     { "name": "heard", "use": "CoverPreview", "left": 12, "top": 12, "width": 168, "height": 168 }
class CoverPreview final : public UIItemBase {
public:
    Ref<SceneObject> preview, playing;
    Ref<Progress> playingTime;
    FIELDS(preview, playing, playingTime)

    /// Shows the progress of the song's preview and keeps it playing. Call it in every frame that shows the song.
    SongPreview::State Follow(const SongData& song);

private:
    SongPreview::State shownState = SongPreview::State::Idle;
};
