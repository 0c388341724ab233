/*
 * Shows one line of text, sizes its field to fit and fades out after a delay.
 */
#include "settings/TipsWnd.h"

#include "engine/object/Register.h"

REGISTER(TipsWnd)
const auto Windows::TipsWnd = ::TipsWnd::Name();

void TipsWnd::OnValue(const std::string& line) {
    constexpr float maxWidth = 640, shownSeconds = 4;
    text->text = line;
    text->rect().width = std::min(text->preferredWidth(), maxWidth);
    // Otherwise the timer of an earlier tip would close this one too soon.
    closing->Cancel();
    closing = After(shownSeconds, [this] { FadeClose(); });
}
