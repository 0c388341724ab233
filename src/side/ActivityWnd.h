#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"

/// A side road: its picture, what it is, and what the player has done there.
class ActivityCard final : public UIItemBase {
public:
    Ref<Image> picture;
    Ref<Text> title, info, bestText;
    Ref<SceneObject> best, over;
    Ref<Button> btnPlay;
    FIELDS(picture, title, info, bestText, best, over, btnPlay)

    /// `result` is the best one so far, or nothing. What is over for today leads nowhere.
    void Show(std::string_view road, const std::string& result, bool isOver = false);

protected:
    void OnCreate() override;
};

/// Leads to the side roads.
class ActivityWnd final : public WindowBase<ActivityWnd, WindowKind::Cover> {
public:
    Ref<InfiniteScroll> cards;
    FIELDS(cards)

protected:
    void OnOpen() override;
    void ShowSample() override;
};
