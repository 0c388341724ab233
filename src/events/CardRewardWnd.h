#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Touch.h"
#include "events/RewardCard.h"
#include "ui/InfiniteScroll.h"
#include "ui/SongSleeve.h"
#include "ui/UIResourceBar.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

/// Shows a ball as the main prize.
class CardRewardBigPrizePanel final : public UIItemBase {
public:
    Ref<BallModel> ballModel;
    Ref<Text> nameText, buffText;
    Ref<Image> buffIcon;
    Ref<SceneObject> buff;
    Ref<Button> btnEquip, btnClose;
    FIELDS(ballModel, nameText, buffText, buffIcon, buff, btnEquip, btnClose)

    void Show(const WeaponData& ball);
};

/// Lists the songs of a card that has several.
class CardRewardSongCardPanel final : public UIItemBase {
public:
    Ref<CoverFan> covers;
    Ref<Text> title;
    Ref<InfiniteScroll> scroll;
    Ref<Button> btnClose;
    FIELDS(covers, title, scroll, btnClose)

    void ShowSonglist(const SongList& songs);
};

/// Shows five tips one after the other. A tap shows the next one at once or, after the last one, closes them.
class CardRewardTipsPanel final : public UIItemBase {
public:
    std::array<Ref<Pop>, 5> page;
    Ref<SceneObject> continueHint;
    Ref<Touch> btnNext;
    FIELDS(page, continueHint, btnNext)

    Callback<> onRead;

    void Begin();

private:
    void ShowNext();

    size_t nextPage = 0;
    Ref<Delay> nextTip;
};

/// Shows the prize cards. The card that the player's landings have filled turns over by itself. Then the player may
/// turn over one of three others. A new card takes its place, and a video turns over all three.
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

    /// Shows a ball that was won without cards.
    void OnValue(int ball);

protected:
    void OnOpen() override;
    void OnBack() override;
    void ShowSample() override;

private:
    void OpenCard(const Ref<RewardCard>& card);
    void MoveToMiddle(size_t side);
    void ShowCard(const Ref<RewardCard>& card, const PrizeCards::Card& drawn);
    void OfferMoreDiamonds(const Ref<RewardCard>& card, int diamonds);
    void OfferAllCards();
    void FlyDiamonds(const Ref<RewardCard>& card);
    void ShowBigPrize(int ball);
    void ShowPanel(const Ref<SceneObject>& panel);
    void PlayWith(int ball);

    bool hasOpenedCard = false;
    std::vector<int> drawnBalls;
    SongData* wonSong = nullptr; ///< from the first card with just one song; nullptr if there is none
};
