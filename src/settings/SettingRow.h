#pragma once
#include "core/Values.h"
#include "engine/time/TimeGate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/UIItemBase.h"

/// A line of a settings page, to be pressed anywhere: it switches something, or leads on.
///
///     vibrate->Switch(Settings::vibrates, [] { Device::Vibrate(45); });
///     btnLanguage->onPress = [] { LanguageWnd::Open(); };
class SettingRow final : public UIItemBase {
public:
    Ref<Toggle> toggle;
    Ref<SceneObject> value;
    Ref<Text> valueText;
    Ref<Slider> volume;
    FIELDS(toggle, value, valueText, volume)

    Callback<> onPress;

    /// Shows and changes a setting. What is on now lets itself be noticed at once.
    void Switch(Stored<bool>& setting, Function<void()> notice = {});
    /// The same with a loudness. Whoever moves that wants to hear something.
    void Switch(Stored<bool>& setting, Stored<float>& loudness, Function<void()> notice = {});

protected:
    void OnCreate() override;

private:
    Function<void()> noticed;
    TimeGate notices;
};
