#pragma once
#include "engine/ui/Control.h"

/// Arranges its visible children in order, except those with `floats`. If its template sets no size, it is as large as
/// its children need.
///
///     { "is": "Row", "gap": 24, "top": 40, "children": [ … ] }
class Layout : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    float gap = 0;
    vec4 padding{0}; ///< left, top, right, bottom; a single number sets all four
    FIELDS(gap, padding)

    struct Child {
        const Rect* rect;
        float length = 0; ///< width in a row, height in a column
        Area place{};
    };
    std::optional<Area> PlaceFor(const Rect& child, vec2 ownSize) const override;

protected:
    /// Places the children in a room of this size. Where `size` is unset, the room is as large as they need. Returns
    /// the size that they need.
    virtual vec2 Arrange(std::vector<Child>& children, vec2 size) const = 0;
    vec2 ContentSize(float width) const override;

private:
    void FindChildren(std::vector<Child>& all) const;

    // kept to reuse their memory: layouts are worked out in every frame
    mutable std::vector<Child> placed, measured;
    mutable uint64_t placedFor = 0; ///< the freeze in which `placed` was worked out; see `Rect::Frozen`
};

/// Arranges its children in one line: a row or a column.
///
/// Along the line, each child has the length that it sets, or that its content needs. Children that set no length and
/// have no content share the remaining room, and so do children that set both edges. Across the line, each child
/// decides where it goes, or `side` does if the child sets no edge.
class Line : public Layout {
public:
    enum Spread : int { Start, Middle, End, Apart, Grow }; ///< where spare room goes; `Grow` makes all children longer
    Spread along = Start;
    enum Side : int { Own, First, Last }; ///< the edge for children that don't set one themselves
    Side side = Own;
    FIELDS_OF(Layout, along, side)

protected:
    explicit Line(int lineAxis) : axis(lineAxis) {}
    vec2 Arrange(std::vector<Child>& children, vec2 size) const override;

private:
    const int axis; ///< 0: left to right, 1: top to bottom
};

/// Arranges its children from left to right. Texts in a row, such as a label and its number, go from right to left if
/// the first one is Arabic, unless `along` is `Apart`.
class Row final : public Line {
public:
    Row() : Line(0) {}

protected:
    vec2 Arrange(std::vector<Child>& children, vec2 size) const override;
};
class Column final : public Line {
public:
    Column() : Line(1) {}
};

/// Arranges its children in several columns, row by row.
///
///     { "is": "Grid", "columns": 3, "cell": [312, 404], "gap": 24 }
class Grid final : public Layout {
public:
    int columns = 2;
    vec2 cell{Rect::unset}; ///< unset: cells share the full width, and are as high as the tallest child
    FIELDS_OF(Layout, columns, cell)

protected:
    vec2 Arrange(std::vector<Child>& children, vec2 size) const override;
};
