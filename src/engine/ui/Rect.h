#pragma once
#include "engine/object/SceneObject.h"

#include <limits>

/// A box of the interface: its lower left and its upper right corner.
struct Area {
    vec2 low{0}, high{0};

    vec2 size() const { return high - low; }
    vec2 middle() const { return (low + high) / 2.0f; }
    bool Holds(vec2 point) const { return all(greaterThanEqual(point, low)) && all(lessThan(point, high)); }
    bool Meets(const Area& other) const { return all(lessThan(low, other.high)) && all(lessThan(other.low, high)); }
    Area Within(const Area& other) const { return {max(low, other.low), min(high, other.high)}; }
    bool operator==(const Area&) const = default;
};

/// Where a piece of the interface lies in the rectangle above it, in reference units:
///
///     { "name": "btnHome", "is": "Button", "kind": "icon", "icon": "home", "left": 48, "top": 40 }
///
/// What isn't given follows from the rest: between two given edges it stretches; without a width it is as wide as what
/// it shows, and what shows nothing fills the room; without an edge it lies in the middle. The same upwards.
///
/// Everything is plain data that may be written at any time, and sizes are right whenever they are read. To move one
/// away from its place, write its object's `position`: `label->object().MoveTo({0, 60, 0}, 0.3f)`.
class Rect final : public Component, public Placing {
public:
    static constexpr bool allowsEmptyRefs = true;
    static constexpr float unset = std::numeric_limits<float>::quiet_NaN();

    float left = unset, right = unset, top = unset, bottom = unset; ///< distances to the edges of the room
    float width = unset, height = unset;                            ///< as given; `size()` says what they became

    /// The room is the rectangle above, or the part of it between these two; or the screen, under a notch or not.
    enum Room : int { Above, Safe, Screen };
    Room room = Above;
    vec2 anchorLow{0}, anchorHigh{1};

    vec2 pivot{0.5f};    ///< where its own zero lies, about which it turns and grows
    bool blocks = false; ///< touches end here, although nothing handles them: masks, veils, full pages
    bool floats = false; ///< a row or column above leaves it where it says itself
    FIELDS(left, right, top, bottom, width, height, room, anchorLow, anchorHigh, pivot, blocks, floats)

    vec2 size() const;
    Area area() const;     ///< in its own units, y up
    Area inParent() const; ///< in those of the rectangle above
    Area inCanvas() const; ///< the box around it there, turned and scaled as it is
    mat4 ToCanvas() const;

    /// How much room its content wants. A width that is not given is `unset`.
    vec2 wanted(float itsWidth = unset) const;

    /// The rectangle of an object. Each component of the interface brings one.
    static Rect* Of(const SceneObject& object) { return const_cast<Rect*>(static_cast<const Rect*>(object.placing)); }
    Rect* above() const;

    /// Where this lies in a room of that size, counted from the room's lower left corner.
    Area LieIn(vec2 roomSize) const;

    /// While one lives nothing changes, so that every size is worked out once: for walks over the whole interface.
    class Still {
    public:
        Still();
        ~Still();
        Still(const Still&) = delete;
        static uint64_t Number(); ///< 0 while things may change
    };

private:
    vec3 PlaceInParent() const override;
    Area WorkOut() const;

    mutable Area known;
    mutable uint64_t knownSince = 0;
};

extern template const ComponentType& ComponentTypeOf<Rect>(); // nearly every component needs one
