#pragma once
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

/// Shows a line of help for a few seconds. Touches go through it.
///
///     Windows::TipsWnd.Open("@tip_first_fall");
class TipsWnd final : public WindowBase<TipsWnd, WindowKind::Hint> {
public:
    Ref<Text> text;
    FIELDS(text)

    void OnValue(const std::string& line);

protected:
    void OnOpen() override { layer = UILayer::Common; } // behind the pause window
    void ShowSample() override { OnValue("@tip_first_fall"); }

private:
    Ref<Delay> closing;
};
