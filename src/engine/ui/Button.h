#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Style.h"
#include "engine/ui/Writing.h"

/// Something to press: with a look from the style sheet, or as a plain area over whatever lies below it in the tree.
///
///     { "name": "btnHome", "is": "Button", "kind": "icon", "icon": "home", "left": 48, "top": 40 }
///     { "name": "btnPlay", "is": "Button", "kind": "primary", "icon": "play", "text": "@play", "bottom": 212 }
///
///     btnHome->onClick = [this] { Close(); };
class Button final : public Control, public ButtonKind {
public:
    static constexpr bool allowsEmptyRefs = true;

    ButtonKind& kind = *this; ///< all of its look at once: `btnReplay->kind = "quiet"`
    std::string text;
    Icon icon;
    bool usable = true; ///< else it is pale, and a press does nothing
    FIELDS(kind, text, icon, usable, radius, fill, edge, edgeWidth, glow, padding, gap, letters, colour, iconSize,
           upright)

    Callback<> onClick;

    /// As if it were pressed by a finger.
    void Click();

    /// So much room its text has. In less it becomes smaller, and then it is cut.
    float textRoom() const;

    void Draw(Painter& painter) const override;
    vec2 Wanted(float width) const override;
    void Change(Look& look) const override;
    bool Takes(Pointer::Kind event) const override;
    void Take(const Pointer& pointer) override;

private:
    void OnDisable() override;
    void Press(bool down);
    float RoomOfIcon() const;

    Written natural, laid;
    bool pressed = false;
    vec3 rest{1};      ///< its object's scale while nobody presses
    Ref<Tween> moving; ///< away from there, or back
};
