#pragma once
#include "engine/ui/Control.h"

/// Lays its shown children out in their order. Without a size of its own it is as large as they need.
///
///     { "is": "Row", "gap": 24, "top": 40, "children": [ … ] }
///
/// Each child is as long as it says or as its content wants; those that want nothing, or give both their edges, share
/// what is left. In the other direction each lies where it says itself. A child that `floats` is left out.
class Layout : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    float gap = 0;
    vec4 padding{0}; ///< left, top, right, bottom; one number is all four
    FIELDS(gap, padding)

    struct Child {
        const Rect* rect;
        float length = 0; ///< in the direction of a line
        Area place{};
    };
    std::optional<Area> Place(const Rect& child, vec2 ownSize) const override;

protected:
    /// Finds their places in a room of that size. What is unset is as long as they need; answers how large that is.
    virtual vec2 Arrange(std::vector<Child>& children, vec2 size) const = 0;
    vec2 Wanted(float width) const override;

private:
    void FindChildren(std::vector<Child>& all) const;

    // both keep their room: layouts are worked out in every frame
    mutable std::vector<Child> known, asked;
    mutable uint64_t knownSince = 0;
};

/// Beside or below each other.
class Line : public Layout {
public:
    enum Spread : int { Start, Middle, End, Apart, Grow }; ///< what becomes of room that is left: all of them may grow
    Spread along = Start;
    enum Side : int { Own, First, Last }; ///< an edge at which all of them lie that don't say it themselves
    Side side = Own;
    FIELDS_OF(Layout, along, side)

protected:
    explicit Line(int itsAxis) : axis(itsAxis) {}
    vec2 Arrange(std::vector<Child>& children, vec2 size) const override;

private:
    const int axis; ///< 0: from left to right, 1: from top to bottom
};

class Row final : public Line {
public:
    Row() : Line(0) {}
};
class Column final : public Line {
public:
    Column() : Line(1) {}
};

/// In several columns, row after row.
///
///     { "is": "Grid", "columns": 3, "cell": [312, 404], "gap": 24 }
class Grid final : public Layout {
public:
    int columns = 2;
    vec2 cell{Rect::unset}; ///< unset: as wide as there is room, as high as the highest one wants
    FIELDS_OF(Layout, columns, cell)

protected:
    vec2 Arrange(std::vector<Child>& children, vec2 size) const override;
};
