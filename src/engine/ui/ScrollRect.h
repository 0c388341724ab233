#pragma once
#include "engine/ui/Control.h"

/// A list or page that scrolls when it is longer than its rectangle, and clips what doesn't fit. A list inside another
/// list takes the drags in its own direction. If both scroll the same way, one continues where the other ends.
///
///     { "name": "list", "is": "ScrollRect", "top": 672, "children": [{ "is": "Column", "children": [ … ] }] }
class ScrollRect final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    float offset = 0;           ///< units from the beginning; setting it stops the list
    float velocity = 0;         ///< units per second; the list slows down after the finger is lifted
    Maybe<SceneObject> content; ///< the object that scrolls; if unset, the first child
    float fade = 0;             ///< height of the soft edge shown where the list continues
    bool sideways = false;      ///< scrolls from left to right, not from top to bottom
    FIELDS(offset, content, fade, sideways)
    float minRoom = 0; ///< units that even a short list can scroll

    /// Called with the position when the list has moved, or when the size of the view or the content has changed.
    Callback<float> onMoved;

    float position() const; ///< 1 at the beginning, 0 at the end; above 1 or below 0 while the list is pulled too far
    void SetPosition(float position);
    float viewLength() const { return rect().size()[axis()]; }
    float contentLength() const;
    float maxOffset() const;                      ///< the offset at the end
    float OffsetToShow(const Rect& inside) const; ///< the offset that brings `inside` closest to the middle of the view

    // called when a finger drags the list; code may call them, too, even in the middle of a gesture
    void BeginDrag();
    void Drag(float distance);
    void EndDrag();
    void Stop();

    void ChangeLook(Look& look) const override;
    std::optional<Area> PlaceFor(const Rect& child, vec2 ownSize) const override;
    bool Takes(Pointer::Kind kind) const override;
    void Take(const Pointer& pointer) override;

    /// Called once per frame. Moves the lists that coast, spring back or follow the wheel.
    static void StepAll();

private:
    void OnEnable() override;
    void OnDisable() override;
    void Step(float seconds);
    const Rect* ContentRect() const;
    int axis() const { return sideways ? 0 : 1; }
    Ref<ScrollRect> ListAround(bool goesSideways) const;
    void BeginDrag(vec2 direction);
    void PullBy(float distance);
    void ScrollByWheel(const Pointer& wheel);

    Ref<ScrollRect> dragTarget; ///< the list that the finger scrolls: this one, or one around it
    bool isDragging = false;
    float fingerOffset = 0;          ///< the offset without resistance, which can be past the ends
    float wheelTarget = Rect::unset; ///< the offset that the wheel scrolls to
    float reportedOffset = 0, reportedView = 0, reportedContent = 0; ///< the values at the last call to `onMoved`
    float draggedUnits = 0; ///< how far the finger has dragged the list since the last frame
};
