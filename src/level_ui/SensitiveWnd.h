#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Touch.h"
#include "ui/WindowBase.h"

/// Chooses how far the ball goes for a movement of the finger; a ball in the window shows how that feels. And where the
/// button for another ball lies.
class SensitiveWnd final : public WindowBase<SensitiveWnd, WindowKind::Box> {
public:
    std::array<Ref<Toggle>, 3> preset; ///< low, medium, high
    Ref<Toggle> custom, ballOnRight;
    Ref<Slider> speed;
    Ref<Text> speedText;
    Ref<Touch> road;
    Ref<SceneObject> ball;
    Ref<Button> btnClose, btnDelay; ///< whoever lands late may only hear late
    FIELDS(preset, custom, ballOnRight, speed, speedText, road, ball, btnClose, btnDelay)

    /// The text for what holds now.
    static std::string Chosen();

protected:
    void OnOpen() override;

private:
    void Choose(float steeringSpeed, bool Customize);
    void Steer(float moved);
};
