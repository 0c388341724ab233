/*
 * Places the children of rows, columns and grids, and works out how much room they need.
 * `ContentSize` and `PlaceFor` both collect the visible children and run the same `Arrange`, the
 * first with an unset height to measure, the second with the real size to place. An unset size is
 * NaN, so it spreads through sums and has to be tested with `IsSet`. The y axis points up, so
 * columns and grids count down from the top edge.
 */
#include "engine/ui/Layout.h"

#include "engine/object/Register.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

#include <algorithm>

REGISTER(Row)
REGISTER(Column)
REGISTER(Grid)

static bool IsSet(float value) { return !std::isnan(value); }

void Layout::FindChildren(std::vector<Child>& all) const {
    all.clear();
    for (const SceneObject* child : object().children())
        if (const Rect* rect = Rect::Of(*child); rect && child->isActive() && !rect->floats) all.push_back({rect});
}

vec2 Layout::ContentSize(float width) const {
    // Uses a list of its own, so that measuring leaves the cached `placed` intact.
    FindChildren(measured);
    return Arrange(measured, {width, Rect::unset});
}

std::optional<Area> Layout::PlaceFor(const Rect& child, vec2 ownSize) const {
    if (child.floats) return {};
    // Within one freeze, the first child asked about places all its siblings, and later calls only
    // look up the result. The number 0 never counts as a match, so the children are then arranged
    // anew.
    const uint64_t now = Rect::Frozen::Number();
    if (!now || now != placedFor) {
        FindChildren(placed);
        Arrange(placed, ownSize);
        placedFor = now;
    }
    for (const Child& one : placed)
        if (one.rect == &child) return one.place;
    return {}; // hidden children aren't arranged
}

namespace {

/// Returns the size that a child sets itself, or the size that fits its content.
vec2 SizeOf(const Rect& rect, int axis, float roomWidth) {
    if (IsSet(rect.width) && IsSet(rect.height)) return {rect.width, rect.height};
    float width = rect.width;
    // In a column, the width is settled first, because the height of the content can depend on it.
    if (!IsSet(width) && axis == 1 && IsSet(roomWidth)) width = rect.PlaceIn({roomWidth, 0}).size().x;
    const vec2 wanted = rect.contentSize(width);
    return {IsSet(rect.width) ? rect.width : wanted.x, IsSet(rect.height) ? rect.height : wanted.y};
}

bool HasBothEdges(const Rect& rect, int axis) {
    return axis == 0 ? IsSet(rect.left) && IsSet(rect.right) : IsSet(rect.top) && IsSet(rect.bottom);
}
bool HasAnEdge(const Rect& rect, int axis) {
    return axis == 0 ? IsSet(rect.left) || IsSet(rect.right) : IsSet(rect.top) || IsSet(rect.bottom);
}

/// Returns where a child goes in its cell. Along the line, it fills the cell. Across the line, its own edges decide; if
/// it sets none, the line's `side` does.
Area PlaceInCell(const Rect& rect, vec2 cell, int axis, Line::Side side) {
    const int across = 1 - axis;
    Area place = rect.PlaceIn(cell);
    place.low[axis] = 0;
    place.high[axis] = cell[axis];
    if (side == Line::Own || HasAnEdge(rect, across)) return place;
    // In a row, `First` means the top, which is the high end: a child 40 high in a cell of 100
    // goes from 60 to 100. In a column, it means the left, the low end.
    const bool isAtLowEnd = (side == Line::First) == (axis == 1); // the first side is the left or the upper one
    const float shift = isAtLowEnd ? -place.low[across] : cell[across] - place.high[across];
    place.low[across] += shift;
    place.high[across] += shift;
    return place;
}

/// Divides the remaining room among the children without a length. If there is too little room, the longest child
/// shrinks.
void DivideRoom(std::vector<Layout::Child>& children, float left) {
    // With 300 left, two fillers get 150 each. With -50, fillers get 0 and only the longest child
    // gives way, for example from 200 to 150. Lengths stop at 0, so the line can still overflow.
    const auto fillers = std::ranges::count_if(children, [](const auto& child) { return !IsSet(child.length); });
    for (auto& child : children)
        if (!IsSet(child.length)) child.length = std::max(left, 0.0f) / float(fillers);
    if (left >= 0 || children.empty()) return;
    auto& longest = *std::ranges::max_element(children, {}, &Layout::Child::length);
    longest.length = std::max(longest.length + left, 0.0f);
}

/// True if a row consists of several texts, maybe with icons, and the first one is written from right to left.
bool GoesRightToLeft(const SceneObject& row) {
    int texts = 0;
    for (const SceneObject* child : row.children()) {
        if (!child->isActive()) continue;
        const auto text = child->Get<Text>();
        // A child with a control but neither a text nor an image keeps the whole row in its normal
        // order.
        if (!text && child->Get<Control>() && !child->Get<Image>()) return false;
        if (text && texts++ == 0 && !text->isRightToLeft()) return false;
    }
    return texts > 1;
}

} // namespace

