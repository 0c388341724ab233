#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Style.h"
#include "engine/ui/TextLayout.h"

/// A switch, or a tab in a group.
///
///     { "name": "vibration", "is": "Toggle", "right": 32 }
///
///     vibration->onChanged = [](bool on) { … };
class Toggle final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    /// `Plain` draws nothing itself, and leaves that to `lit` and `unlit`.
    enum Looks : int { Switch, Tab, Plain };
    Looks looks = Switch;
    std::string text; ///< shown on tabs
    Icon icon;        ///< shown on the large tabs of a tab bar
    TextStyle letters{"label"};
    bool usable = true;
    Maybe<SceneObject> lit, unlit; ///< `lit` is shown while the toggle is on, `unlit` while it is off
    bool on = false;               ///< change it with `Set` to call `onChanged`
    FIELDS(looks, text, icon, letters, usable, lit, unlit, on)

    Callback<bool> onChanged;

    /// Turning on one toggle of a group turns off the others. The one that is on can't be turned off.
    void Set(bool on);

    void Draw(Painter& painter) const override;
    vec2 ContentSize(float width) const override;
    void ChangeLook(Look& look) const override;
    bool Takes(Pointer::Kind kind) const override { return kind == Pointer::Click; }
    void Take(const Pointer& pointer) override;

private:
    void OnEnable() override { knobPosition = on; }
    void OnFrame() override;

    CachedTextLayout layout;
    float knobPosition = 0; ///< from 0 (off) to 1 (on)
};

/// Keeps only one of its toggles on, and marks it with a pill that slides.
///
///     { "is": ["Panel", "Row", "ToggleGroup"], "kind": "chip", "padding": 8, "height": 96, "children": [
///       { "is": "Toggle", "looks": "tab", "text": "All" }, { "is": "Toggle", "looks": "tab", "text": "Hot" } ] }
class ToggleGroup final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    PanelKind mark{"chosen"};
    vec2 markSize{Rect::unset}; ///< size of the pill; unset: as large as the toggle
    vec2 markPlace{0};          ///< middle of the pill, measured from the middle of the toggle
    FIELDS(mark, markSize, markPlace)

    Ref<Toggle> chosen() const;

    void Draw(Painter& painter) const override;

private:
    void OnFrame() override;
    Area MarkArea(const Toggle& toggle) const;

    Ref<Toggle> marked; ///< the toggle with the pill
    Area from;          ///< where the pill began to slide
    float slideProgress = 1;
};
