/*
 * Watches shownGroup each frame and, when it changes, fades the panel's two gradient colours to
 * the new group's theme within a second.
 */
#include "ui/ThemeImage.h"

#include "data/SmallTables.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"

#include <fmt/format.h>

#include <algorithm>

REGISTER(ThemeImage)

/// Groups without a row in the table use the theme of the first group.
static Fill ThemeOf(int group) {
    const auto& groups = GroupThemeTable::Instance().Rows();
    // The cast turns a negative group into a huge index, so it gets the first row too.
    const int theme = groups.empty() ? 0 : groups[size_t(group) < groups.size() ? size_t(group) : 0].ThemeId;
    return fmt::format("theme-{}", theme).c_str();
}

void ThemeImage::OnFrame() {
    constexpr float seconds = 1;
    Fill& fill = object().Get<Panel>()->fill;
    if (const int now = shownGroup; now != group) {
        to = ThemeOf(now);
        // The first group appears without a fade. Later fades start from the present colours, so a
        // change in the middle of a fade doesn't jump.
        from = group < 0 ? to : fill;
        fraction = 0;
        group = now;
    }
    if (fraction >= 1) return;
    fraction = std::min(fraction + Time::delta / seconds, 1.0f);
    fill = {Colour::Mix(from.top, to.top, fraction), Colour::Mix(from.bottom, to.bottom, fraction)};
}
