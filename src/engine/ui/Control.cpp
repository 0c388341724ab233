/*
 * Finds the Rect of a control, with a dummy in place of a missing one, and applies a group's alpha
 * and grey.
 */
#include "engine/ui/Control.h"

Rect& Control::rect() const {
    Rect* own = Rect::Of(object());
    return own ? *own : Dummy<Rect>();
}

void Group::ChangeLook(Look& look) const {
    look.alpha *= alpha;
    look.isGrey |= grey;
}
