#include "ui/KeyboardRing.h"

#include "engine/animate/Tween.h"
#include "engine/base/Geometry.h"
#include "engine/object/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Progress.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"

#include <algorithm>

REGISTER(KeyboardRing)

namespace {

constexpr float ringGap = 10; ///< units between the ring and the button

/// Returns how far away `to` is in this direction, or nullopt if it is in another direction. Left and right stay in the
/// row. For up and down, places to the side count as further away, so that the ring stays in its column.
std::optional<float> Distance(const Area& from, const Area& to, vec2 direction) {
    const int ahead = direction.x == 0, across = 1 - ahead;
    const vec2 apart = to.middle() - from.middle(), gap = max(to.low - from.high, from.low - to.high);
    const float far = apart[ahead] * direction[ahead], off = std::abs(apart[across]);
    const bool isBeyond = gap[ahead] > -ringGap, isWithin = gap.x < 0 && gap.y < 0 && far > off;
    if (far <= 1 || !(isBeyond || isWithin) || (direction.x != 0 && gap.y >= 0)) return {};
    return far + 0.1f * off + (gap[across] < 0 ? 0 : 50 + 4 * gap[across]);
}

float RadiusOf(const SceneObject& object) {
    if (auto button = object.Get<Button>(); button && button->radius > 0) return button->radius;
    if (auto panel = object.Get<Panel>(); panel && panel->radius > 0) return panel->radius;
    return Style::Length("inner");
}

/// True for buttons that draw nothing themselves. Their area is often larger than what the player sees.
bool IsInvisible(const SceneObject& object) {
    const auto button = object.Get<Button>();
    return button && !button->fill.isVisible() && button->text.empty() && button->icon.empty() && !object.Get<Panel>();
}

/// Returns how opaque an object appears on the screen, 0 to 1.
float AlphaOf(const SceneObject& object) {
    float alpha = 1;
    for (const SceneObject* one = &object; one; one = one->parent().get()) alpha *= Walk::LookOf(*one).alpha;
    return alpha;
}

/// Returns the list around an object if it is a sideways one, or nullptr.
Ref<ScrollRect> SidewaysListAround(const SceneObject& object) {
    const auto list = object.Above<ScrollRect>();
    return list && list->sideways ? list : nullptr;
}

/// Returns the title of the row that an object is on, which is the row's first text.
std::string TitleOf(const SceneObject& object) {
    const auto row = object.Above<UIItemBase>();
    const auto title = row ? row->object().Below<Text>() : nullptr;
    return title ? title->text : "";
}

/// Scrolls the object to the middle, so that its neighbours are in view as well. Near the beginning of a list, scrolls
/// to the beginning, so that nothing there stays half hidden.
void ScrollTo(const SceneObject& object) {
    for (auto list = object.Above<ScrollRect>(); list; list = list->object().parent()->Above<ScrollRect>()) {
        const float offset = list->OffsetToShow(*Rect::Of(object));
        const bool isNearBeginning = offset < 0.1f * list->viewLength() && offset < list->maxOffset();
        KeyboardRing::Scroll(*list, isNearBeginning ? 0 : offset);
    }
}

} // namespace

const Walk::Clickable* KeyboardRing::PlaceOf(const Ref<SceneObject>& object) const {
    const auto place = std::ranges::find(places, object, &Walk::Clickable::object);
    return object && place != places.end() ? &*place : nullptr;
}

Ref<SceneObject> KeyboardRing::WindowOf(const SceneObject& object) {
    const auto window = object.Above<Window>();
    return window ? &window->object() : nullptr;
}

const Walk::Clickable* KeyboardRing::PlaceAt(const Spot& spot) const {
    if (const auto* place = PlaceOf(spot.object)) return place;
    if (!spot.isInList || (spot.object && spot.object->isShown())) return nullptr;
    const Walk::Clickable* nearest = nullptr;
    const auto distanceTo = [&](const Walk::Clickable& one) { // the same row comes first, then those in the same list
        return std::tuple(!spot.title.empty() && TitleOf(*one.object) != spot.title,
                          one.object->Above<ScrollRect>() != spot.list,
                          distance(one.seen.middle(), spot.seen.middle()));
    };
    for (auto& one : places) {
        const bool isRow = one.object->Above<ScrollRect>() && !CardAround(*one.object);
        if (!isRow || WindowOf(*one.object) != spot.window) continue;
        if (!nearest || distanceTo(one) < distanceTo(*nearest)) nearest = &one;
    }
    return nearest;
}

const Walk::Clickable* KeyboardRing::CardAround(const SceneObject& button) const {
    for (auto above = button.parent(); above; above = above->parent())
        if (auto* card = PlaceOf(above)) return card;
    return nullptr;
}

bool KeyboardRing::IsOnOtherCard(const Walk::Clickable& place) const {
    const auto* card = CardAround(*place.object);
    return card && card != current() && card != CardAround(*current()->object) && SidewaysListAround(*card->object);
}

