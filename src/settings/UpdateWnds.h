#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/PodiumBall.h"
#include "ui/WindowBase.h"

// Both windows only appear if the game has a content server.

/// Tells the player that a song has to be downloaded, but there is no connection.
class NotNetPopWnd final : public WindowBase<NotNetPopWnd, WindowKind::Box> {
public:
    Ref<PodiumBall> ball;
    Ref<Button> btnOk, btnClose;
    FIELDS(ball, btnOk, btnClose)

protected:
    void OnOpen() override;
};

/// Offers a new version of the game, once for each version.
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
