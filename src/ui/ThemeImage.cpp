#include "ui/ThemeImage.h"

#include "data/SmallTables.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"

#include <fmt/format.h>

#include <algorithm>

REGISTER(ThemeImage)

/// Pages without a group of songs use the first theme.
static Fill ThemeOf(int page) {
    const auto& groups = GroupThemeTable::Instance().Rows();
    const int theme = groups.empty() ? 0 : groups[size_t(page) < groups.size() ? size_t(page) : 0].ThemeId;
    return fmt::format("theme-{}", theme).c_str();
}

void ThemeImage::OnFrame() {
    constexpr float seconds = 1;
    Fill& fill = object().Get<Panel>()->fill;
    if (const int now = SelectedTheme; now != page) {
        to = ThemeOf(now);
        from = page < 0 ? to : fill;
        fraction = 0;
        page = now;
    }
    if (fraction >= 1) return;
    fraction = std::min(fraction + Time::delta / seconds, 1.0f);
    fill = {Colour::Mix(from.top, to.top, fraction), Colour::Mix(from.bottom, to.bottom, fraction)};
}
