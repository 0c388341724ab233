#pragma once
#include "engine/base/Maths.h"
#include "engine/ui/Control.h"
#include "ui/UIBaseIcon.h"

#include <vector>

/// The flight of one icon. It starts in a given direction, turns towards its target, and speeds up as it gets closer.
struct IconFlight {
    // Speeds in units per second, and the acceleration in units per second squared.
    static constexpr float startSpeed = 1330, minSpeed = 660, maxSpeed = 3300, acceleration = 5000;
    static constexpr float degreesPerSecond = 540;
    static constexpr float maxSeconds = 4; ///< after this time, an icon counts as arrived even if it is still circling

    vec2 place{0}, destination{0};
    float direction = 0; ///< degrees, anticlockwise from the right
    float speed = startSpeed;
    float speedUpDistance = 0; ///< the icon speeds up when it is closer to its target than this
    float lastDistance = 0;    ///< distance to the target in the last frame
    float age = 0;             ///< seconds since the start

    IconFlight(vec2 from, vec2 to, float startDirection);
    /// Moves the icon along. Returns true once it has arrived.
    bool Move(float seconds);
};

/// Marks the icon of a counter, so that flying rewards find it.
class FlightTarget final : public Component {
public:
    Reward::Kind kind = Reward::Diamonds;
};

/// Makes icons burst out of a reward, fan out upwards and fly to the topmost visible counter.
///
///     FlyingIcons::Instance().Fly(Reward::Diamonds, 4, gift->worldPosition(), [this] { … });
///
/// The function runs exactly once, when the last icon has arrived. It also runs if there is no counter, and after
/// `Clear`.
class FlyingIcons final : public Control {
public:
    static FlyingIcons& Instance();

    void Fly(Reward::Kind kind, int count, vec3 from, Function<void()> onArrived);
    /// True while icons of this kind are in the air. Until they arrive, their counter doesn't change.
    static bool IsFlying(Reward::Kind kind);
    /// Removes all icons, and cancels those that were still to come.
    void Clear();

    void Draw(Painter& painter) const override;

protected:
    void OnFrame() override;

private:
    struct Flight {
        IconFlight mover;
        int launch; ///< number of the launch that this icon belongs to
        Reward::Kind kind;
        Ref<SceneObject> target;
        const char* icon;
        Colour colour;
        std::array<vec2, 8> trail{};
    };
    struct Flash {
        vec2 place;
        Colour colour;
        float age = 0; ///< seconds
    };
    Routine Launch(Reward::Kind kind, int count, vec2 from, Function<void()> onArrived);

    std::vector<Flight> flights;
    std::vector<Flash> flashes;
    int launches = 0;
    int clearedLaunches = 0; ///< launches up to this number were cancelled
};
