#include "events/OriginalRewardWnd.h"

#include "content/Rewards.h"
#include "core/Counters.h"
#include "core/GameNames.h"
#include "core/Messages.h"
#include "data/SmallTables.h"
#include "music/Sounds.h"
#include "services/AnalyticHelper.h"
#include "services/Video.h"
#include "ui/UIBaseIcon.h"

REGISTER(RewardIconItem)
REGISTER(OriginalRewardWnd)

namespace {

/// What has been taken, one bit for each present.
STORED(int, taken, "WelldoneOrNewbiesReward", 0);

RewardIconData IconOf(const Reward& gift) {
    if (gift.kind == Reward::Song) return RewardIconData(*SongTable::Instance().GetItem(gift.id));
    if (gift.kind == Reward::Ball) return RewardIconData(*WeaponTable::Instance().GetItem(gift.id));
    return {gift.kind, gift.amount};
}

/// Presents are given exactly once, whatever closes or is killed meanwhile.
void HandOver(size_t which) {
    const int bit = 1 << which;
    if (taken & bit) return;
    taken = taken | bit;
    Rewards::Give(RewardTable::Instance().GetAllItem().at(which).What());
    Messages::UpdateResource();
}

} // namespace

void RewardIconItem::SetIconData(const Reward& gift) {
    const auto data = IconOf(gift);
    nameText->text = gift.kind == Reward::Song ? SongTable::Instance().GetItem(gift.id)->Author : "@" + data.mName;
    infoText->text = data.mInfo;
    Create<UIBaseIcon>(iconRoot)->SetIconData(data, 196);
    background->Open();
}

void RewardIconItem::ShowTaken(bool isThis) {
    take->SetActive(false);
    collected->SetActive(isThis);
    group().alpha = isThis ? 1 : 0.3f;
    if (isThis) opened->Play();
}

bool OriginalRewardWnd::IsDue() {
    return taken == 0 && Counters::ShowSettlementWndCount > 0 && RewardTable::Instance().GetAllCount() >= 3;
}

void OriginalRewardWnd::OnOpen() {
    const auto* first = SongTable::Instance().GetSongBySortId(1);
    const bool isWellDone = first && first->StarNum() >= 3;
    title->text = isWellDone ? "@well_done" : "@first_reward";
    Sounds::Play(GameConfigConstants::Sound_LevelUp);
    AnalyticHelper::SendEvent(isWellDone ? "show_welldonereward" : "show_newbiesreward");
    auto& gifts = RewardTable::Instance().GetAllItem();
    for (size_t i = 0; i < std::min(items.size(), gifts.size()); ++i) {
        items[i] = Create<RewardIconItem>(icon[i]);
        items[i]->SetIconData(gifts[i].What());
        items[i]->tapArea->onClick = [this, i] { Choose(i); };
    }
    btnClose->onClick = [this] { Close(); };
    btnTakeAll->onClick = [this] {
        AnalyticHelper::SendEvent("btn_ad_originalreward_all");
        const auto all = [] {
            for (size_t i = 0; i < 3; ++i) HandOver(i);
        };
        Video::Ask(*this, RewardAdType::RewardGetAll, "first gift", {.pay = all, .then = [this] { ShowChoice(); }});
    };
    ShowChoice();
}

void OriginalRewardWnd::Choose(size_t which) {
    if (taken != 0) return;
    HandOver(which);
    AnalyticHelper::SendEvent("btn_originalreward_pick", {{"which", int(which)}});
    ShowChoice();
}

/// Before a choice nobody can leave without a gift.
void OriginalRewardWnd::ShowChoice() {
    const bool hasChosen = taken != 0;
    if (hasChosen)
        for (size_t i = 0; i < items.size(); ++i) items[i]->ShowTaken(taken & (1 << i));
    hint->SetActive(!hasChosen);
    btnClose->SetActive(hasChosen);
    btnTakeAll->SetActive(taken != 7);
}

void OriginalRewardWnd::OnReturnClick() {
    if (taken != 0) Close();
}

void OriginalRewardWnd::ShowSample() {
    if (SampleState() == "taken") Choose(1);
}
