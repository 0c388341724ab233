#pragma once
#include "core/Values.h"
#include "engine/ui/Panel.h"

/// Gives its panel the colours of the group of songs that the home screen is on, and changes them softly.
///
///     { "is": ["Panel", "ThemeImage"], "room": "screen" }
///
/// Which group has which theme stands in assets/tables/themes.txt, the colours in the style sheet: theme-0, theme-1 …
class ThemeImage final : public Control {
public:
    using Needs = Panel;
    static inline Value<int> SelectedTheme{0}; ///< that group

private:
    void OnFrame() override;

    int page = -1;
    Fill from, to;
    float share = 1; ///< of the way between the two
};
