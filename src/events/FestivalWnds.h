#pragma once
#include "engine/ui/Button.h"
#include "ui/UITimeView.h"
#include "ui/WindowBase.h"

/// Invites players to the festival, once a year.
class ChristmasPopUpWnd final : public WindowBase<ChristmasPopUpWnd, WindowKind::Cover> {
public:
    Ref<UITimeView> timeLeft;
    Ref<Button> btnReceive, btnClose;
    FIELDS(timeLeft, btnReceive, btnClose)

    static bool IsDue();
    static void MarkAsInvited(); ///< also called for players who find the festival by themselves

protected:
    void OnOpen() override;
    void ShowSample() override { timeLeft->deadline = Calendar::Now() + std::chrono::hours(24 * 20 + 5); }
};

/// Explains the festival in three steps.
class ChristmasDescWnd final : public WindowBase<ChristmasDescWnd, WindowKind::Cover> {
public:
    Ref<Button> btnClose;
    FIELDS(btnClose)

protected:
    void OnOpen() override;
};
