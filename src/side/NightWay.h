#pragma once
#include "level_ui/InGameWnd.h"
#include "ui/NumberText.h"
#include "ui/UIItemBase.h"

/// How far the player has come: what stands over the night course in place of points and stars.
class NightWay final : public UIItemBase {
public:
    Ref<NumberText> way;
    Ref<SceneObject> bestLine;
    Ref<Text> best;
    FIELDS(way, bestLine, best)

    static void StandOver(InGameWnd& window);

protected:
    void OnCreate() override;
};
