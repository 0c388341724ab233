#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "level/Steering.h"
#include "ui/WindowBase.h"

/// Lets players choose how far the ball moves when they steer, and try it out. Also sets which side of
/// PrepareWnd the ball button is on.
class SensitiveWnd final : public WindowBase<SensitiveWnd, WindowKind::Box> {
public:
    std::array<Ref<Toggle>, 3> preset; ///< steering speeds: low, medium, high
    Ref<Toggle> custom, ballOnRight;
    Ref<Slider> speed;
    Ref<Text> speedText;
    Ref<Panel> road;
    Ref<SceneObject> ball;
    Ref<Button> btnClose, btnDelay; ///< `btnDelay` opens AdjustDelayWnd, since late sound makes landings seem late
    FIELDS(preset, custom, ballOnRight, speed, speedText, road, ball, btnClose, btnDelay)

    /// Returns the text for the current steering speed.
    static std::string CurrentText();

protected:
    void OnOpen() override;
    void OnFrame() override;

private:
    void Choose(float steeringSpeed, bool isCustom);

    Steering steering;
};
