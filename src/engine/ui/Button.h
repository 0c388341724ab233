#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Style.h"
#include "engine/ui/TextLayout.h"

/// A button. It either has a look from the style sheet, or is invisible and shows only its children.
///
///     { "name": "btnHome", "is": "Button", "kind": "icon", "icon": "home", "left": 48, "top": 40 }
///     { "name": "btnPlay", "is": "Button", "kind": "primary", "icon": "play", "text": "@play", "bottom": 212 }
///
///     btnHome->onClick = [this] { Close(); };
class Button final : public Control, public ButtonKind {
public:
    static constexpr bool allowsEmptyRefs = true;

    ButtonKind& kind = *this; ///< sets the whole look at once: `btnReplay->kind = "quiet"`
    std::string text;
    Icon icon;
    bool usable = true; ///< false: pale, and ignores presses
    FIELDS(kind, text, icon, usable, radius, fill, edge, edgeWidth, glow, padding, gap, letters, colour, iconSize,
           upright)

    Callback<> onClick;

    /// Acts as if the player had tapped the button.
    void Click();

    /// Returns the width left for the text. Longer texts shrink first, then they are cut off.
    float roomForText() const;

    void Draw(Painter& painter) const override;
    vec2 ContentSize(float width) const override;
    void ChangeLook(Look& look) const override;
    bool Takes(Pointer::Kind event) const override;
    void Take(const Pointer& pointer) override;

private:
    void OnDisable() override;
    void SetPressed(bool down);
    float IconWidth() const;

    CachedTextLayout unlimited, fitted; ///< the text at its full width, and in the available room
    bool isPressed = false;
    vec3 unpressedScale{1};
    Ref<Tween> scaling; ///< animates presses
};
