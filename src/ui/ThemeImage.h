#pragma once
#include "core/Values.h"
#include "engine/ui/Panel.h"

/// Fades its panel to the colours of the group of songs that the home screen shows.
///
///     { "is": ["Panel", "ThemeImage"], "room": "screen" }
///
/// assets/tables/themes.txt gives each group a theme. The colours are in the style sheet: theme-0, theme-1 …
class ThemeImage final : public Control {
public:
    using Needs = Panel;
    static inline Value<int> shownGroup{0}; ///< index of the group of songs that the home screen shows

private:
    void OnFrame() override;

    int group = -1; ///< the group whose colours are shown, or -1 at first
    Fill from, to;
    float fraction = 1; ///< how far the fade has come, 0 to 1
};
