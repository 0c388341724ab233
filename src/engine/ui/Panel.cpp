/*
 * Draws a rounded box with an optional glow beneath it. `Panel::Draw` applies its own alpha to the
 * painter and leaves the rest to `DrawPanel`, which other controls can call with a look of their
 * own.
 */
#include "engine/ui/Panel.h"

#include "engine/object/Register.h"

REGISTER(Panel)

void DrawPanel(Painter& painter, const Area& area, const PanelKind& kind, float brightness) {
    // Brightness changes neither the alpha nor the glow.
    auto lit = [brightness](Colour colour) {
        return Colour{colour.r * brightness, colour.g * brightness, colour.b * brightness, colour.a};
    };
    if (const Halo& glow = kind.glow; glow.colour.a > 0) {
        // Negative because y points up.
        const vec2 down(0, -glow.down);
        painter.Box(area.low + down, area.high + down,
                    {.radius = kind.radius, .top = glow.colour, .bottom = glow.colour, .blur = glow.blur});
    }
    if (kind.fill.isVisible() || kind.edge.a > 0)
        painter.Box(area.low, area.high,
                    {.radius = kind.radius,
                     .top = lit(kind.fill.top),
                     .bottom = lit(kind.fill.bottom),
                     .isHorizontal = kind.fill.isHorizontal,
                     .edge = kind.edgeWidth,
                     .edgeColour = lit(kind.edge)});
}

void Panel::Draw(Painter& painter) const {
    const float before = painter.alpha;
    painter.alpha *= alpha;
    DrawPanel(painter, rect().area(), *this);
    // Restored, because whatever is drawn next uses the same painter.
    painter.alpha = before;
}