const Walk::Clickable* KeyboardRing::Nearest(vec2 direction) const {
    const Walk::Clickable *from = current(), *nearest = nullptr;
    float smallest = std::numeric_limits<float>::infinity();
    const auto ownList = SidewaysListAround(*from->object);
    // Down goes from card to card, and skips their buttons; from there, up reaches them. The bars above and below the
    // window lead to a card, too.
    const bool prefersCards =
        direction.x == 0 && !CardAround(*from->object) && (direction.y < 0 || !WindowOf(*from->object));
    const auto isAlone = [this](const Walk::Clickable& one) {
        const auto group = one.object->Above<ToggleGroup>();
        return std::ranges::none_of(places, [&](const Walk::Clickable& other) {
            return &other != &one && other.seen.low.y < one.seen.high.y && other.seen.high.y > one.seen.low.y &&
                   !(group && other.object->Above<ToggleGroup>() == group);
        });
    };
    for (auto& one : places) {
        if (direction.x != 0 && one.object->Get<Slider>()) continue; // left and right couldn't leave it again
        Area area = one.seen;
        const auto widen = [&area](const Area& more) {
            area.low.x = std::min(area.low.x, more.low.x);
            area.high.x = std::max(area.high.x, more.high.x);
        };
        // up and down measure the distance to a whole sideways list, and then choose the nearest card in it
        const auto row = direction.y != 0 ? SidewaysListAround(*one.object) : nullptr;
        if (row && row != ownList) widen(row->rect().inCanvas());
        // Up and down reach a button or a group of options from any column if it is alone in its row. In lists, only
        // the up key does: the down key skips buttons in headings and goes to the songs.
        const bool reachesAnyColumn = direction.y > 0 || (direction.y < 0 && !one.object->Above<ScrollRect>());
        if (reachesAnyColumn && isAlone(one)) widen(from->seen);
        auto far = Distance(from->seen, area, direction);
        if (far && direction.y != 0) *far += 0.01f * std::abs(one.seen.middle().x - from->seen.middle().x);
        if (far && prefersCards && CardAround(*one.object)) *far += Canvas::Size().y;
        // buttons on other cards only count in lists that aren't sideways, where they form a column
        if (!far || *far >= smallest || IsOnOtherCard(one)) continue;
        smallest = *far;
        nearest = &one;
    }
    return nearest;
}

const Walk::Clickable* KeyboardRing::Next(int step) const {
    const int from = int(current() - places.data()), count = int(places.size());
    auto list = current()->object->Above<ScrollRect>();
    if (list && !list->object().Get<InfiniteScroll>()) list = nullptr; // only a long list counts as one place
    for (int i = 1; i < count; ++i) {
        auto& one = places[size_t(Geometry::Wrap(from + i * step, count))];
        if ((!list || one.object->Above<ScrollRect>() != list) && !IsOnOtherCard(one)) return &one;
    }
    return current();
}

void KeyboardRing::Choose(const Walk::Clickable* place, bool scrolls) {
    if (!place) return;
    if (IsCoveredBy(*place)) openers.push_back(target);
    object().ToLast(); // otherwise windows that opened later on the same layer would hide the ring
    const auto list = place->object->Above<ScrollRect>();
    target = {place->object, WindowOf(*place->object), place->seen, bool(list), list};
    if (scrolls) ScrollTo(*target.object);
}

void KeyboardRing::Follow() {
    const auto update = [this](Spot& spot) {
        if (const auto* place = PlaceOf(spot.object)) spot.seen = place->seen;
        // lists reuse their rows, even in other windows
        if (spot.object && WindowOf(*spot.object) != spot.window) spot.object = nullptr;
    };
    update(target);
    std::ranges::for_each(openers, update);
    std::erase_if(openers, [](const Spot& one) { return !one.isSet(); });
    if (openers.empty() || current() || !PlaceAt(openers.back())) return;
    target = openers.back();
    openers.pop_back();
}

bool KeyboardRing::IsCoveredBy(const Walk::Clickable& place) const {
    return target.isSet() && !current() && target.window != WindowOf(*place.object);
}

void KeyboardRing::Hide() {
    target = {};
    openers.clear();
}

void KeyboardRing::Leave(const SceneObject& window) {
    lastSpots.erase(window.name);
    std::vector<Spot> spots = openers;
    spots.push_back(target);
    for (Spot& one : spots) {
        if (!one.isInList || one.window != &window) continue;
        if (one.object) {
            one.seen = Rect::Of(*one.object)->inCanvas();
            one.title = TitleOf(*one.object);
        }
        one.object = nullptr; // another window may reuse the row
        lastSpots[window.name] = one;
    }
}

void KeyboardRing::ReturnTo(SceneObject& window) {
    const auto last = lastSpots.find(window.name);
    if (last == lastSpots.end()) return;
    if (target.isSet()) openers.push_back(target);
    target = last->second;
    target.window = &window;
}

void KeyboardRing::ChooseRow(SceneObject& window, std::string_view title) {
    target = {.object = nullptr, .window = &window, .seen = {}, .isInList = true, .title = std::string(title)};
}

void KeyboardRing::Scroll(ScrollRect& list, float offset) {
    Tween::KillAll(list);
    Tween::To(list, list.offset, std::clamp(offset, 0.0f, list.maxOffset()), Motion("pick").time.at(0));
}

void KeyboardRing::Draw(Painter& painter) const {
    const auto* place = current();
    if (!place) return;
    const SceneObject& object = *place->object;
    painter.alpha *= AlphaOf(object); // buttons that are still fading in have no ring yet
    PanelKind ring;
    ring.edge = Style::Colour("white");
    ring.edgeWidth = 5;
    const float out = IsInvisible(object) ? 0 : ringGap;
    ring.radius = RadiusOf(object) + out;
    const Area area = Rect::Of(object)->inCanvas(), screen{-Canvas::Size() / 2.0f, Canvas::Size() / 2.0f};
    const vec2 more(out, object.Get<Slider>() ? -out : out); // a slider's area is taller than the slider itself
    DrawPanel(painter, Area{area.low - more, area.high + more}.ClippedTo(screen), ring);
}
