#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "engine/ui/Touch.h"
#include "level_ui/InputHint.h"
#include "side/RainWorld.h"
#include "ui/CountDownPanel.h"
#include "ui/NumberText.h"
#include "ui/Pop.h"
#include "ui/WindowBase.h"

/// Shows how much time is left, and how many diamonds the player has caught.
class BonusPanel final : public UIItemBase {
public:
    Ref<Progress> time;
    Ref<Text> secondsText;
    Ref<Pop> bonusMark;
    Ref<NumberText> bonusCount;
    Ref<Button> btnHome;
    FIELDS(time, secondsText, bonusMark, bonusCount, btnHome)

    void ShowTime(float secondsLeft);
    void ShowCount(int count);
};

/// The diamond rain: eight seconds in which every tap catches a diamond.
class DiamondRainWnd final : public WindowBase<DiamondRainWnd> {
public:
    static constexpr float rainSeconds = 8;

    Ref<RainWorld> world;
    Ref<Touch> sky;
    Ref<BonusPanel> panel;
    Ref<CountDownPanel> countDownPanel;
    Ref<SceneObject> hint;
    Ref<InputHint> hintText;
    FIELDS(sky, panel, countDownPanel, hint, hintText)

    bool isRaining() const { return state == Raining; }

protected:
    void OnOpen() override;
    void OnActive() override { Fade(1); }
    void OnInactive() override { Fade(0); } ///< windows that open on top show their own numbers
    void OnBack() override;
    void OnPause(bool isAway) override;
    void OnFrame() override;
    void ShowSample() override;

private:
    enum State { Starting, Raining, Waiting, Over };

    void Begin();
    void OnCount(int left);
    void Wait();
    void OnTouch(vec2 place);
    void Catch(vec2 place);
    Routine End();

    State state = Starting;
    float secondsLeft = rainSeconds;
};
