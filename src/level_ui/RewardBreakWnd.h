#pragma once
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "services/Video.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

/// A break of five seconds that shows a song or a ball of the game, and pays who asked for it at its end. Nobody opens
/// it but `Video::Ask`.
class RewardBreakWnd final : public WindowBase<RewardBreakWnd, WindowKind::Box> {
public:
    void OnValue(const std::shared_ptr<Video::Request>& asked);

    Ref<Text> heading, title, info, rewardIn;
    Ref<SceneObject> cover;
    Ref<Image> coverPicture;
    Ref<BallModel> ball;
    Ref<Progress> countdownFill;
    Ref<Button> btnClose;
    FIELDS(heading, title, info, rewardIn, cover, coverPicture, ball, countdownFill, btnClose)

protected:
    void OnOpen() override;
    void OnClose() override;
    void OnFrame() override;
    void OnReturnClick() override;
    void ShowSample() override;

private:
    void Begin();
    void Show(const SongData& song);
    void Show(const WeaponData& weapon);
    void End(bool watched);

    std::shared_ptr<Video::Request> request;
    float left = 0; ///< seconds
    bool playsPreview = false;
    bool hadBackMusic = false;
};
