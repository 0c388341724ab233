#pragma once
#include "level_ui/InGameWnd.h"
#include "ui/NumberText.h"
#include "ui/UIItemBase.h"

/// Shows how many blocks the player has passed, in place of the score and the stars.
class NightWay final : public UIItemBase {
public:
    Ref<NumberText> way;
    Ref<SceneObject> bestLine;
    Ref<Text> best;
    FIELDS(way, bestLine, best)

    static void ReplaceScoreIn(InGameWnd& window);

protected:
    void OnCreate() override;
};
