#pragma once
#include "engine/ui/Touch.h"
#include "level_ui/RankPlane.h"
#include "level_ui/ResultPage.h"
#include "level_ui/StarBallPlane.h"

/// Shows the result of a run, with its landings, the medal and the progress towards the next ball.
class SettlementWndNew final : public WindowBase<SettlementWndNew, WindowKind::Page, ResultPage> {
public:
    Ref<NumberText> plus, perfect, good;
    Ref<Button> btnFullCombo;
    Ref<SceneObject> endlessIcon;
    Ref<SceneObject> landings, extra; ///< how many landings of each kind there were, and the medal next to them
    Ref<Touch> rewardCard;
    Ref<StarBallPlane> nextBall;
    Ref<RankPlane> rankPlane;
    FIELDS_OF(ResultPage, plus, perfect, good, btnFullCombo, endlessIcon, landings, extra, rewardCard, nextBall,
              rankPlane)

private:
    void ShowExtras() override;
    void ShowNewStars(bool atOnce) override;
    void ShowMedal();
};
