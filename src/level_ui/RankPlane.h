#pragma once
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Shows the player's best run on a road below its result. A tap opens their profile.
class RankPlane final : public UIItemBase {
public:
    Ref<SceneObject> RankInfo, NoConnection; ///< `NoConnection` is shown while the song has no best run
    Ref<Button> RankInfoGoBtn, NoConnectionGoBtn;
    Ref<Text> UserScore, UserName, date;
    Ref<Image> UserIcon, MissingIcon; ///< the sign of the road: star, crown or cup
    FIELDS(RankInfo, NoConnection, RankInfoGoBtn, NoConnectionGoBtn, UserScore, UserName, date, UserIcon, MissingIcon)

    void ShowPanel(const SongData& song, SongData::Mode mode);

protected:
    void OnStart() override;
};
