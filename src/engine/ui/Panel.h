#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Style.h"

/// A rounded shape: card, pill, bar, veil.
///
///     { "is": "Panel", "kind": "card", "width": 984, "height": 216, "top": 40 }
///     { "is": "Panel", "fill": "veil", "room": "screen", "blocks": true }
class Panel final : public Control, public PanelKind {
public:
    static constexpr bool allowsEmptyRefs = true;

    PanelKind& kind = *this; ///< all of its look at once: `panel.kind = "lit"`
    float alpha = 1;
    FIELDS(kind, radius, fill, edge, edgeWidth, glow, alpha)

    void Draw(Painter& painter) const override;
};

/// For controls that draw such shapes as a part of themselves.
void DrawPanel(Painter& painter, const Area& area, const PanelKind& kind, float bright = 1);
