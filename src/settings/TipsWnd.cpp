#include "settings/TipsWnd.h"

#include "engine/object/Register.h"

REGISTER(TipsWnd)
const auto Windows::TipsWnd = ::TipsWnd::Name();

void TipsWnd::SetText(const std::string& line) {
    constexpr float widest = 640, seconds = 4;
    text->text = line;
    text->rect().width = std::min(text->preferredWidth(), widest);
    end->Cancel();
    end = After(seconds, [this] { FadeClose(); });
}
