#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/Video.h"
#include "ui/BallRank.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

/// Shows a ball that the player has just found on the road or bought as a surprise. They get it for a video, unless it
/// is already theirs.
class DiscoverBallWnd final : public WindowBase<DiscoverBallWnd, WindowKind::Box> {
public:
    Ref<BallModel> ballModel;
    Ref<BallRank> rank;
    Ref<Text> heading, title, info, buffText;
    Ref<Image> buffIcon;
    Ref<SceneObject> buff;
    Ref<Button> btnGet, btnClose;
    FIELDS(ballModel, rank, heading, title, info, buffText, buffIcon, buff, btnGet, btnClose)

    void OnValue(WeaponData* ball);

protected:
    void OnOpen() override;
    void OnClose() override;
    void ShowSample() override;

private:
    void OnClickGet();

    const WeaponData* shownBall = nullptr;
};
