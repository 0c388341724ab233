#pragma once
#include "data/SongTable.h"
#include "engine/ui/Image.h"

/// The evening behind a page is that of the level's song, at home of the last one. Another song brings its own softly.
///
///     { "is": ["Backdrop", "Image", "SongSky"], "keepsShape": true }
///
/// Which one it is stands in the table of songs: a SceneBg "fjord" is the drawing assets/backdrops/sky-fjord.svg.
/// Without such a drawing a song has the sky of its group.
class SongSky final : public Control {
public:
    using Needs = Image;

    static std::shared_ptr<const Texture> Of(const SongData* song);
    void Show(const SongData* song);

private:
    void OnCreate() override;

    bool begun = false;
};
