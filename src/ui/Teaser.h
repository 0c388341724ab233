#pragma once
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"

/// Advertises a ball that the player doesn't own yet, or a song, if possible one that they have never played. Picks
/// another one every time it is shown.
///
///     { "is": ["Panel", "Teaser"], "children": [ { "name": "heading", "is": "Text" }, { "name": "cover", … }, … ] }
class Teaser final : public UIItemBase {
public:
    Ref<Text> heading, title;
    Maybe<Text> info;
    Ref<SceneObject> cover;
    Ref<Image> coverPicture;
    Ref<BallModel> ball;
    FIELDS(heading, title, info, cover, coverPicture, ball)

    /// Returns nullptr while it shows a ball.
    const SongData* song() const { return shownSong; }

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void Show(const SongData& song);
    void Show(const WeaponData& weapon);

    const SongData* shownSong = nullptr;
    float ballScale = 1; ///< the ball's scale in the template
};
