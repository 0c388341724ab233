#pragma once
#include "engine/render/Painter.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rect.h"

/// The base of everything in the interface that draws, takes touches or arranges its children.
class Control : public Component {
public:
    static constexpr bool allowsEmptyRefs = true;
    using Needs = Rect;

    Control* AsControl() final { return this; }
    Rect& rect() const;
    void SetActive(bool on) { object().SetActive(on); }
    bool isShown() const { return object().isShown(); }

    // The engine calls the following functions. It calls `ContentSize`, `PlaceFor` and `Takes` for disabled controls,
    // too.

    /// Draws the control. Its children are drawn on top. The painter's origin is the pivot.
    virtual void Draw(Painter&) const {}

    /// Returns the size that fits the content. `width` is the width it will get, or unset if that isn't known yet.
    /// Where the result is unset, the control fills the room.
    virtual vec2 ContentSize(float /*width*/) const { return vec2(Rect::unset); }

    /// Returns where a child goes, measured from this control's lower left corner, or nullopt if the child decides.
    virtual std::optional<Area> PlaceFor(const Rect& /*child*/, vec2 /*ownSize*/) const { return {}; }

    /// How to show a control and all its children.
    struct Look {
        float alpha = 1;
        bool isGrey = false;
        bool clips = false; ///< cuts off everything outside the rectangle
        vec2 softEdges{0};  ///< heights of the fades at the lower and the upper edge, in units
    };
    virtual void ChangeLook(Look&) const {}

    /// `Takes` returns true for the kinds of event that this control handles; `Take` then receives them. Disabled
    /// controls keep taking their events but ignore them, so that nothing behind them reacts.
    virtual bool Takes(Pointer::Kind) const { return false; }
    virtual void Take(const Pointer&) {}

    /// Called when a button or switch is used, so that the game can play its click sound.
    static inline constinit void (*onUsed)() = nullptr;

protected:
    static void ReportUse() {
        if (onUsed) onUsed();
    }
};

/// Makes a whole tree transparent or grey, or hides what is behind it.
///
///     window.object().GetOrAdd<Group>().alpha = 0.5f;
class Group final : public Control {
public:
    float alpha = 1;     ///< 0 to 1; even at 0, the tree takes touches
    bool grey = false;   ///< shows the whole tree in shades of grey
    bool covers = false; ///< while this is shown, earlier siblings are neither drawn nor touched
    FIELDS(alpha, grey, covers)

    void ChangeLook(Look& look) const override;
};
