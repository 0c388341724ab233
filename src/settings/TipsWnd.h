#pragma once
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

/// One line of help over whatever is shown. It takes no touches, and goes by itself.
///
///     Windows::TipsWnd.Open("@tip_first_fall");
class TipsWnd final : public WindowBase<TipsWnd, WindowKind::Hint> {
public:
    Ref<Text> text;
    FIELDS(text)

    void OnValue(const std::string& line) { SetText(line); }
    void SetText(const std::string& line);

protected:
    void OnOpen() override { CanvasLayer = UILayer::Common; } // a pause lies over it
    void ShowSample() override { SetText("@tip_first_fall"); }

private:
    Ref<Delay> end;
};
