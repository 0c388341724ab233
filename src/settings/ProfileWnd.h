#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "ui/BestResult.h"
#include "ui/PodiumBall.h"
#include "ui/WindowBase.h"

/// Shows a count such as 12/24, in a ring that fills up.
class ProfileCount final : public UIItemBase {
public:
    Ref<Image> sign;
    Ref<Text> valueText, mostText;
    Ref<Progress> fill;
    FIELDS(sign, valueText, mostText, fill)

    void Show(int value, int total);
};

/// Shows what the player has won in all songs, their best balls and their best runs. They can also change their name
/// here.
class ProfileWnd final : public WindowBase<ProfileWnd> {
public:
    Ref<Text> nameText, caption;
    Ref<TextField> nameField;
    Ref<SceneObject> nameLine, normal, festival, page, bestRuns;
    std::array<Ref<PodiumBall>, 5> ball;
    Ref<ProfileCount> stars, crowns, cups, medals, songs, balls;
    std::array<Ref<BestResult>, 5> best;
    Ref<Button> btnShare, btnName;
    FIELDS(nameText, caption, nameField, nameLine, normal, festival, page, bestRuns, ball, stars, crowns, cups, medals,
           songs, balls, best, btnShare, btnName)

protected:
    void OnOpen() override;
    void OnFrame() override;
    void OnBack() override;
    void ShowSample() override;

private:
    void ShowPlayer();
    void ShowCounts();
    void ShowBalls(const std::vector<std::string>& models);
    void ShowBest();
    void HideBest();
    void ShowNameField(bool isShown);
    void SaveName();
    void ShareProfile();
};
