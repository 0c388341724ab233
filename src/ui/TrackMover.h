#pragma once
#include "engine/base/Maths.h"
#include "engine/ui/Control.h"
#include "ui/UIBaseIcon.h"

#include <vector>

/// One icon on its way: it leaves in a direction of its own, turns towards its target, and speeds up as it comes near.
struct TrackMover {
    static constexpr float moveVelocity = 1330, minVelocity = 660, maxVelocity = 3300, acceleration = 5000;
    static constexpr float rotateVelocity = 540; ///< degrees a second
    static constexpr float longest = 4;          ///< seconds; whoever still circles then has arrived

    vec2 place{0}, endPos{0};
    float direction = 0; ///< degrees from the right, against the clock
    float currentVelocity = moveVelocity;
    float accelerateDistance = 0;
    float lastDistance = 0;
    float age = 0;

    TrackMover(vec2 from, vec2 to, float startDirection);
    /// True when it has arrived.
    bool Move(float seconds);
};

/// The icon of a counter: what was won of its kind arrives there.
class TrackTarget final : public Component {
public:
    Reward::Kind kind = Reward::Diamonds;
};

/// Icons burst out of where something was won, fan out upwards and home in on its topmost counter that is shown.
///
///     TrackMoverSpawner::Instance().Fly(Reward::Diamonds, 4, gift->worldPosition(), [this] { … });
///
/// The call comes exactly once: when the last one has arrived, when there is no counter, or after a clear.
class TrackMoverSpawner final : public Control {
public:
    static TrackMoverSpawner& Instance();

    void Fly(Reward::Kind kind, int num, vec3 from, Function<void()> overEvent);
    /// Then its counter waits for them.
    static bool IsFlying(Reward::Kind kind);
    /// All icons vanish.
    void ClearAllTrackMover();

    void Draw(Painter& painter) const override;

protected:
    void OnFrame() override;

private:
    struct Flight {
        TrackMover mover;
        int call;
        Reward::Kind kind;
        Ref<SceneObject> target;
        const char* icon;
        Colour colour;
        std::array<vec2, 8> trail{};
    };
    struct Flash {
        vec2 place;
        Colour colour;
        float age = 0;
    };
    Routine Launch(Reward::Kind kind, int num, vec2 from, Function<void()> overEvent);

    std::vector<Flight> movers;
    std::vector<Flash> arrivals;
    int calls = 0;
    int clearedCalls = 0; ///< those up to this number launch no more
};
