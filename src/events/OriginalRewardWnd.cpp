/*
 * Offers gifts from the reward table, one of them free or all of them for a video. OnOpen creates
 * the items, and both ways of taking go through GiveOnce, which records each gift as a bit in
 * `taken`. ShowChoice redraws the window from those bits, so it has to run after they change.
 */
#include "events/OriginalRewardWnd.h"

#include "content/Collection.h"
#include "content/Rewards.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "core/Messages.h"
#include "core/SoundNames.h"
#include "data/PlayerAccount.h"
#include "data/SmallTables.h"
#include "data/SongRecord.h"
#include "engine/object/Register.h"
#include "flow/GameFlowManager.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "ui/FlyingIcons.h"
#include "ui/UIBaseIcon.h"

REGISTER(RewardIconItem)
REGISTER(OriginalRewardWnd)

namespace {

/// The gifts already taken, one bit each.
STORED(int, taken, "WelldoneOrNewbiesReward", 0);
// One bit for each of the three gifts. It has to grow together with `icon`, `items` and the loop
// behind btnTakeAll.
constexpr int allTaken = 0b111;

// A song or ball must be in its table, because the result of Find is dereferenced. OnOpen skips
// missing songs before it calls Show.
RewardIcon IconOf(const Reward& gift) {
    if (gift.kind == Reward::Song) return RewardIcon(*SongTable::Instance().Find(gift.id));
    if (gift.kind == Reward::Ball) return RewardIcon(*WeaponTable::Instance().Find(gift.id));
    return {gift.kind, gift.amount};
}

/// Returns one of the gifts. A song that the player already has is replaced by the next locked one.
Reward GiftAt(size_t which) {
    Reward gift = RewardTable::Instance().Rows().at(which).ToReward();
    const auto* song = gift.kind == Reward::Song ? SongTable::Instance().Find(gift.id) : nullptr;
    // If no other song is locked, `other` is null and the gift stays the song that the player
    // already has.
    const auto* other = song && song->IsUnlocked() ? Songs::NextLocked(song->SortId) : nullptr;
    if (other) gift.id = other->SongId;
    return gift;
}

/// Gives one of the gifts, unless the player has already taken it.
void GiveOnce(size_t which) {
    // Gift 0 has the value 1, gift 1 has 2 and gift 2 has 4. After a free pick of gift 1, `taken`
    // is 2, so taking all gives only gifts 0 and 2 and ends at 7.
    const int bit = 1 << which;
    if (taken & bit) return;
    taken = taken | bit;
    Rewards::Give(GiftAt(which));
}

} // namespace

void RewardIconItem::Show(const Reward& gift) {
    const auto data = IconOf(gift);
    nameText->text = gift.kind == Reward::Song ? SongTable::Instance().Find(gift.id)->Author : "@" + data.kindName;
    infoText->text = gift.kind == Reward::Ball ? "@" + data.label : data.label;
    if (gift.kind == Reward::Song) infoText->style = "label"; // song names can be long and need smaller letters
    Create<UIBaseIcon>(iconRoot)->Show(data, 196);
    background->Open();
    shownGift = gift;
    btnAction->text = gift.kind == Reward::Song ? "@play" : "@equip";
    btnAction->onClick = [this] { Use(); };
}

// ShowChoice calls this for all items once one gift is taken, so the others lose their take button
// too and fade to 0.3.
void RewardIconItem::ShowTaken(bool isTaken) {
    btnTake->SetActive(false);
    const bool isUsed = shownGift.kind == Reward::Ball && shownGift.id == PlayerAccount::ballInUse;
    const bool canBeUsed = shownGift.kind == Reward::Ball || shownGift.kind == Reward::Song;
    btnAction->SetActive(isTaken && canBeUsed && !isUsed);
    equipped->SetActive(isTaken && isUsed);
    collected->SetActive(isTaken && !canBeUsed);
    group().alpha = isTaken ? 1 : 0.3f;
    if (isTaken) opened->Play();
}

