#pragma once
#include "dev/RhythmView.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Shown in a corner with `--dev`: frames per second, a button for the workshop (or F1), and buttons that change the
/// language. In a level, Q and W switch automatic steering on and off, D and F do the same for invincibility, G and H
/// play the song at five times or normal speed, A ends the run, and R shows or hides the rhythm. P shakes the camera. N
/// and M show and hide the medal for a full combo.
class DeveloperBar final : public UIItemBase {
public:
    Ref<Text> fpsText;
    Ref<Button> btnWorkshop, btnLast, btnNext;
    Ref<Text> language;
    Ref<RhythmView> rhythm;
    FIELDS(fpsText, btnWorkshop, btnLast, btnNext, language, rhythm)

    static void Show();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ChangeLanguage(int step);
    void HandleKeys();
    void CountFrames();

    int frames = 0;
    double countedSince = 0; ///< `Time::real` when `frames` was last reset
};
