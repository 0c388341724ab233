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

constexpr float launchEvery = 0.15f, iconSize = 72, flashSeconds = 0.3f, flashSize = 120;

Global<Ref<FlyingIcons>> instance;

/// Returns the topmost visible counter.
Ref<SceneObject> CounterOf(Reward::Kind kind) {
    Ref<SceneObject> counter;
    for (auto& target : UIRoot::Instance().object().AllBelow<FlightTarget>())
        if (target->kind == kind) counter = &target->object();
    return counter;
}

float DirectionOf(vec2 way) { return glm::degrees(std::atan2(way.y, way.x)); }

} // namespace

IconFlight::IconFlight(vec2 from, vec2 to, float startDirection)
    : place(from),
      endPos(to),
      direction(startDirection),
      accelerateDistance(distance(from, to) * 2 / 3),
      lastDistance(distance(from, to)) {}

bool IconFlight::Move(float seconds) {
    const float angle = glm::radians(direction);
    const float missing = Geometry::SignedAngle(DirectionOf(endPos - place) - direction);
    direction += glm::clamp(missing, -rotateVelocity * seconds, rotateVelocity * seconds);
    place += vec2(std::cos(angle), std::sin(angle)) * currentVelocity * seconds;

    const float left = distance(place, endPos);
    if (lastDistance < accelerateDistance)
        currentVelocity = std::min(currentVelocity + acceleration * seconds, maxVelocity);
    if (left > lastDistance) currentVelocity = std::max(currentVelocity - acceleration * seconds, minVelocity);
    lastDistance = left;
    age += seconds;
    return left < currentVelocity * seconds || age > longest;
}

FlyingIcons& FlyingIcons::Instance() {
    if (!*instance) {
        auto object = SceneObject::New("flying icons", UIRoot::Instance().SafeLayer(UILayer::Guide));
        *instance = &object->Add<FlyingIcons>();
        (*instance)->rect().room = Rect::Screen;
    }
    return **instance;
}

void FlyingIcons::Fly(Reward::Kind kind, int num, vec3 from, Function<void()> overEvent) {
    Sounds::Play(SoundNames::diamond);
    object().ToLast();
    Run(Launch(kind, num, vec2(from), std::move(overEvent)));
}

Routine FlyingIcons::Launch(Reward::Kind kind, int num, vec2 from, Function<void()> overEvent) {
    const auto [icon, colour] = SignOf(kind);
    const Ref<SceneObject> target = CounterOf(kind);
    const int call = ++calls;
    for (; num > 0 && call > clearedCalls; --num) {
        if (target) {
            const vec2 to(target->worldPosition());
            movers.push_back({.mover{from, to, -Random::Between(200.0f, 330.0f)},
                              .call = call,
                              .kind = kind,
                              .target = target,
                              .icon = icon,
                              .colour = Style::Colour(colour)});
            movers.back().trail.fill(from);
        }
        co_await Seconds(launchEvery);
    }
    co_await Until([this, call] { return std::ranges::count(movers, call, &Flight::call) == 0; });
    if (overEvent) overEvent();
}

bool FlyingIcons::IsFlying(Reward::Kind kind) {
    return *instance && std::ranges::count((*instance)->movers, kind, &Flight::kind) > 0;
}

void FlyingIcons::Clear() {
    clearedCalls = calls;
    movers.clear();
}

void FlyingIcons::OnFrame() {
    std::erase_if(arrivals, [](Flash& one) { return (one.age += Time::delta) > flashSeconds; });
    std::erase_if(movers, [this](Flight& one) {
        std::shift_right(one.trail.begin(), one.trail.end(), 1);
        one.trail.front() = one.mover.place;
        if (!one.mover.Move(Time::delta)) return false;
        if (one.target) arrivals.push_back({one.mover.endPos, one.colour});
        return true;
    });
}

void FlyingIcons::Draw(Painter& painter) const {
    for (const Flight& one : movers) {
        for (size_t i = one.trail.size(); i-- > 0;) {
            const float share = 1 - float(i + 1) / float(one.trail.size() + 1), half = iconSize * share / 3;
            painter.Box(one.trail[i] - half, one.trail[i] + half,
                        {.radius = half,
                         .top = one.colour.WithAlpha(share / 2),
                         .bottom = one.colour.WithAlpha(share / 2),
                         .blur = half,
                         .adds = true});
        }
        Glyphs::DrawIcon(painter, one.icon, one.mover.place, iconSize, one.colour);
    }
    for (const Flash& one : arrivals) {
        const float share = one.age / flashSeconds, half = flashSize * share / 2;
        painter.Box(one.place - half, one.place + half,
                    {.radius = half,
                     .top = one.colour.WithAlpha(1 - share),
                     .bottom = one.colour.WithAlpha(1 - share),
                     .blur = half,
                     .adds = true});
    }
}
