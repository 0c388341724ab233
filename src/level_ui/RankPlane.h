#pragma once
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Shows the player's best run on a road below its result. A tap opens their profile.
class RankPlane final : public UIItemBase {
public:
    Ref<SceneObject> bestRun, missingRun; ///< `missingRun` is shown while the song has no best run
    Ref<Button> btnProfile, btnProfileWithoutRun;
    Ref<Text> score, titleText, date;
    Ref<Image> modeIcon, missingIcon; ///< the sign of the road: star, crown or cup
    FIELDS(bestRun, missingRun, btnProfile, btnProfileWithoutRun, score, titleText, date, modeIcon, missingIcon)

    void ShowPanel(const SongData& song, SongData::Mode mode);

protected:
    void OnStart() override;
};
