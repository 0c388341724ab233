/*
 * Sends a press on the row and a change of its toggle through the same onPress, so the setting is
 * changed in one place and the toggle follows it.
 */
#include "settings/SettingRow.h"

#include "engine/object/Register.h"

REGISTER(SettingRow)

void SettingRow::OnCreate() {
    object().Get<Button>()->onClick = [this] { onPress(); };
    toggle->onChanged = [this](bool on) {
        toggle->on = !on; // `onPress` changes the setting, which then sets the toggle
        onPress();
    };
}

void SettingRow::ShowToggle(bool isOn) {
    value->SetActive(false);
    toggle->SetActive(true);
    toggle->on = isOn;
}

void SettingRow::Connect(Stored<bool>& setting, Function<void()> demo) {
    onTurnedOn = std::move(demo);
    setting.Follow(*this, [this](bool on) { ShowToggle(on); });
    // The callbacks keep references, so the setting must outlive the row.
    onPress = [this, &setting] {
        setting = !setting;
        if (setting && onTurnedOn) onTurnedOn();
    };
}

void SettingRow::Connect(Stored<bool>& setting, Stored<float>& loudness, Function<void()> demo) {
    constexpr double secondsBetweenDemos = 0.2; // limits the demos while the player moves the slider
    Connect(setting, std::move(demo));
    loudness.Follow(*this, [this](float loud) { volume->value = loud; });
    volume->onChanged = [this, &setting, &loudness](float loud) {
        loudness = loud;
        // Moving the slider also turns the setting on, since a new volume would have no effect
        // while it is off.
        if (!setting) setting = true;
        if (onTurnedOn && demoGate.Open(secondsBetweenDemos)) onTurnedOn();
    };
}
