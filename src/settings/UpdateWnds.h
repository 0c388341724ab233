#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/PodiumBall.h"
#include "ui/WindowBase.h"

// Both come only when the game has a content server.

/// The song that was chosen is still on the server, and there is no way there.
class NotNetPopWnd final : public WindowBase<NotNetPopWnd, WindowKind::Box> {
public:
    Ref<PodiumBall> ball;
    Ref<Button> btnOk, btnClose;
    FIELDS(ball, btnOk, btnClose)

protected:
    void OnOpen() override;
};

/// A newer version of the game can be had. Every version asks once.
class UpdatePopupWnd final : public WindowBase<UpdatePopupWnd, WindowKind::Box> {
public:
    Ref<PodiumBall> ball;
    Ref<Text> oldVersion, newVersion;
    Ref<Button> btnLater, btnUpdate;
    FIELDS(ball, oldVersion, newVersion, btnLater, btnUpdate)

    static bool IsDue();

protected:
    void OnOpen() override;
    void ShowSample() override { newVersion->text = "1.1"; }

private:
    void Track(std::string_view event);
};
