#pragma once
#include "engine/object/SceneObject.h"

#include <limits>

/// A rectangle, given by its lower left and upper right corners.
struct Area {
    vec2 low{0}, high{0};

    vec2 size() const { return high - low; }
    vec2 middle() const { return (low + high) / 2.0f; }
    bool Contains(vec2 point) const { return all(greaterThanEqual(point, low)) && all(lessThan(point, high)); }
    bool Overlaps(const Area& other) const { return all(lessThan(low, other.high)) && all(lessThan(other.low, high)); }
    Area ClippedTo(const Area& other) const { return {max(low, other.low), min(high, other.high)}; }
    bool operator==(const Area&) const = default;
};

/// Says where a control goes within its parent's rectangle, in canvas units:
///
///     { "name": "btnHome", "is": "Button", "kind": "icon", "icon": "home", "left": 48, "top": 40 }
///
/// Whatever you leave out follows from the rest. Between two edges, the control stretches. Without a width, it is as
/// wide as its content, or fills the room if it has none. Without an edge, it is centred. The same goes for the height.
///
/// All members can be changed at any time, and sizes are always up to date. To move a control away from its place,
/// change its object's `position`: `label->object().MoveTo({0, 60, 0}, 0.3f)`.
class Rect final : public Component, public Placing {
public:
    static constexpr bool allowsEmptyRefs = true;
    static constexpr float unset = std::numeric_limits<float>::quiet_NaN();

    float left = unset, right = unset, top = unset, bottom = unset; ///< distances to the edges of the room
    float width = unset, height = unset;                            ///< as set; `size()` returns the actual size

    /// The room that edges refer to: the parent's rectangle (or the part of it between the anchors), the screen without
    /// its notch, or the whole screen.
    enum Room : int { Above, Safe, Screen };
    Room room = Above;
    vec2 anchorLow{0}, anchorHigh{1};

    vec2 pivot{0.5f};    ///< the control's origin, around which it turns and grows
    bool blocks = false; ///< stops touches even if nothing handles them, as veils and full pages do
    bool floats = false; ///< rows, columns and grids leave this control out
    FIELDS(left, right, top, bottom, width, height, room, anchorLow, anchorHigh, pivot, blocks, floats)

    vec2 size() const;
    Area area() const;     ///< measured from its pivot, y up
    Area inParent() const; ///< measured from the parent's pivot, y up
    Area inCanvas() const; ///< the box around the control on the canvas, after turning and scaling
    mat4 ToCanvas() const;

    /// Returns the size that fits the content. Pass the control's width if it is already known.
    vec2 contentSize(float knownWidth = unset) const;

    /// Returns the rectangle of an object, or nullptr. Every control adds one.
    static Rect* Of(const SceneObject& object) { return const_cast<Rect*>(static_cast<const Rect*>(object.placing)); }
    Rect* parent() const;

    /// Returns where the control goes in a room of this size, measured from the room's lower left corner.
    Area PlaceIn(vec2 roomSize) const;

    /// Promises that no control changes while this object exists, so that each size is only worked out once. Use it
    /// when you go through the whole interface.
    class Frozen {
    public:
        Frozen();
        ~Frozen();
        Frozen(const Frozen&) = delete;
        static uint64_t Number(); ///< number of the current freeze; 0 if nothing is frozen
    };

private:
    vec3 PlaceInParent() const override;
    Area FindPlace() const;

    mutable Area cached;
    mutable uint64_t cachedFor = 0; ///< number of the freeze in which `cached` was worked out
};

extern template const ComponentType& ComponentTypeOf<Rect>(); // saves compile time: most controls need it
