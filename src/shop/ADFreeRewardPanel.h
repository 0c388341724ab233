#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "flow/UISongItem.h"
#include "ui/BallRank.h"
#include "ui/Pop.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

/// Counts the interstitials of a day. Every third one brings a gift.
struct DailyInterstitials {
    static constexpr int perGift = 3;
    int count = 0;

    /// Returns the steps taken towards a gift, 0 to 3.
    int step() const { return count == 0 ? 0 : (count - 1) % perGift + 1; }
    /// Returns the number of the current gift, 1 for the first of the day.
    int gift() const { return (count + perGift - 1) / perGift; }
    bool isComplete() const { return count > 0 && count % perGift == 0; }
};

/// Shows one of the three steps towards a gift.
class StepMark final : public UIItemBase {
public:
    Ref<Progress> fill;
    Ref<Pop> checkMark;
    Ref<SceneObject> number;
    FIELDS(fill, checkMark, number)

    void Show(bool isFilled);
    /// Fills the mark within a second, then calls `then`.
    void Fill(Function<void()> then);
};

/// Each time this window opens, it counts an interstitial. Every third one brings a ball or a song, in turn. Only the
/// workshop opens this window.
class ADFreeRewardPanel final : public WindowBase<ADFreeRewardPanel> {
public:
    Ref<Text> progressText, nameText, stepsLeft;
    Ref<BallRank> rank;
    Ref<BallModel> icon;
    std::array<Ref<StepMark>, 3> step;
    Ref<SceneObject> slidePanel, ballCard, unlocked;
    Ref<UISongItem> songCard;
    Ref<Pop> light;
    Ref<Button> btnUseBall, btnPlay, btnClose, btnDone;
    FIELDS(progressText, nameText, stepsLeft, rank, icon, step, slidePanel, ballCard, unlocked, songCard, light,
           btnUseBall, btnPlay, btnClose, btnDone)

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void Count();
    void ChooseReward();
    void ShowReward(bool isComplete);
    void SlideIn();
    void UseBall();
    void PlaySong();

    WeaponData* rewardBall = nullptr;
    SongData* rewardSong = nullptr;
};
