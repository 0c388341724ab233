#pragma once
#include "engine/ui/Touch.h"
#include "level_ui/RankPlane.h"
#include "level_ui/ResultPage.h"
#include "level_ui/StarBallPlane.h"

/// What follows a run: its result with all landings, the medal, and how near the next ball is.
class SettlementWndNew final : public WindowBase<SettlementWndNew, WindowKind::Page, ResultPage> {
public:
    Ref<NumberText> plus, perfect, good;
    Ref<Button> btnFullCombo;
    Ref<SceneObject> endlessIcon;
    Ref<SceneObject> landings, extra; ///< the counts, and what else there is to tell beside them
    Ref<Touch> rewardCard;
    Ref<StarBallPlane> nextBall;
    Ref<RankPlane> rankPlane;
    FIELDS_OF(ResultPage, plus, perfect, good, btnFullCombo, endlessIcon, landings, extra, rewardCard, nextBall,
              rankPlane)

private:
    void ShowForm() override;
    void ShowGains(bool atOnce) override;
    void ShowMedal();
};
