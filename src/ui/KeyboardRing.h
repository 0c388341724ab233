#pragma once
#include "engine/ui/Walk.h"

/// The ring around what Enter would press. It moves from button to button, and lists scroll along.
///
///     ring.Choose(ring.Nearest({0, -1}));
class KeyboardRing final : public Control {
public:
    /// Everything that it can move to now, in reading order.
    std::vector<Walk::Clickable> places;

    /// Returns its current place, or nullptr if that can't be pressed any more.
    const Walk::Clickable* current() const { return PlaceOf(target); }
    const Walk::Clickable* PlaceOf(const Ref<SceneObject>& object) const;

    /// Returns the nearest place in that direction, or nullptr after the last one.
    const Walk::Clickable* Nearest(vec2 direction) const;
    /// Returns the next or previous place. A list that scrolls counts as one place.
    const Walk::Clickable* Next(int step) const;
    void Choose(const Walk::Clickable* place);
    void Hide() { target = nullptr; }
    bool isShown() const { return bool(target); }

    void Draw(Painter& painter) const override;

private:
    Ref<SceneObject> target;
};
