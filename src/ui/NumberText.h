#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/TextLayout.h"

/// Shows a number that keeps changing, without laying out its text each time. Shrinks if it gets too long for its
/// width.
///
///     { "name": "scoreText", "is": "NumberText", "style": "big", "top": 32 }
///
///     Tween::To(*scoreText, scoreText->value, 12480, 0.3f); // counts up to it
class NumberText final : public Control, public TextStyle {
public:
    static constexpr bool allowsEmptyRefs = true;

    int value = 0;
    std::string sign; ///< text in front of the number, such as "×"
    TextStyle& style = *this;
    FIELDS(style, value, sign, font, size, line, spacing, colour, equal)

    void Draw(Painter& painter) const override;
    vec2 ContentSize(float width) const override;

private:
    /// Calls `each` for the sign and for every character of the number. Returns their total width.
    template <class Each>
    float ForEachPiece(Each&& each) const;

    CachedTextLayout signLayout;
    std::array<CachedTextLayout, 12> digitLayouts; ///< digits, comma and minus
};
