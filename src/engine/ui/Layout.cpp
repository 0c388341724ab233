#include "engine/ui/Layout.h"

REGISTER(Row)
REGISTER(Column)
REGISTER(Grid)

static bool Given(float value) { return !std::isnan(value); }

std::vector<Layout::Child> Layout::Children() const {
    std::vector<Child> all;
    for (const SceneObject* child : object().children())
        if (const Rect* rect = Rect::Of(*child); rect && child->active() && !rect->floats) all.push_back({rect});
    return all;
}

vec2 Layout::Wanted(float width) const {
    auto children = Children();
    return Arrange(children, {width, Rect::unset});
}

std::optional<Area> Layout::Place(const Rect& child, vec2 ownSize) const {
    if (child.floats) return {};
    const uint64_t now = Rect::Still::Number();
    if (!now || now != knownSince) {
        known = Children();
        Arrange(known, ownSize);
        knownSince = now;
    }
    for (const Child& one : known)
        if (one.rect == &child) return one.place;
    return {}; // hidden ones lie where they say
}

vec2 Line::Arrange(std::vector<Child>& children, vec2 size) const {
    const int across = 1 - axis;
    const vec2 before(padding.x, padding.y), behind(padding.z, padding.w);
    const vec2 room = size - before - behind;
    std::vector<float> lengths;
    float used = gap * std::max(float(children.size()) - 1, 0.0f), widest = Rect::unset;
    int fillers = 0;
    for (const Child& child : children) {
        const Rect& rect = *child.rect;
        float wide = rect.width;
        if (!Given(wide) && axis == 1 && Given(room.x)) wide = rect.LieIn({room.x, 0}).size().x;
        const bool asks = !Given(rect.width) || !Given(rect.height);
        const vec2 wanted = asks ? rect.wanted(axis == 1 ? wide : rect.width) : vec2(0);
        const vec2 own(Given(rect.width) ? rect.width : wanted.x, Given(rect.height) ? rect.height : wanted.y);
        const bool fills = axis == 0 ? Given(rect.left) && Given(rect.right) : Given(rect.top) && Given(rect.bottom);
        lengths.push_back(fills ? Rect::unset : own[axis]);
        if (Given(own[across])) widest = Given(widest) ? std::max(widest, own[across]) : own[across];
        Given(lengths.back()) ? void(used += own[axis]) : void(++fillers);
    }
    vec2 needed;
    needed[axis] = used + before[axis] + behind[axis];
    needed[across] = widest + before[across] + behind[across];
    vec2 whole = size;
    for (int i = 0; i < 2; ++i)
        if (!Given(whole[i])) whole[i] = Given(needed[i]) ? needed[i] : 0;

    const float left = whole[axis] - needed[axis], share = fillers ? std::max(left, 0.0f) / float(fillers) : 0;
    if (left < 0 && !lengths.empty()) { // too long: the longest gives way
        float& longest =
            *std::ranges::max_element(lengths, {}, [](float length) { return Given(length) ? length : -1; });
        longest = std::max(longest + left, 0.0f);
    }
    if (left > 0 && !fillers && along == Grow)
        for (float& length : lengths) length += left / float(lengths.size());
    float at = before[axis], between = gap;
    if (!fillers && along == Middle) at += left / 2;
    if (!fillers && along == End) at += left;
    if (!fillers && along == Apart && children.size() > 1) between += left / float(children.size() - 1);
    for (size_t i = 0; i < children.size(); ++i) {
        const float length = Given(lengths[i]) ? lengths[i] : share;
        vec2 cell = whole - before - behind;
        cell[axis] = length;
        Area lies = children[i].rect->LieIn(cell);
        const Rect& rect = *children[i].rect;
        const bool says = axis == 0 ? Given(rect.top) || Given(rect.bottom) : Given(rect.left) || Given(rect.right);
        if (side != Own && !says) {
            const bool low = (side == First) == (axis == 1); // the first edge is the left one, or the upper one
            const float shift = low ? -lies.low[across] : cell[across] - lies.high[across];
            lies.low[across] += shift;
            lies.high[across] += shift;
        }
        lies.low[axis] = 0;
        lies.high[axis] = length;
        const vec2 corner = axis == 0 ? vec2(at, behind.y) : vec2(before.x, whole.y - at - length);
        children[i].place = {lies.low + corner, lies.high + corner};
        at += length + between;
    }
    if (fillers) needed[axis] = Rect::unset;
    return needed;
}

vec2 Grid::Arrange(std::vector<Child>& children, vec2 size) const {
    const int across = std::max(columns, 1), rows = (int(children.size()) + across - 1) / across;
    vec2 each = cell;
    if (!Given(each.x) && Given(size.x))
        each.x = (size.x - padding.x - padding.z - gap * float(across - 1)) / float(across);
    auto widest = [&](int axis) {
        float most = 0;
        for (const Child& child : children) {
            const float given = axis == 0 ? child.rect->width : child.rect->height;
            const float own = Given(given) ? given : child.rect->wanted(each.x)[axis];
            if (Given(own)) most = std::max(most, own);
        }
        return most;
    };
    for (int axis = 0; axis < 2; ++axis)
        if (!Given(each[axis])) each[axis] = widest(axis);
    const vec2 needed = vec2(padding.x + padding.z, padding.y + padding.w) + each * vec2(across, rows) +
                        gap * max(vec2(across - 1, rows - 1), vec2(0));
    const float high = Given(size.y) ? size.y : needed.y;
    for (size_t i = 0; i < children.size(); ++i) {
        const vec2 step = (each + gap) * vec2(int(i) % across, int(i) / across);
        const vec2 corner(padding.x + step.x, high - padding.y - step.y - each.y);
        const Area lies = children[i].rect->LieIn(each);
        children[i].place = {lies.low + corner, lies.high + corner};
    }
    return needed;
}
