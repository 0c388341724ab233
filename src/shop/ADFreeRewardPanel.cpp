/*
 * Counts a break each time the window opens and gives a reward on every third one. `OnOpen` first
 * picks a ball or a song, then `Count` updates the stored daily numbers, pays out if the third
 * step is reached and fills the labels. After that the current step mark fills up, the panel
 * slides in and the light plays. The buttons then use the ball, start the song or just close the
 * window.
 */
#include "shop/ADFreeRewardPanel.h"

#include "content/Collection.h"
#include "content/Localize.h"
#include "content/Rewards.h"
#include "core/Daily.h"
#include "engine/object/Register.h"
#include "flow/GameFlowManager.h"
#include "flow/SongPreview.h"
#include "level_ui/SettlementWndNew.h"
#include "services/EventLog.h"

REGISTER(StepMark)
REGISTER(ADFreeRewardPanel)

namespace {

constexpr int giftsPerDay = 5;

STORED(int, interstitialsToday, "DailyInterstitialCount", 0);
STORED(int, giftsToday, "DailyRewardCount", 0);
STORED(bool, nextIsSong, "ShowSkinUnlockPanel", false); ///< ignored once the player has all songs or all balls
STORED(Calendar::Moment, countedAt, "ShowShopDetainmentWndDateTime", Daily::never);

} // namespace

void StepMark::Show(bool isFilled) {
    fill->value = isFilled;
    checkMark->SetActive(isFilled);
    number->SetActive(!isFilled);
}

void StepMark::Fill(Function<void()> then) {
    Show(false);
    // `Show(false)` has set the value to 0, so the tween runs from empty to full. The check mark
    // replaces the number only at the end.
    Tween::To(*fill, fill->value, 1.0f, 1)->OnComplete([this, then = std::move(then)]() mutable {
        Show(true);
        then();
    });
}

void ADFreeRewardPanel::OnOpen() {
    layer = UILayer::Guide;
    sharedBars = KeepOriginal;
    btnClose->onClick = btnDone->onClick = [this] { Close(); };
    btnUseBall->onClick = [this] { UseBall(); };
    btnPlay->onClick = [this] { PlaySong(); };
    ChooseReward();
    // With nothing left to give, the window closes before `Count`, so this opening isn't counted.
    // `Count` needs one of the two pointers to be set.
    if (!rewardBall && !rewardSong) return Close();
    Count();
}

/// Alternates between balls and songs until one kind runs out.
void ADFreeRewardPanel::ChooseReward() {
    rewardBall = WeaponTable::Instance().NextLocked();
    rewardSong = SongTable::Instance().NextForVideo();
    // If only one kind is left, its pointer stays set and the other is null. Below, one of two is
    // cleared, so `Count` and `ShowReward` can take "no ball" to mean "song".
    if (!rewardBall || !rewardSong) return;
    if (nextIsSong)
        rewardBall = nullptr;
    else
        rewardSong = nullptr;
}

void ADFreeRewardPanel::Count() {
    // The reset has to come before the increment, so that the first opening of a new day counts as
    // 1.
    if (Daily::IsNewerDay(Calendar::Now(), countedAt)) {
        interstitialsToday = 0;
        giftsToday = 0;
    }
    countedAt = Calendar::Now();
    // Example: the fourth opening of the day gives count 4, step (4 - 1) % 3 + 1 = 2 - 1 = 1 and
    // gift (4 + 2) / 3 = 2. The sixth gives step 3 and completes gift 2.
    const DailyInterstitials today{++interstitialsToday};
    if (today.isComplete()) {
        Rewards::Give(rewardBall ? Reward{.kind = Reward::Ball, .id = rewardBall->Id}
                                 : Reward{.kind = Reward::Song, .id = rewardSong->SongId});
        if (giftsToday < giftsPerDay) {
            ++giftsToday;
            // Changes only with a finished gift, so the breaks before it all promise the same kind
            // while both kinds are left.
            nextIsSong = !nextIsSong;
        }
    }
    EventLog::AddPlain("free_reward", {{"count", today.count}});

    progressText->text = Localize::Text("gift_progress", today.gift(), giftsPerDay);
    const int left = DailyInterstitials::perGift - today.step();
    stepsLeft->text = left == 1 ? "@break_left" : Localize::Text("breaks_left", left);
    // Marks before the current one are shown as done. At step 2, mark 0 is filled, mark 1 is left
    // to `Fill` below, and mark 2 still shows its number.
    for (int i = 0; i < DailyInterstitials::perGift; ++i) step[size_t(i)]->Show(i + 1 < today.step());
    ShowReward(today.isComplete());
    // Starts one panel height away from its resting place at 0, where `SlideIn` moves it.
    slidePanel->position.y = -Rect::Of(*slidePanel)->size().y;
    // The count is at least 1 here, so the step is 1 to 3 and the index 0 to 2.
    step[size_t(today.step() - 1)]->Fill([this] { SlideIn(); });
}

void ADFreeRewardPanel::SlideIn() {
    slidePanel->MoveTo(vec3(0), 0.3f)->OnComplete([this] { light->Play(); });
}

void ADFreeRewardPanel::ShowReward(bool isComplete) {
    ballCard->SetActive(rewardBall != nullptr);
    songCard->SetActive(rewardSong != nullptr);
    if (rewardBall) {
        icon->ball = rewardBall->Model();
        nameText->text = Localize::Text(rewardBall->Name);
        rank->Show(*rewardBall);
    } else {
        songCard->Show(*rewardSong);
        songCard->btnPlay->SetActive(false);
        songCard->btnUnlock->SetActive(false);
        if (isComplete) SongPreview::Instance().Play(*rewardSong);
    }
    stepsLeft->SetActive(!isComplete);
    btnClose->SetActive(!isComplete);
    btnDone->SetActive(isComplete);
    unlocked->SetActive(isComplete);
    btnUseBall->SetActive(isComplete && rewardBall);
    // songs only start from the result page, because elsewhere they could interrupt a run
    const bool canPlay = rewardSong && SettlementWndNew::Instance();
    btnPlay->SetActive(isComplete && canPlay);
    // Without a play button, the button that closes the window becomes the main one.
    if (rewardSong && !canPlay) {
        btnDone->kind = "primary";
        btnDone->text = "@ok";
    }
}

/// Switches to the new ball. If the result page is open, also starts the next song.
void ADFreeRewardPanel::UseBall() {
    Collection::Use({.kind = Reward::Ball, .id = rewardBall->Id});
    auto result = SettlementWndNew::Instance();
    Close();
    if (result) result->btnNext[0]->Click();
}

void ADFreeRewardPanel::PlaySong() {
    // Refers to the song itself, so nothing has to be read from the window after `Close`.
    auto& song = *rewardSong;
    SongPreview::Instance().HandOver();
    Close();
    GameFlowManager::EnterGame({.song = &song, .from = "free reward"});
}

void ADFreeRewardPanel::ShowSample() {
    slidePanel->position = vec3(0);
    rewardSong = nullptr;
    rewardBall = WeaponTable::Instance().Find(4032);
    const bool isDone = SampleState() == "done";
    for (size_t i = 0; i < step.size(); ++i) {
        // A fill that is still running would overwrite the value set by `Show`.
        Tween::KillAll(*step[i]->fill);
        step[i]->Show(isDone || i < 2);
    }
    stepsLeft->text = "@break_left";
    ShowReward(isDone);
}
