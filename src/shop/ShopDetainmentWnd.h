#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"
#include "ui/BallRank.h"
#include "ui/PodiumBall.h"
#include "ui/WindowBase.h"

/// One of the balls in an offer, on its own block.
class OfferBall final : public UIItemBase {
public:
    Ref<PodiumBall> podium;
    Ref<Panel> light;
    Ref<BallRank> rank;
    Ref<Text> nameText, buffText;
    Ref<Image> buffIcon;
    Ref<SceneObject> buff;
    FIELDS(podium, light, rank, nameText, buffText, buffIcon, buff)

    void Show(const WeaponData& ball);
};

/// Offers several balls for a single video, with a countdown of two minutes. By default it offers the next locked
/// balls. Only the workshop opens this window.
class ShopDetainmentWnd final : public WindowBase<ShopDetainmentWnd, WindowKind::Cover> {
public:
    Ref<Text> timeText;
    std::array<Ref<OfferBall>, 3> card;
    Ref<Button> btnGet, btnClose;
    FIELDS(timeText, card, btnGet, btnClose)

    void OnValue(const std::vector<WeaponData*>& balls);

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void Tick();
    void Watch();

    std::vector<WeaponData*> offered;
    int secondsLeft = 120;
};
