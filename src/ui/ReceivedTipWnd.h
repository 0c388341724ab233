/*
 * A box with a single button: OnOpen wires the button to close it, and whoever opens the box then
 * passes icon, colour and text to Fill.
 */
#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

/// Shows what the player has been given.
///
///     ReceivedTipWnd::Open()->Fill("gem", "lilac", "50");
class ReceivedTipWnd final : public WindowBase<ReceivedTipWnd, WindowKind::Box> {
public:
    Ref<Image> icon;
    Ref<Text> content;
    Ref<Button> btnOk;
    FIELDS(icon, content, btnOk)

    void Fill(std::string_view iconName, std::string_view colour, std::string_view text);

protected:
    void OnOpen() override;
    void ShowSample() override { Fill("gem", "lilac", "50"); }
};
