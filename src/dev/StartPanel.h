#pragma once
#include "dev/CheatRows.h"
#include "engine/ui/Progress.h"
#include "ui/WindowBase.h"

/// The values that `StartPanel` saves.
struct PlayerStartData {
    float playerSpeedValue = 25; ///< for `LevelSettings::steeringSpeed`
    float groundSpeedValue = 10; ///< speed of the song in tenths: 10 is normal
    int defaultMusicIndex = 0;
    FIELDS(playerSpeedValue, groundSpeedValue, defaultMusicIndex)
};

class StartToggle final : public UIItemBase {
public:
    Ref<Text> label;
    FIELDS(label)
};

/// Starts a level or another scene with a chosen song, steering and speed.
class StartPanel final : public WindowBase<StartPanel> {
public:
    std::array<Ref<StartToggle>, 6> toggles;
    std::array<Ref<CheatTile>, 3> btnScene;
    Ref<Slider> slider, groundSpeedSlider;
    Ref<Text> playerSpeedText, groundSpeedText;
    Ref<Button> btnResetCamera;
    FIELDS(toggles, btnScene, slider, groundSpeedSlider, playerSpeedText, groundSpeedText, btnResetCamera)

protected:
    void OnOpen() override;

private:
    void LoadScene(size_t scene);

    PlayerStartData data;
};
