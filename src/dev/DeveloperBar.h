#pragma once
#include "dev/RhythmView.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// In a corner while the game runs with `--dev`: pictures a second, the workshop (or F1), and every language one tap
/// away. In a level the keys Q and W begin and end runs that cannot fail, D and F those that the player steers himself
/// and no block is missed in, G and H make the song five times as fast and normal again, A leads to the result at
/// once, and R tells the rhythm that is heard. P shakes the picture; N and M bring the badge of a full combo and take
/// it away.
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
    void HearKeys();
    static void ShowSpeed();
    void CountFrames();

    int frames = 0;
    double since = 0;
};