vec2 Line::Arrange(std::vector<Child>& children, vec2 size) const {
    const int across = 1 - axis;
    const vec2 before(padding.x, padding.y), after(padding.z, padding.w);
    // `widest` stays unset if no child has a size across the line, and then so does the needed
    // size in that direction.
    float used = gap * std::max(float(children.size()) - 1, 0.0f), widest = Rect::unset;
    bool isFilled = false;
    for (Child& child : children) {
        vec2 own = SizeOf(*child.rect, axis, size.x - before.x - after.x);
        if (HasBothEdges(*child.rect, axis)) own[axis] = Rect::unset;
        child.length = own[axis];
        IsSet(own[axis]) ? void(used += own[axis]) : void(isFilled = true);
        if (IsSet(own[across])) widest = IsSet(widest) ? std::max(widest, own[across]) : own[across];
    }
    vec2 needed = before + after;
    needed[axis] += used;
    needed[across] += widest;
    vec2 whole = size;
    for (int i = 0; i < 2; ++i)
        if (!IsSet(whole[i])) whole[i] = IsSet(needed[i]) ? needed[i] : 0;

    // `left` is negative if there is too little room. Room is spare only without fillers, since
    // those use it up.
    const float left = whole[axis] - needed[axis], spare = isFilled ? 0 : std::max(left, 0.0f);
    DivideRoom(children, left);
    float at = before[axis], between = gap;
    if (along == Middle) at += spare / 2;
    if (along == End) at += spare;
    // In a width of 400 with a gap of 10, three children of 100 leave 80 spare: the distance
    // becomes 10 + 40, and they start at 0, 150 and 300.
    if (along == Apart && children.size() > 1) between += spare / float(children.size() - 1);
    for (Child& child : children) {
        const float length = child.length + (along == Grow ? spare / float(children.size()) : 0);
        vec2 cell = whole - before - after;
        cell[axis] = length;
        const vec2 corner = axis == 0 ? vec2(at, after.y) : vec2(before.x, whole.y - at - length);
        const Area place = PlaceInCell(*child.rect, cell, axis, side);
        child.place = {place.low + corner, place.high + corner};
        at += length + between;
    }
    // Children that fill the room need no particular length, so none is reported.
    if (isFilled) needed[axis] = Rect::unset;
    return needed;
}

vec2 Row::Arrange(std::vector<Child>& children, vec2 size) const {
    // Reversing the list is enough, because `PlaceFor` finds a child by its `Rect` and not by its
    // order.
    if (along != Apart && GoesRightToLeft(object())) std::ranges::reverse(children);
    return Line::Arrange(children, size);
}

vec2 Grid::Arrange(std::vector<Child>& children, vec2 size) const {
    const int across = std::max(columns, 1), rows = (int(children.size()) + across - 1) / across;
    vec2 cellSize = cell;
    if (!IsSet(cellSize.x) && IsSet(size.x))
        cellSize.x = (size.x - padding.x - padding.z - gap * float(across - 1)) / float(across);
    auto widest = [&](int axis) {
        float largest = 0;
        for (const Child& child : children) {
            const float given = axis == 0 ? child.rect->width : child.rect->height;
            const float own = IsSet(given) ? given : child.rect->contentSize(cellSize.x)[axis];
            if (IsSet(own)) largest = std::max(largest, own);
        }
        return largest;
    };
    // The width comes first, because `widest` measures heights at that width.
    for (int axis = 0; axis < 2; ++axis)
        if (!IsSet(cellSize[axis])) cellSize[axis] = widest(axis);
    const vec2 needed = vec2(padding.x + padding.z, padding.y + padding.w) + cellSize * vec2(across, rows) +
                        gap * max(vec2(across - 1, rows - 1), vec2(0));
    const float high = IsSet(size.y) ? size.y : needed.y;
    for (size_t i = 0; i < children.size(); ++i) {
        // With three columns, child 4 goes to column 1 and row 1, all counted from 0.
        const vec2 step = (cellSize + gap) * vec2(int(i) % across, int(i) / across);
        const vec2 corner(padding.x + step.x, high - padding.y - step.y - cellSize.y);
        const Area place = children[i].rect->PlaceIn(cellSize);
        children[i].place = {place.low + corner, place.high + corner};
    }
    return needed;
}
