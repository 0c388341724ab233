#pragma once
#include "core/Values.h"
#include "engine/time/TimeGate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/UIItemBase.h"

/// A row on a settings page. Pressing it anywhere switches a setting, or opens another window.
///
///     vibrate->Connect(Settings::vibrates, [] { Device::Vibrate(45); });
///     btnLanguage->onPress = [] { LanguageWnd::Open(); };
class SettingRow final : public UIItemBase {
public:
    Ref<Toggle> toggle;
    Ref<SceneObject> value;
    Ref<Text> valueText;
    Ref<Slider> volume;
    FIELDS(toggle, value, valueText, volume)

    Callback<> onPress;

    /// Shows a toggle instead of a value.
    void ShowToggle(bool isOn);
    /// Connects the row to a setting. `demo` is called when the player turns the setting on, and lets them feel or
    /// hear the difference.
    void Connect(Stored<bool>& setting, Function<void()> demo = {});
    /// Also connects a slider for the volume. `demo` is then also called while the player moves the slider.
    void Connect(Stored<bool>& setting, Stored<float>& loudness, Function<void()> demo = {});

protected:
    void OnCreate() override;

private:
    Function<void()> onTurnedOn;
    TimeGate demoGate;
};