void RewardIconItem::Use() {
    if (shownGift.kind == Reward::Song) {
        EventLog::AddForSong("btn_originalreward_play", shownGift.id);
        GameFlowManager::EnterGame({.song = SongTable::Instance().Find(shownGift.id), .from = "first gift"});
        return;
    }
    EventLog::Add("btn_originalreward_equip");
    Collection::Use(shownGift);
    // Compares the ball with `ballInUse` again, so that `equipped` can replace the button.
    ShowTaken(true);
}

bool OriginalRewardWnd::IsDue() {
    // Three rows are needed because taking all reads rows 0 to 2 with `at`, which throws past the
    // end.
    return taken == 0 && Counters::resultsShown > 0 && RewardTable::Instance().Count() >= 3;
}

void OriginalRewardWnd::OnOpen() {
    const auto* first = SongTable::Instance().FindBySortId(1);
    const bool isWellDone = first && RecordOf(*first).stars >= 3 && Counters::resultsShown == 1;
    title->text = isWellDone ? "@well_done" : "@first_reward";
    Sounds::Play(SoundNames::levelUp);
    EventLog::Add(isWellDone ? "show_welldonereward" : "show_newbiesreward");
    for (size_t i = 0; i < std::min(items.size(), RewardTable::Instance().Rows().size()); ++i) {
        const Reward gift = GiftAt(i);
        // The skipped place in `items` stays null, which ShowChoice checks for.
        if (gift.kind == Reward::Song && !SongTable::Instance().Find(gift.id))
            continue; // some song tables don't have this song
        items[i] = Create<RewardIconItem>(icon[i]);
        items[i]->Show(gift);
        items[i]->btnTake->onClick = [this, i] { Choose(i); };
    }
    btnClose->onClick = [this] { Close(); };
    btnTakeAll->onClick = [this] {
        EventLog::Add("btn_ad_originalreward_all");
        // Captures nothing, so giving the gifts doesn't depend on the window, unlike the refresh
        // in `then`.
        const auto all = [] {
            for (size_t i = 0; i < 3; ++i) GiveOnce(i);
            Messages::UpdateResource();
            EventLog::Add("btn_ad_originalreward_all_success");
        };
        Video::Ask(*this, RewardAdType::RewardGetAll, "first gift", {.pay = all, .then = [this] { ShowChoice(); }});
    };
    ShowChoice();
}

void OriginalRewardWnd::Choose(size_t which) {
    if (taken != 0) return;
    GiveOnce(which);
    EventLog::Add("btn_originalreward_pick", {{"which", int(which)}});
    ShowChoice();
    if (RewardTable::Instance().Rows()[which].ToReward().kind == Reward::Diamonds) FlyDiamonds(items[which]->iconRoot);
}

/// Shows the diamond counter, and lets the new diamonds fly there.
void OriginalRewardWnd::FlyDiamonds(const Ref<SceneObject>& from) {
    sharedBars = ShowResources;
    BringToFront();
    // After a free pick, the counter is told to update from this callback, not by Choose itself.
    FlyingIcons::Instance().Fly(Reward::Diamonds, 4, from->worldPosition(), [] { Messages::UpdateResource(); });
}

/// Shows which gifts the player has taken. The window can't be closed before they take one.
void OriginalRewardWnd::ShowChoice() {
    const bool hasChosen = taken != 0;
    if (hasChosen)
        for (size_t i = 0; i < items.size(); ++i)
            if (items[i]) items[i]->ShowTaken(taken & (1 << i));
    hint->SetActive(!hasChosen);
    btnClose->SetActive(hasChosen);
    btnTakeAll->SetActive(taken != allTaken);
}

void OriginalRewardWnd::OnClose() {
    // btnClose is hidden until a gift is taken, but this also refuses a close that comes in
    // another way.
    if (taken == 0) StayOpen();
}

void OriginalRewardWnd::ShowSample() {
    if (SampleState() == "taken") Choose(1);
}
