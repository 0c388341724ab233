#pragma once
#include "data/Reward.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/Present.h"
#include "ui/WindowBase.h"

/// One of three gifts. Songs can be played and balls used at once.
class RewardIconItem final : public UIItemBase {
public:
    Ref<Present> background;
    Ref<SceneObject> iconRoot, collected, equipped;
    Ref<Pop> opened;
    Ref<Text> nameText, infoText;
    Ref<Button> btnTake, btnAction;
    FIELDS(background, iconRoot, collected, equipped, opened, nameText, infoText, btnTake, btnAction)

    void Show(const Reward& gift);
    void ShowTaken(bool isTaken);

private:
    void Use();

    Reward shownGift;
};

/// Lets players choose a gift after their first song. A video gives them all three.
class OriginalRewardWnd final : public WindowBase<OriginalRewardWnd, WindowKind::Cover> {
public:
    Ref<Text> title, hint;
    std::array<Ref<SceneObject>, 3> icon;
    Ref<Button> btnTakeAll, btnClose;
    FIELDS(title, hint, icon, btnTakeAll, btnClose)

    static bool IsDue();

protected:
    void OnOpen() override;
    void OnClose() override;
    void ShowSample() override;

private:
    void Choose(size_t which);
    void ShowChoice();
    void FlyDiamonds(const Ref<SceneObject>& from);

    std::array<Ref<RewardIconItem>, 3> items;
};
