/*
 * Fills two boxes, one of them about a new version, with a ball and fixed texts. Both choose the
 * Guide layer in OnOpen, and ShowSample supplies only what the layout can't.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/PodiumBall.h"
#include "ui/WindowBase.h"

#include <fmt/format.h>

#include <algorithm>

// Stand in for what updates will say, until these are written.

namespace {

class NotNetPopWnd final : public WindowBase<NotNetPopWnd, WindowKind::Box> {
public:
    Ref<PodiumBall> ball;
    Ref<Button> btnOk, btnClose;
    FIELDS(ball, btnOk, btnClose)

protected:
    void OnOpen() override { CanvasLayer = UILayer::Guide; }
    void ShowSample() override { ball->Show("pearl"); }
};
SAMPLE(NotNetPopWnd)

class UpdatePopupWnd final : public WindowBase<UpdatePopupWnd, WindowKind::Box> {
public:
    Ref<PodiumBall> ball;
    Ref<Text> oldVersion, newVersion;
    Ref<Button> btnLater, btnUpdate;
    FIELDS(ball, oldVersion, newVersion, btnLater, btnUpdate)

protected:
    void OnOpen() override { CanvasLayer = UILayer::Guide; }
    void ShowSample() override {
        ball->Show("pearl");
        // Plain example texts, not read from the running build; changing the program's version
        // leaves them as they are.
        oldVersion->text = "1.0.0";
        newVersion->text = "1.1.0";
    }
};
SAMPLE(UpdatePopupWnd)

} // namespace
