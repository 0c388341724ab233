#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"

/// Describes one side road and shows the player's best result.
class ActivityCard final : public UIItemBase {
public:
    Ref<Image> picture;
    Ref<Text> title, info, bestText;
    Ref<SceneObject> best, over;
    Ref<Button> btnPlay;
    FIELDS(picture, title, info, bestText, best, over, btnPlay)

    /// `result` is the player's best result, or empty. If `isOver`, the side road can't be played again today.
    void Show(std::string_view road, const std::string& result, bool isOver = false);

protected:
    void OnCreate() override;
};

/// Lists the side roads.
class ActivityWnd final : public WindowBase<ActivityWnd, WindowKind::Cover> {
public:
    Ref<InfiniteScroll> cards;
    FIELDS(cards)

protected:
    void OnOpen() override;
    void OnClose() override;
    void ShowSample() override;
};
