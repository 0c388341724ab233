#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Touch.h"
#include "events/RewardCard.h"
#include "ui/InfiniteScroll.h"
#include "ui/SongSleeve.h"
#include "ui/UIResourceBar.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

/// A ball as the large prize.
class CardRewardBigPrizePanel final : public UIItemBase {
public:
    Ref<BallModel> weaponObj;
    Ref<Text> weaponName, buffText;
    Ref<Image> buffIcon;
    Ref<SceneObject> buff;
    Ref<Button> btnEquip, btnClose;
    FIELDS(weaponObj, weaponName, buffText, buffIcon, buff, btnEquip, btnClose)

    void Show(const WeaponData& ball);
};

/// The songs of a card that has brought several.
class CardRewardSongCardPanel final : public UIItemBase {
public:
    Ref<CoverFan> covers;
    Ref<Text> title;
    Ref<InfiniteScroll> scroll;
    Ref<Button> btnClose;
    FIELDS(covers, title, scroll, btnClose)

    void ShowSonglist(const SongList& songs);
};

/// Five lines, one after the other; a touch hurries them, and in the end closes.
class CardRewardTipsPanel final : public UIItemBase {
public:
    std::array<Ref<Pop>, 5> page;
    Ref<SceneObject> end0;
    Ref<Touch> btnNext;
    FIELDS(page, end0, btnNext)

    Callback<> onRead;

    void Begin();

private:
    void ShowNext();

    size_t mPageIndex = 0;
    Ref<Delay> next;
};

/// The player turns over a full card, then one of three more; a video opens all of them.
class CardRewardWnd final : public WindowBase<CardRewardWnd, WindowKind::Cover> {
public:
    Ref<SceneObject> box, hintText;
    Ref<ResourceCounter> diamondCounter;
    Ref<RewardCard> mainCard;
    std::array<Ref<RewardCard>, 3> sideCard;
    std::array<Ref<Button>, 3> tapArea;
    Ref<Button> btnOpenAll, btnTips, btnClose;
    Ref<CardRewardBigPrizePanel> bigPrize;
    Ref<CardRewardSongCardPanel> songCards;
    Ref<CardRewardTipsPanel> tips;
    FIELDS(box, diamondCounter, hintText, mainCard, sideCard, tapArea, btnOpenAll, btnTips, btnClose, bigPrize,
           songCards, tips)

    /// A whole ball that was won beside the cards.
    void OnValue(int ball);

protected:
    void OnOpen() override;
    void OnReturnClick() override;
    void ShowSample() override;

private:
    void OpenCard(const Ref<RewardCard>& card);
    void ToMiddle(size_t side);
    void Use(const Ref<RewardCard>& card, const PrizeCards::Card& drawn);
    void AskForMore(const Ref<RewardCard>& card, int diamonds);
    void AskForAll();
    void FlyDiamonds(const Ref<RewardCard>& card);
    void ShowBigPrize(int ball);
    void ShowPanel(const Ref<SceneObject>& panel);
    void PlayWith(int ball);

    std::vector<int> drawnBalls;
    SongData* wonSong = nullptr; ///< the first one that came alone
};
