#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "services/Video.h"
#include "ui/Teaser.h"
#include "ui/WindowBase.h"

/// Advertises a song or a ball for five seconds, then pays the reward, if there is one. Only `Video::ShowOwn` opens it.
class RewardBreakWnd final : public WindowBase<RewardBreakWnd, WindowKind::Box> {
public:
    void OnValue(const std::shared_ptr<Video::Request>& asked);

    Ref<Teaser> box;
    Ref<Text> rewardIn;
    Ref<Progress> countdownFill;
    Ref<Button> btnClose;
    FIELDS(box, rewardIn, countdownFill, btnClose)

protected:
    void OnOpen() override;
    void OnClose() override;
    void OnFrame() override;
    void OnBack() override;
    void ShowSample() override;

private:
    void End(bool hasWatched);

    std::shared_ptr<Video::Request> request;
    float secondsLeft = 0;
    bool playsPreview = false;
    bool hadHomeMusic = false;
};
