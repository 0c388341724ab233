/*
 * Works out where controls go from edges, sizes, anchors and content. `PlaceIn` places a control
 * in a room of a given size, `FindPlace` chooses the room, and `inParent` measures the result from
 * the parent's pivot; sizes and the other areas build on that. Each answer asks the parents for
 * theirs, up to the canvas. Outside a freeze this is repeated on every call, while inside one each
 * rectangle keeps its result under the number of the freeze.
 */
#include "engine/ui/Rect.h"

#include "engine/object/Register.h"
#include "engine/ui/Canvas.h"

REGISTER(Rect)

namespace {

// Numbers are not reused, so a place kept from an earlier freeze can't pass for a current one.
uint64_t currentFreeze = 0, lastFreeze = 0;
int nestedFreezes = 0;

// Unset values are NaN, which doesn't even equal itself, so `==` can't find them.
bool IsSet(float value) { return !std::isnan(value); }
float ValueOr(float value, float otherwise) { return IsSet(value) ? value : otherwise; }

struct Span {
    float low, high;
};

/// Returns where a control starts and ends along one axis. `low` and `high` are its distances to the ends of the room,
/// `length` is the length that is set, and `wanted` the one that the content needs.
Span PlaceSpan(Span room, float low, float high, float length, float wanted) {
    const float free = room.high - room.low - ValueOr(low, 0) - ValueOr(high, 0);
    // A set length comes first, then the space between two set edges, then the content, then all
    // free space. In a room of 400 with 32 at both ends, that space is 336.
    if (!IsSet(length)) length = IsSet(low) && IsSet(high) ? free : ValueOr(wanted, free);
    length = std::max(length, 0.0f);
    // If both edges and the length are set, `low` wins and `high` has no effect.
    float from = IsSet(low)    ? room.low + low
                 : IsSet(high) ? room.high - high - length
                               : (room.low + room.high - length) / 2;
    return {from, from + length};
}

} // namespace

Rect::Frozen::Frozen() {
    // Only the outermost freeze gets a number; nested ones share it and its kept places.
    if (nestedFreezes++ == 0) currentFreeze = ++lastFreeze;
}
Rect::Frozen::~Frozen() {
    if (--nestedFreezes == 0) currentFreeze = 0;
}

uint64_t Rect::Frozen::Number() { return currentFreeze; }

Rect* Rect::parent() const {
    // Skips objects without a rectangle.
    for (auto one = object().parent(); one; one = one->parent())
        if (Rect* rect = Of(*one)) return rect;
    return nullptr;
}

vec2 Rect::contentSize(float knownWidth) const {
    vec2 result(unset);
    for (Component* part : object().components())
        if (const Control* control = part->AsControl()) {
            vec2 one = control->ContentSize(knownWidth);
            // For each axis, the first component that gives a size wins, so width and height can
            // come from different ones.
            for (int i = 0; i < 2; ++i)
                if (!IsSet(result[i])) result[i] = one[i];
        }
    return result;
}

Area Rect::PlaceIn(vec2 roomSize) const {
    const vec2 low = anchorLow * roomSize, high = anchorHigh * roomSize;
    const bool hasWidth = IsSet(width) || (IsSet(left) && IsSet(right));
    float wantedWidth = hasWidth ? unset : contentSize().x;
    // Content wider than the free space is cut to it: 500 in a room of 400 becomes 400. An unset
    // width fails the comparison and stays unset.
    if (float free = high.x - low.x - ValueOr(left, 0) - ValueOr(right, 0); free > 0 && wantedWidth > free)
        wantedWidth = free;
    const Span x = PlaceSpan({low.x, high.x}, left, right, width, wantedWidth);
    const bool hasHeight = IsSet(height) || (IsSet(top) && IsSet(bottom));
    // Needs the final width, because the height of some content depends on it.
    const float wantedHeight = hasHeight ? unset : contentSize(x.high - x.low).y;
    // negated, because `top` is measured downwards but y points up
    const Span y = PlaceSpan({-high.y, -low.y}, top, bottom, height, wantedHeight);
    // Turns y up again. In a room 100 high, `top` 10 and `height` 20 give the span -90 to -70, and
    // so y from 70 to 90.
    return {{x.low, -y.high}, {x.high, -y.low}};
}

Area Rect::FindPlace() const {
    if (object().Get<Canvas>()) return {vec2(0), Canvas::Size()};
    const Rect* outer = parent();
    if (!outer) return PlaceIn(Canvas::Safe().size());
    if (room != Above) {
        const Area whole = room == Safe ? Canvas::Safe() : Area{-Canvas::Size() / 2.0f, Canvas::Size() / 2.0f};
        vec2 zero = outer->area().low; // the lower left corner of `outer`, measured from the middle of the screen
        // Adds up places and positions only; turned or scaled parents are not taken into account.
        for (const Rect* one = outer; one; one = one->parent())
            zero += vec2(one->PlaceInParent() + one->object().position);
        Area area = PlaceIn(whole.size());
        // `PlaceIn` measures from the corner of the whole room. Adding `whole.low` measures from
        // the middle of the screen, and subtracting `zero` from the corner of `outer`, as for the
        // other rooms.
        return {area.low + whole.low - zero, area.high + whole.low - zero};
    }
    const vec2 size = outer->size();
    // A component of the parent, such as a list, may place the control itself. The first one that
    // answers decides.
    for (Component* part : outer->object().components())
        if (const Control* control = part->AsControl())
            if (auto place = control->PlaceFor(*this, size)) return *place;
    return PlaceIn(size);
}

Area Rect::inParent() const {
    if (!currentFreeze || cachedFor != currentFreeze) {
        cached = FindPlace();
        const Rect* outer = parent();
        // Moves the origin from the parent's lower left corner to its pivot. Without a parent, the
        // control's own pivot becomes the origin.
        const vec2 zero = outer ? outer->area().low : -cached.low - pivot * cached.size();
        cached = {cached.low + zero, cached.high + zero};
        cachedFor = currentFreeze;
    }
    return cached;
}

vec2 Rect::size() const { return inParent().size(); }

Area Rect::area() const {
    const vec2 whole = size();
    return {-pivot * whole, (1.0f - pivot) * whole};
}

vec3 Rect::PlaceInParent() const {
    const Area place = inParent();
    return vec3(place.low + pivot * place.size(), 0);
}

mat4 Rect::ToCanvas() const {
    mat4 matrix(1);
    // Stops below the canvas, whose own matrix is left out. Parents multiply from the left, so the
    // innermost change applies first.
    for (Ref<SceneObject> one = &object(); one && !one->Get<Canvas>(); one = one->parent())
        matrix = one->ToParent() * matrix;
    return matrix;
}

Area Rect::inCanvas() const {
    const mat4 matrix = ToCanvas();
    const Area own = area();
    Area around{vec2(std::numeric_limits<float>::max()), vec2(std::numeric_limits<float>::lowest())};
    // Takes all four corners, because after a turn any of them can be the outermost.
    for (vec2 corner : {own.low, own.high, vec2(own.low.x, own.high.y), vec2(own.high.x, own.low.y)}) {
        const vec2 point(matrix * vec4(corner, 0, 1));
        around = {min(around.low, point), max(around.high, point)};
    }
    return around;
}
