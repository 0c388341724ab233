#pragma once
#include "engine/ui/Text.h"

/// Words that are too long for their place slide to and fro in it; others stand in its middle.
///
///     { "is": "ComMarquee", "left": 120, "right": 120, "top": 48, "children": [
///       { "name": "songName", "is": "Text", "style": "title" } ] }
class ComMarquee final : public Control {
public:
    float speed = 90; ///< units in a second
    float rest = 2;   ///< seconds at both ends
    FIELDS(speed, rest)

    vec2 Wanted(float) const override {
        constexpr float lowLetters = 20; // reach below their line
        return {Rect::unset, words().rect().wanted().y + lowLetters};
    }
    void Change(Look& look) const override { look.clips = true; }

private:
    void OnEnable() override { passed = 0; }
    void OnFrame() override;
    Text& words() const { return *object().Below<Text>(true); }

    float passed = 0;
};
