/*
 * Fills the window with one item for each row of the gift table and keeps its counters current.
 * Each item follows the snowflakes and the change of day by itself, and asks FestivalGifts whether
 * its gift is lit or received. Claim passes the gift on to FestivalGifts and then redraws the
 * item.
 */
#include "events/XmasGiftWnd.h"

#include "content/Festival.h"
#include "content/Localize.h"
#include "core/Daily.h"
#include "core/SoundNames.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"
#include "events/ChristmasRankWnd.h"
#include "events/FestivalGifts.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "ui/UIBaseIcon.h"

REGISTER(XmasGiftItem)
REGISTER(XmasGiftWnd)
const auto Windows::XmasGiftWnd = ::XmasGiftWnd::Name();

void XmasGiftItem::SetData(const XmasGiftData& gift) {
    shownGift = &gift;
    constexpr float smallSize = 160, largeSize = 196;
    const bool isBall = gift.ToReward().kind == Reward::Ball;
    const RewardIcon data =
        isBall ? RewardIcon(*WeaponTable::Instance().Find(gift.WeaponId)) : RewardIcon(gift.ToReward().kind, gift.Num);
    Create<UIBaseIcon>(iconRoot)->Show(data, gift.ImgSize > 1 ? largeSize : smallSize);
    amount->text = isBall ? "@" + data.label : data.label;
    limited->SetActive(gift.IsLimit == 1);
    btnClaim->onClick = [this] { Claim(); };
    PlayerAccount::snowflakes.Follow(*this, [this](int) { Refresh(); });
    Daily::NewDay.Add(*this, [this] { Refresh(); });
}

void XmasGiftItem::Refresh() {
    // After the festival, gifts of snowflakes disappear, while the other kinds stay and can still
    // be claimed if they are lit.
    SetActive(Festival::IsOn() || shownGift->ToReward().kind != Reward::Snowflakes);
    const bool isLit = FestivalGifts::IsLit(*shownGift), isTaken = FestivalGifts::IsReceived(*shownGift);
    // Full strength means that the gift can be claimed now. Both a locked gift and a received one
    // are dimmed to 0.4; `locked` and `received` tell them apart.
    iconRoot->GetOrAdd<Group>().alpha = isLit && !isTaken ? 1 : 0.4f;
    glass->fill = isLit ? "window-lit" : "sky";
    if (isLit) glass->edge = Style::Colour("#FFEDC7E6");
    light->SetActive(isLit && !isTaken);
    locked->SetActive(!isLit);
    lockedText->text = fmt::format("{}/{}", *PlayerAccount::snowflakes, shownGift->TargetCount);
    btnClaim->SetActive(isLit && !isTaken);
    received->SetActive(isTaken);
}

void XmasGiftItem::Claim() {
    if (!FestivalGifts::Receive(*shownGift)) return;
    // A gift that isn't snowflakes needn't change their number, so the subscriptions in SetData
    // can't be relied on here.
    Refresh();
    Sounds::Play(SoundNames::unlock);
}

void XmasGiftWnd::OnOpen() {
    sharedBars |= Return;
    btnRank->SetActive(Switches::Now().LeaderboardFeature);
    btnRank->onClick = [] {
        EventLog::Add("xmas_btn_gift_press");
        ChristmasRankWnd::Open();
    };
    // The reference matters: SetData keeps the address of the row, and a copy would be gone after
    // each step of the loop.
    for (auto& gift : XmasGiftTable::Instance().Rows()) Create<XmasGiftItem>(gifts)->SetData(gift);
    const auto refresh = [this] {
        const int next = FestivalGifts::SnowflakesForNext();
        countText->text = Format("{0:#,0}", *PlayerAccount::snowflakes);
        // The end of the festival is checked first, so its message wins even if some gifts are
        // still unlit.
        nextText->text = !Festival::IsOn() ? "@festival_over"
                         : next > 0        ? Localize::Text("next_gift", next)
                                           : "@gifts_all_lit";
    };
    // Holds a copy of `refresh`, because the local one ends with OnOpen.
    PlayerAccount::snowflakes.Follow(*this, [=](int) { refresh(); });
    Daily::NewDay.Add(*this, refresh); // the festival may have ended
}

void XmasGiftWnd::ShowSample() {
    if (SampleState() != "over") Calendar::Set(Calendar::At(2026, 12, 10));
    Daily::CheckNewDay(); // otherwise the next frame starts the festival and clears the sample
    PlayerAccount::snowflakes = SampleState() == "last" ? 612 : 68;
}
