#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Style.h"
#include "engine/ui/Writing.h"

/// Something that is on or off: a switch, or a tab of a group.
///
///     { "name": "vibration", "is": "Toggle", "right": 32 }
///
///     vibration->onChanged = [](bool on) { … };
class Toggle final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    /// Plain draws nothing: what lies below it shows its state, by `lit` and `unlit`.
    enum Looks : int { Switch, Tab, Plain };
    Looks looks = Switch;
    std::string text; ///< of a tab
    Icon icon;        ///< with one it belongs into a tab bar
    TextStyle letters{"label"};
    bool usable = true;
    Maybe<SceneObject> lit, unlit; ///< shown while it is on, and while it is off
    bool on = false;               ///< writing it tells nobody; `Set` does
    FIELDS(looks, text, icon, letters, usable, lit, unlit, on)

    Callback<bool> onChanged; ///< only on a real change

    /// In a group the others go off first, and the last one stays on.
    void Set(bool on);

    void Draw(Painter& painter) const override;
    vec2 Wanted(float width) const override;
    void Change(Look& look) const override;
    bool Takes(Pointer::Kind kind) const override { return kind == Pointer::Click; }
    void Take(const Pointer& pointer) override;

private:
    void OnEnable() override { knob = on; }
    void OnFrame() override;

    Written laid;
    float knob = 0; ///< on its way from 0 (off) to 1
};

/// Lets one of the toggles below it be on, and marks that one with a pill that slides.
///
///     { "is": ["Panel", "Row", "ToggleGroup"], "kind": "chip", "padding": 8, "height": 96, "children": [
///       { "is": "Toggle", "looks": "tab", "text": "All" }, { "is": "Toggle", "looks": "tab", "text": "Hot" } ] }
class ToggleGroup final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    PanelKind mark{"chosen"};
    vec2 markSize{Rect::unset}; ///< unset: as large as the toggle
    vec2 markPlace{0};          ///< seen from the middle of the toggle
    FIELDS(mark, markSize, markPlace)

    Ref<Toggle> chosen() const;

    void Draw(Painter& painter) const override;

private:
    void OnFrame() override;
    Area MarkOf(const Toggle& toggle) const;

    Ref<Toggle> last;
    Area from;
    float passed = 1;
};
