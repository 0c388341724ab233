#pragma once
#include "engine/ui/Control.h"

/// A window onto something longer: a list, a page. It clips everything below it. Of lists in lists each takes the
/// direction of its own; two of the same one go on where the other ends.
///
///     { "name": "list", "is": "ScrollRect", "top": 672, "children": [{ "is": "Column", "gap": 24, "children": [ … ] }]
///     }
class ScrollRect final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    float offset = 0;           ///< 0 at its beginning; writing it ends the coasting
    float velocity = 0;         ///< of the offset, in a second; fades after a finger has left
    Maybe<SceneObject> content; ///< its first child, unless set
    float fade = 0;             ///< so high are the soft edges behind which there is more
    bool sideways = false;      ///< it begins at the left, not at the top
    FIELDS(offset, content, fade, sideways)

    /// Moved by a finger, by itself or by code, or the size of view or content has changed. Tells the position.
    Callback<float> onMoved;

    float position() const; ///< 1 at its beginning, 0 at its end, beyond while it is pulled over one
    void SetPosition(float position);
    float viewLength() const { return rect().size()[axis()]; }
    float contentLength() const;
    float most() const;                        ///< the offset at its end
    float OffsetFor(const Rect& inside) const; ///< the one that brings it into the middle

    // what a finger does; others may do it too, also in the middle of a gesture
    void BeginDrag();
    void Drag(float onwards);
    void EndDrag();
    void Stop();

    void Change(Look& look) const override;
    std::optional<Area> Place(const Rect& child, vec2 ownSize) const override;
    bool Takes(Pointer::Kind kind) const override;
    void Take(const Pointer& pointer) override;

    /// Once in a frame: lets all of them coast and spring back.
    static void StepAll();

private:
    void OnEnable() override;
    void OnDisable() override;
    void Step(float seconds);
    const Rect* ContentRect() const;
    int axis() const { return sideways ? 0 : 1; }
    Ref<ScrollRect> Around(bool thatGoesSideways) const;
    void BeginDrag(vec2 moved);
    void Pull(float onwards);
    void Turn(const Pointer& wheel);

    Ref<ScrollRect> meant; ///< by the finger: this one, or one around it
    bool dragging = false;
    float pulled = 0;        ///< where the finger would have it, also beyond the ends
    float aim = Rect::unset; ///< where the wheel turns it
    float told = 0, toldView = 0, toldContent = 0;
    float moved = 0; ///< by the finger, since the last frame
};
