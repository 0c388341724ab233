/*
 * Puts an icon, its colour and a text into the box, whose only button closes it.
 */
#include "ui/ReceivedTipWnd.h"

#include "engine/object/Register.h"

REGISTER(ReceivedTipWnd)

void ReceivedTipWnd::OnOpen() {
    btnOk->onClick = [this] { Close(); };
}

void ReceivedTipWnd::Fill(std::string_view iconName, std::string_view colour, std::string_view text) {
    icon->icon = iconName;
    icon->colour = Style::Colour(colour);
    content->text = text;
}
