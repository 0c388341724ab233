#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Style.h"

/// A rounded shape, such as a card, a pill, a bar or a veil.
///
///     { "is": "Panel", "kind": "card", "width": 984, "height": 216, "top": 40 }
///     { "is": "Panel", "fill": "veil", "room": "screen", "blocks": true }
class Panel final : public Control, public PanelKind {
public:
    static constexpr bool allowsEmptyRefs = true;

    PanelKind& kind = *this; ///< sets the whole look at once: `panel.kind = "lit"`
    float alpha = 1;
    FIELDS(kind, radius, fill, edge, edgeWidth, glow, alpha)

    void Draw(Painter& painter) const override;
};

/// Draws a panel as part of another control.
void DrawPanel(Painter& painter, const Area& area, const PanelKind& kind, float brightness = 1);
