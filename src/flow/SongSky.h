#pragma once
#include "data/SongTable.h"
#include "engine/ui/Image.h"

/// Shows the evening sky of a song behind a page: the song of the level, or at home `Songs::LastGameSong`. When the
/// song changes, the new sky fades in.
///
///     { "is": ["Backdrop", "Image", "SongSky"], "keepsShape": true }
///
/// The column SceneBg in the table of songs names the drawing: "fjord" is assets/backdrops/sky-fjord.svg. Songs without
/// a drawing show the sky of their group.
class SongSky final : public Control {
public:
    using Needs = Image;

    static std::shared_ptr<const Texture> Of(const SongData* song);
    void Show(const SongData* song);

private:
    void OnCreate() override;

    const SongData* shownSong = nullptr;
    bool hasSky = false;
};
