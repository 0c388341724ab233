#pragma once
#include "content/BestRuns.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"

/// One of the three places on the podium, with the run that took it.
class PodiumPlace final : public UIItemBase {
public:
    Ref<Image> cover;
    Ref<Text> score, place;
    Ref<SceneObject> light, frame;
    FIELDS(cover, score, place, light, frame)

    void Show(int number, const BestRuns::Run* run);
};

/// Shows the player's best runs of the festival.
class ChristmasRankWnd final : public WindowBase<ChristmasRankWnd, WindowKind::Cover> {
public:
    Ref<Text> empty;
    Ref<PodiumPlace> first, second, third;
    Ref<InfiniteScroll> rows;
    Ref<Button> btnService;
    FIELDS(empty, first, second, third, rows, btnService)

    /// Returns true if there has been a new best run since the window last opened.
    static bool HasNews();

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void Show(const std::vector<BestRuns::Run>& runs);
};
