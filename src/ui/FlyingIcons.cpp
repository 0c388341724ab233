/*
 * Animates reward icons that fly from a point to a counter. `Fly` starts a coroutine that adds one
 * flight every 0.15 seconds; `OnFrame` moves the flights and replaces those that have arrived with
 * a flash, and `Draw` paints both lists. The coroutine knows its icons by their launch number: it
 * waits until none of them are left in `flights`, then calls `onArrived`. `Clear` uses the same
 * numbers to stop launches under way.
 */
#include "ui/FlyingIcons.h"

#include "core/SoundNames.h"
#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "engine/ui/Glyphs.h"
#include "engine/ui/Style.h"
#include "music/Sounds.h"
#include "ui/UIRoot.h"

#include <algorithm>

REGISTER(FlightTarget)

namespace {

constexpr float secondsBetweenLaunches = 0.15f, iconSize = 72, flashSeconds = 0.3f, flashSize = 120;

Global<Ref<FlyingIcons>> instance;

/// Returns the topmost visible counter for this kind of reward.
Ref<SceneObject> CounterOf(Reward::Kind kind) {
    Ref<SceneObject> counter;
    // Later matches replace earlier ones, so the last one in the order of `AllBelow` wins.
    for (auto& target : UIRoot::Instance().object().AllBelow<FlightTarget>())
        if (target->kind == kind) counter = &target->object();
    return counter;
}

float DirectionOf(vec2 direction) { return glm::degrees(std::atan2(direction.y, direction.x)); }

} // namespace

// An icon that starts 900 units away speeds up within the last 600.
IconFlight::IconFlight(vec2 from, vec2 to, float startDirection)
    : place(from),
      destination(to),
      direction(startDirection),
      speedUpDistance(distance(from, to) * 2 / 3),
      lastDistance(distance(from, to)) {}

bool IconFlight::Move(float seconds) {
    // Taken before the turn, so this frame still moves along the old direction.
    const float angle = glm::radians(direction);
    const float missing = Geometry::SignedAngle(DirectionOf(destination - place) - direction);
    direction += glm::clamp(missing, -degreesPerSecond * seconds, degreesPerSecond * seconds);
    place += vec2(std::cos(angle), std::sin(angle)) * speed * seconds;

    const float left = distance(place, destination);
    if (lastDistance < speedUpDistance) speed = std::min(speed + acceleration * seconds, maxSpeed);
    // An icon that moves away brakes, which tightens its curve: at 540 degrees per second, the
    // radius is about 141 units at speed 1330, but 70 at 660.
    if (left > lastDistance) speed = std::max(speed - acceleration * seconds, minSpeed);
    lastDistance = left;
    age += seconds;
    // Arrived means closer than one more step, because the icon could jump over an exact point: at
    // full speed and 60 frames per second, that is 55 units.
    return left < speed * seconds || age > maxSeconds;
}

FlyingIcons& FlyingIcons::Instance() {
    if (!*instance) {
        auto object = SceneObject::New("flying icons", UIRoot::Instance().SafeLayer(UILayer::Guide));
        *instance = &object->Add<FlyingIcons>();
        (*instance)->rect().room = Rect::Screen;
    }
    return **instance;
}

void FlyingIcons::Fly(Reward::Kind kind, int count, vec3 from, Function<void()> onArrived) {
    Sounds::Play(SoundNames::diamond);
    object().ToLast();
    Run(Launch(kind, count, vec2(from), std::move(onArrived)));
}

Routine FlyingIcons::Launch(Reward::Kind kind, int count, vec2 from, Function<void()> onArrived) {
    const auto [icon, colour] = SignOf(kind);
    const Ref<SceneObject> target = CounterOf(kind);
    const int launch = ++launches;
    // If `Clear` runs during launch 3, `clearedLaunches` becomes 3 and this loop ends, while
    // launch 4 can start as usual.
    for (; count > 0 && launch > clearedLaunches; --count) {
        // Without a counter, the loop still waits for each icon, so `onArrived` comes after about
        // 0.6 seconds for four icons.
        if (target) {
            const vec2 to(target->worldPosition());
            flights.push_back({.mover{from, to, Random::Between(30.0f, 160.0f)},
                               .launch = launch,
                               .kind = kind,
                               .target = target,
                               .icon = icon,
                               .colour = Style::Colour(colour)});
            // Until eight frames have passed, the trail still has places that no frame has set.
            // They must lie at the start.
            flights.back().trail.fill(from);
        }
        co_await Seconds(secondsBetweenLaunches);
    }
    // Also true after `Clear`, which empties `flights`, so the caller still gets its call.
    co_await Until([this, launch] { return std::ranges::count(flights, launch, &Flight::launch) == 0; });
    if (onArrived) onArrived();
}

bool FlyingIcons::IsFlying(Reward::Kind kind) {
    return *instance && std::ranges::count((*instance)->flights, kind, &Flight::kind) > 0;
}

void FlyingIcons::Clear() {
    clearedLaunches = launches;
    flights.clear();
}

void FlyingIcons::OnFrame() {
    std::erase_if(flashes, [](Flash& one) { return (one.age += Time::delta) > flashSeconds; });
    std::erase_if(flights, [this](Flight& one) {
        // The trail holds the newest place first. It is stored before the move, so the front is
        // one step behind the icon.
        std::shift_right(one.trail.begin(), one.trail.end(), 1);
        one.trail.front() = one.mover.place;
        if (!one.mover.Move(Time::delta)) return false;
        // The counter may have been destroyed during the flight. The icon then goes without a
        // flash.
        if (one.target) flashes.push_back({one.mover.destination, one.colour});
        return true;
    });
}

void FlyingIcons::Draw(Painter& painter) const {
    for (const Flight& one : flights) {
        for (size_t i = one.trail.size(); i-- > 0;) {
            // The dots shrink and fade with age: with eight places, `fraction` falls from 8/9 for
            // the newest to 1/9 for the oldest, and `half` from about 21 to 3 units.
            const float fraction = 1 - float(i + 1) / float(one.trail.size() + 1), half = iconSize * fraction / 3;
            painter.Box(one.trail[i] - half, one.trail[i] + half,
                        {.radius = half,
                         .top = one.colour.WithAlpha(fraction / 2),
                         .bottom = one.colour.WithAlpha(fraction / 2),
                         .blur = half,
                         .adds = true});
        }
        Glyphs::DrawIcon(painter, one.icon, one.mover.place, iconSize, one.colour);
    }
    for (const Flash& one : flashes) {
        const float fraction = one.age / flashSeconds, half = flashSize * fraction / 2;
        painter.Box(one.place - half, one.place + half,
                    {.radius = half,
                     .top = one.colour.WithAlpha(1 - fraction),
                     .bottom = one.colour.WithAlpha(1 - fraction),
                     .blur = half,
                     .adds = true});
    }
}
