#pragma once
#include "engine/ui/Walk.h"

#include <map>

class ScrollRect;

/// The ring around the button that Enter would press. Lists scroll so that the ring stays in view.
///
///     ring.Choose(ring.Nearest({0, -1}));
class KeyboardRing final : public Control {
public:
    /// All places that the ring can move to now, in reading order.
    std::vector<Walk::Clickable> places;

    /// Returns the place that the ring is on, or nullptr if there is no ring or the place can't be pressed any more. If
    /// it was in a list and has disappeared, returns the nearest row or card in the same window.
    const Walk::Clickable* current() const { return PlaceAt(target); }
    const Walk::Clickable* PlaceOf(const Ref<SceneObject>& object) const;
    /// Returns the card that a small button is on, or nullptr.
    const Walk::Clickable* CardAround(const SceneObject& button) const;

    /// Returns the nearest place in this direction, or nullptr if there is none. In a sideways list, buttons on other
    /// cards don't count.
    const Walk::Clickable* Nearest(vec2 direction) const;
    /// Returns the next or previous place. A list that scrolls counts as one place. In a sideways list, buttons on
    /// other cards don't count.
    const Walk::Clickable* Next(int step) const;
    /// Moves the ring. Lists then scroll the place to the middle, unless `scrolls` is false.
    void Choose(const Walk::Clickable* place, bool scrolls = true);
    /// Follows the control when it moves. Returns to the control that opened a window, once that window has closed.
    void Follow();
    /// True if this place is in a window that has opened in front of the ring.
    bool IsCoveredBy(const Walk::Clickable& place) const;
    void Hide();
    /// Remembers the row that the ring is on in this window.
    void Leave(const SceneObject& window);
    /// Puts the ring back on the row that it was on when this window closed, or does nothing if there was none. If the
    /// row is now at another place in the list, the ring moves there.
    void ReturnTo(SceneObject& window);
    /// Moves the ring to the row with this title. The row may still be about to appear.
    void ChooseRow(SceneObject& window, std::string_view title);
    bool isShown() const { return target.isSet() || !openers.empty(); }

    /// Scrolls a list smoothly to this offset, but not past its ends.
    static void Scroll(ScrollRect& list, float offset);

    void Draw(Painter& painter) const override;

private:
    /// A control that the ring is on, or returns to.
    struct Spot {
        Ref<SceneObject> object;
        Ref<SceneObject> window; ///< empty for controls on the shared bars
        Area seen;               ///< where the control was last seen
        bool isInList = false;   ///< if its row disappears, the ring moves to the nearest one
        Ref<ScrollRect> list{};  ///< rows in this list are preferred to others
        std::string title{};     ///< a row with this title is preferred to all others; may be empty
        bool isSet() const { return object || (isInList && window); }
    };
    static Ref<SceneObject> WindowOf(const SceneObject& object);
    const Walk::Clickable* PlaceAt(const Spot& spot) const;
    /// True for buttons on other cards in a sideways list: the ring has to move to their card first.
    bool IsOnOtherCard(const Walk::Clickable& place) const;

    Spot target;
    std::vector<Spot> openers;             ///< where the ring was in the windows below, the lowest first
    std::map<std::string, Spot> lastSpots; ///< where the ring was in windows that have closed, by their names
};
