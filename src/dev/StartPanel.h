#pragma once
#include "dev/CheatRows.h"
#include "engine/ui/Progress.h"
#include "ui/WindowBase.h"

/// What the developers' bench remembers.
struct PlayerStartData {
    float playerSpeedValue = 25;
    float groundSpeedValue = 10; ///< 10 is the song's own speed
    int defaultMusicIndex = 0;
    FIELDS(playerSpeedValue, groundSpeedValue, defaultMusicIndex)
};

class StartToggle final : public UIItemBase {
public:
    Ref<Text> label;
    FIELDS(label)
};

/// With which song, steering and speed the next try begins, and in which scene.
class StartPanel final : public WindowBase<StartPanel> {
public:
    std::array<Ref<StartToggle>, 6> toggles;
    std::array<Ref<CheatTile>, 3> sceneBtn;
    Ref<Slider> slider, groundSpeedSlider;
    Ref<Text> playerSpeedTxt, groundSpeedTxt;
    Ref<Button> ResetCamera;
    FIELDS(toggles, sceneBtn, slider, groundSpeedSlider, playerSpeedTxt, groundSpeedTxt, ResetCamera)

protected:
    void OnOpen() override;

private:
    void LoadScene(size_t scene);

    PlayerStartData data;
};
