#pragma once
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// The player's best run of a song in one mode, below its result. It leads to all best runs.
class RankPlane final : public UIItemBase {
public:
    Ref<SceneObject> RankInfo, NoConnection; ///< the second one: there is no run to show yet
    Ref<Button> RankInfoGoBtn, NoConnectionGoBtn;
    Ref<Text> UserScore, UserName, date;
    FIELDS(RankInfo, NoConnection, RankInfoGoBtn, NoConnectionGoBtn, UserScore, UserName, date)

    void ShowPanel(const SongData& song, int mode);

protected:
    void OnStart() override;
};
