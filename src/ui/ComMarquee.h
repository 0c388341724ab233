#pragma once
#include "engine/ui/Text.h"

/// Moves a text back and forth if it is too long for its place, and centres it otherwise.
///
///     { "is": "ComMarquee", "left": 120, "right": 120, "top": 48, "children": [
///       { "name": "songName", "is": "Text", "style": "title" } ] }
class ComMarquee final : public Control {
public:
    float speed = 90; ///< units per second
    float rest = 2;   ///< seconds that the text rests at each end
    int trips = -1;   ///< not used yet; how often the text still moves back and forth, -1: forever
    FIELDS(speed, rest, trips)

    vec2 ContentSize(float) const override {
        constexpr float roomBelow = 20; // for letters like g and p
        return {Rect::unset, words().rect().contentSize().y + roomBelow};
    }
    void ChangeLook(Look& look) const override { look.clips = true; }

private:
    void OnEnable() override { elapsed = 0; }
    void OnFrame() override;
    Text& words() const { return *object().Below<Text>(true); }

    float elapsed = 0; ///< seconds into the current trip back and forth
};
