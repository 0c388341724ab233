#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/BallRank.h"
#include "ui/ComWeapon.h"
#include "ui/WindowBase.h"
#include "world/ShopModels.h"

/// Lends a ball for some minutes after each video. After the last one, the player keeps it. The window shows the ball
/// on a road.
///
///     TryWeaponTipsWnd::Open();     // the ball that is offered at home
///     TryWeaponTipsWnd::Open(ball); // a WeaponData*
class TryWeaponTipsWnd final : public WindowBase<TryWeaponTipsWnd, WindowKind::Cover> {
public:
    Ref<RoadModel> viewer;
    Ref<BallRank> rank;
    Ref<Text> nameText, infoText, triesText;
    Ref<Progress> tries;
    Ref<UITryTime> countdown;
    Ref<Button> btnBorrow, btnLater, btnClose;
    FIELDS(viewer, rank, nameText, infoText, triesText, tries, countdown, btnBorrow, btnLater, btnClose)

    void OnValue(WeaponData* ball);

protected:
    void OnOpen() override;
    void OnActive() override;
    void OnBack() override;
    void ShowSample() override;

private:
    void Offer(const WeaponData* ball);
    void Refresh();
    void Watch();

    const WeaponData* offeredBall = nullptr;
    bool isGreeting = true; ///< home offers the ball; false if the player has opened its details
};
