#pragma once
#include "engine/ui/Walk.h"

/// Stands around what Enter would press, and goes from there to whatever lies beside it. Lists follow it.
///
///     ring.Choose(ring.Beside({0, -1}));
class KeyboardRing final : public Control {
public:
    /// All that it can stand around now, as one reads.
    std::vector<Walk::Clickable> places;

    /// Where it stands, as long as that can be pressed.
    const Walk::Clickable* now() const { return PlaceOf(around); }
    const Walk::Clickable* PlaceOf(const Ref<SceneObject>& object) const;

    /// The nearest place that way; nothing behind the last one.
    const Walk::Clickable* Beside(vec2 way) const;
    /// The one before or behind it. A list that goes on out of sight counts as one place.
    const Walk::Clickable* Next(int step) const;
    void Choose(const Walk::Clickable* place);
    void Leave() { around = nullptr; }
    bool isChosen() const { return bool(around); }

    void Draw(Painter& painter) const override;

private:
    Ref<SceneObject> around;
};
