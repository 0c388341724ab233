#include "shop/ADFreeRewardPanel.h"

#include "content/Collection.h"
#include "content/Localize.h"
#include "content/Rewards.h"
#include "core/Daily.h"
#include "engine/object/Register.h"
#include "home/GameFlowManager.h"
#include "home/TryPlaySong.h"
#include "level_ui/SettlementWndNew.h"
#include "services/EventLog.h"
#include "ui/BallSigns.h"

REGISTER(StepMark)
REGISTER(ADFreeRewardPanel)

namespace {

constexpr int giftsOfADay = 5;

STORED(int, DailyInterstitialCount, "DailyInterstitialCount", 0);
STORED(int, DailyRewardCount, "DailyRewardCount", 0);
STORED(bool, songFirst, "ShowSkinUnlockPanel", false); ///< the next gift is a song, if one is left
STORED(Calendar::Moment, countedAt, "ShowShopDetainmentWndDateTime", Daily::never);

} // namespace

void StepMark::Show(bool passed) {
    fill->value = passed;
    checkMark->SetActive(passed);
    number->SetActive(!passed);
}

void StepMark::Pass(Function<void()> then) {
    Show(false);
    Tween::To(*fill, fill->value, 1.0f, 1)->OnComplete([this, then = std::move(then)]() mutable {
        Show(true);
        then();
    });
}

void ADFreeRewardPanel::OnOpen() {
    layer = UILayer::Guide;
    sharedBars = KeepOriginal;
    closeButton->onClick = doneButton->onClick = [this] { Close(); };
    useWeaponButton->onClick = [this] { UseWeapon(); };
    playSongButton->onClick = [this] { PlaySong(); };
    ChooseReward();
    if (!rewardWeapon && !rewardSong) return Close();
    Count();
}

/// Alternates between balls and songs while there are both.
void ADFreeRewardPanel::ChooseReward() {
    rewardWeapon = WeaponTable::Instance().NextLocked();
    rewardSong = SongTable::Instance().FirstLockedByVideo();
    if (rewardWeapon && rewardSong) (songFirst ? (void)(rewardWeapon = nullptr) : (void)(rewardSong = nullptr));
}

void ADFreeRewardPanel::Count() {
    if (Daily::IsNewerDay(Calendar::Now(), countedAt)) DailyInterstitialCount = 0, DailyRewardCount = 0;
    countedAt = Calendar::Now();
    const DailyBreaks breaks{++DailyInterstitialCount};
    if (breaks.isComplete()) {
        Rewards::Give(rewardWeapon ? Reward{.kind = Reward::Ball, .id = rewardWeapon->Id}
                                   : Reward{.kind = Reward::Song, .id = rewardSong->SongId});
        if (DailyRewardCount < giftsOfADay) {
            ++DailyRewardCount;
            songFirst = !songFirst;
        }
    }
    EventLog::AddPlain("free_reward", {{"count", breaks.count}});

    progressText->text = Localize::Text("gift_progress", breaks.gift(), giftsOfADay);
    const int left = DailyBreaks::perGift - breaks.step();
    stepsLeft->text = left == 1 ? "@break_left" : Localize::Text("breaks_left", left);
    for (int i = 0; i < DailyBreaks::perGift; ++i) step[size_t(i)]->Show(i + 1 < breaks.step());
    ShowReward(breaks.isComplete());
    slidePanel->position.y = -Rect::Of(*slidePanel)->size().y;
    step[size_t(breaks.step() - 1)]->Pass([this] { SlideIn(); });
}

void ADFreeRewardPanel::SlideIn() {
    slidePanel->MoveTo(vec3(0), 0.3f)->OnComplete([this] { effectObject->Play(); });
}

void ADFreeRewardPanel::ShowReward(bool isComplete) {
    weaponCard->SetActive(rewardWeapon != nullptr);
    songCard->SetActive(rewardSong != nullptr);
    if (rewardWeapon) {
        icon->ball = rewardWeapon->Model();
        nameText->text = Localize::Text(rewardWeapon->Name);
        rank->Show(*rewardWeapon);
    } else {
        songCard->Show(*rewardSong);
        songCard->btnPlay->SetActive(false);
        songCard->btnUnlock->SetActive(false);
        if (isComplete) TryPlaySong::Instance().Play(*rewardSong);
    }
    stepsLeft->SetActive(!isComplete);
    closeButton->SetActive(!isComplete);
    doneButton->SetActive(isComplete);
    unlocked->SetActive(isComplete);
    useWeaponButton->SetActive(isComplete && rewardWeapon);
    playSongButton->SetActive(isComplete && rewardSong);
}

/// Puts the ball in use. If a result is open, starts the next song with it.
void ADFreeRewardPanel::UseWeapon() {
    Collection::Use({.kind = Reward::Ball, .id = rewardWeapon->Id});
    auto result = SettlementWndNew::Instance();
    Close();
    if (result) result->btnNext[result->btnNext[0]->shown() ? 0 : 1]->Click();
}

void ADFreeRewardPanel::PlaySong() {
    auto& song = *rewardSong;
    TryPlaySong::Instance().Stop();
    Close();
    GameFlowManager::EnterGame({.song = &song, .from = "free reward"});
}

void ADFreeRewardPanel::ShowSample() {
    slidePanel->position = vec3(0);
    rewardSong = nullptr;
    rewardWeapon = WeaponTable::Instance().GetItem(4032);
    const bool isDone = SampleState() == "done";
    for (size_t i = 0; i < step.size(); ++i) {
        Tween::KillAll(*step[i]->fill);
        step[i]->Show(isDone || i < 2);
    }
    stepsLeft->text = "@break_left";
    ShowReward(isDone);
}
