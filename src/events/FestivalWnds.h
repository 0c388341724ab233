#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UITimeView.h"
#include "ui/WindowBase.h"

/// Invites the player to the festival, once.
class ChristmasPopUpWnd final : public WindowBase<ChristmasPopUpWnd, WindowKind::Cover> {
public:
    Ref<UITimeView> timeLeft;
    Ref<Button> btnReceive, btnClose;
    FIELDS(timeLeft, btnReceive, btnClose)

    static bool IsDue();
    static void Skip(); ///< for whoever has found the way by himself

protected:
    void OnOpen() override;
    void ShowSample() override { timeLeft->DeadLine = Calendar::Now() + std::chrono::hours(24 * 20 + 5); }
};

/// What the festival is, in three pictures.
class ChristmasDescWnd final : public WindowBase<ChristmasDescWnd, WindowKind::Cover> {
public:
    Ref<Button> btnClose;
    FIELDS(btnClose)

protected:
    void OnOpen() override;
};
