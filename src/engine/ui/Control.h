#pragma once
#include "engine/render/Painter.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rect.h"

/// What the interface consists of: the base of everything that draws, takes touches or orders others on a rectangle.
class Control : public Component {
public:
    static constexpr bool allowsEmptyRefs = true;
    using Needs = Rect;

    Rect& rect() const;
    /// Switches its object on or off.
    void SetActive(bool on) { object().SetActive(on); }
    bool shown() const { return object().shown(); }

    // What the engine asks. All of it may be asked of hidden ones too.

    /// Draws it, behind what lies below it in the tree. The painter's zero is the pivot.
    virtual void Draw(Painter&) const {}

    /// How large it wants to be when nobody says it; `width` is unset until that is known. Unset parts fill the room.
    virtual vec2 Wanted(float /*width*/) const { return vec2(Rect::unset); }

    /// Where one of its children lies, counted from its own lower left corner. Nothing: where the child itself says.
    virtual std::optional<Area> Place(const Rect& /*child*/, vec2 /*ownSize*/) const { return {}; }

    /// How everything from here on downwards is shown.
    struct Look {
        float alpha = 1;
        bool grey = false;
        bool clips = false; ///< nothing below reaches beyond its rectangle
        vec2 soft{0};       ///< so high are its lower and its upper edge then
    };
    virtual void Change(Look&) const {}

    /// Whether it takes this kind of event, and what it does then. One that is disabled takes it and does nothing, so
    /// that nobody behind it gets it.
    virtual bool Takes(Pointer::Kind) const { return false; }
    virtual void Take(const Pointer&) {}

    /// Buttons and switches call it when they are used: the game makes its click sound.
    static inline constinit void (*used)() = nullptr;

protected:
    static void TellUsed() {
        if (used) used();
    }
};

/// Alpha for a whole tree, and whether it hides what lies behind it.
///
///     window.object().GetOrAdd<Group>().alpha = 0.5f;
class Group final : public Control {
public:
    float alpha = 1;     ///< touches go on at 0
    bool grey = false;   ///< everything keeps its colour and is drawn without
    bool covers = false; ///< earlier siblings are neither drawn nor touched while this is shown
    FIELDS(alpha, grey, covers)

    void Change(Look& look) const override;
};
