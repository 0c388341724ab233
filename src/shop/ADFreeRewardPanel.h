#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "home/UISongItem.h"
#include "ui/BallRank.h"
#include "ui/Pop.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

/// Breaks of a day, three of which make a gift.
struct DailyBreaks {
    static constexpr int perGift = 3;
    int count = 0;

    int step() const { return count == 0 ? 0 : (count - 1) % perGift + 1; } ///< 1 to 3
    int gift() const { return (count + perGift - 1) / perGift; }            ///< the one that they lead to, from 1
    bool isComplete() const { return count > 0 && count % perGift == 0; }
};

/// One of the three breaks that a gift takes.
class StepMark final : public UIItemBase {
public:
    Ref<Progress> fill;
    Ref<Pop> checkMark;
    Ref<SceneObject> number;
    FIELDS(fill, checkMark, number)

    void Show(bool passed);
    /// Fills in a second, then calls.
    void Pass(Function<void()> then);
};

/// Counts a break each time it opens. The third one gives a ball or a song, in turn.
class ADFreeRewardPanel final : public WindowBase<ADFreeRewardPanel> {
public:
    Ref<Text> progressText, nameText, stepsLeft;
    Ref<BallRank> rank;
    Ref<BallModel> icon;
    std::array<Ref<StepMark>, 3> step;
    Ref<SceneObject> slidePanel, weaponCard, unlocked;
    Ref<UISongItem> songCard;
    Ref<Pop> effectObject;
    Ref<Button> useWeaponButton, playSongButton, closeButton, doneButton;
    FIELDS(progressText, nameText, stepsLeft, rank, icon, step, slidePanel, weaponCard, unlocked, songCard,
           effectObject, useWeaponButton, playSongButton, closeButton, doneButton)

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void Count();
    void ChooseReward();
    void ShowReward(bool isComplete);
    void SlideIn();
    void UseWeapon();
    void PlaySong();

    WeaponData* rewardWeapon = nullptr;
    SongData* rewardSong = nullptr;
};
