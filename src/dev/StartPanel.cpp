/*
 * Offers songs, two speeds and three scenes to start, and remembers the picks in start.json.
 * OnOpen loads them into data and ties the controls to its fields, so the handlers edit data
 * directly. LoadScene then saves data and passes the speeds on before the scene begins.
 */
#include "dev/StartPanel.h"

#include "core/DebugSettings.h"
#include "core/SceneNames.h"
#include "data/SongTable.h"
#include "dev/QuickStart.h"
#include "dev/ShakeSettings.h"
#include "engine/object/Register.h"
#include "engine/object/Scenes.h"
#include "engine/store/Records.h"
#include "level/LevelSettings.h"

REGISTER(StartToggle)
REGISTER(StartPanel)

static constexpr std::string_view scenes[] = {SceneNames::splash, SceneNames::home, SceneNames::level};

void StartPanel::OnOpen() {
    data = Records::Load<PlayerStartData>(Files::Saves("start.json")).value_or(PlayerStartData());
    const SongList songs = SongTable::Instance().Listed();
    // Stops at the shorter of the two: with 4 songs, the last 2 of the 6 toggles get no handler.
    for (size_t i = 0; i < toggles.size() && i < songs.size(); ++i) {
        toggles[i]->label->text = songs[i]->Name;
        auto toggle = toggles[i]->object().Get<Toggle>();
        toggle->on = int(i) == data.defaultMusicIndex;
        toggle->onChanged = [this, i](bool on) {
            if (on) data.defaultMusicIndex = int(i);
        };
    }
    const auto bind = [](Slider& control, Text& text, const char* name, float& value) {
        constexpr float highest = 120;
        control.high = highest;
        // Keeps references to the text and the field, so value has to outlive OnOpen, as a member
        // of the panel does.
        control.onChanged = [&text, name, &value](float now) {
            value = std::trunc(now);
            text.text = fmt::format("{} {}", name, value);
        };
        control.Set(value);
    };
    bind(*slider, *playerSpeedText, "Steering", data.playerSpeedValue);
    bind(*groundSpeedSlider, *groundSpeedText, "Speed in tenths", data.groundSpeedValue);
    btnResetCamera->onClick = &ShakeSettings::Reset;
    for (size_t i = 0; i < std::size(scenes); ++i) {
        btnScene[i]->label->text = scenes[i];
        btnScene[i]->object().Get<Button>()->onClick = [this, i] { LoadScene(i); };
    }
}

void StartPanel::LoadScene(size_t scene) {
    Records::Save(Files::Saves("start.json"), data);
    LevelSettings::steeringSpeed = data.playerSpeedValue;
    // Converts from tenths: 10 gives the normal speed 1, and 15 gives 1.5.
    DebugSettings::songSpeed = data.groundSpeedValue / 10;
    // The saved index refers to the order of Listed, as in OnOpen. For a level, at throws if the
    // index is outside the list.
    const SongList songs = SongTable::Instance().Listed();
    Close();
    if (scenes[scene] == SceneNames::level)
        QuickStart::Play(songs.at(size_t(data.defaultMusicIndex))->SongId);
    else
        Scenes::Load(scenes[scene]);
}
