#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Touch.h"
#include "ui/Pop.h"
#include "ui/WindowBase.h"

/// The window before and after a run of the night course. It starts runs and shows their results.
class NightWnd final : public WindowBase<NightWnd> {
public:
    Ref<Text> info, way, best;
    Ref<SceneObject> bestLine;
    Ref<Pop> newBest;
    Ref<Touch> tapArea;
    Ref<Button> btnStart, btnBack;
    FIELDS(info, way, best, bestLine, newBest, tapArea, btnStart, btnBack)

    void ShowStart();
    void ShowEnd(int blocks, int bestBefore, bool hasFinished);

protected:
    void OnOpen() override;
    void OnBack() override;
    void ShowSample() override;

private:
    void ShowBest(int blocks);
    void Play();
};
