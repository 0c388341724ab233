#pragma once
#include "engine/render/Particles.h"
#include "engine/render/Trail.h"
#include "level/BallHop.h"
#include "world/BallLook.h"
#include "world/ColourSchemes.h"
#include "world/SchemeDrawing.h"

enum class BallTrailType { Normal, Combo };

/// Draws the ball with its trail, halo and shadow. The level says where the ball is. This class makes the ball spin and
/// stretch, and moves the limbs of characters.
class BallView final : public Renderer {
public:
    BallTrailType trailType = BallTrailType::Normal;
    std::optional<BlockTop> blockBelow; ///< top of the block that the ball's shadow falls on

    static Ref<BallView> Make(const Ref<ColourSchemes>& colours, const Ref<SceneObject>& parent);

    /// Changes the ball's look. `model` is a name for `BallShape::Named`.
    void ShowAs(std::string_view model);
    /// Adds a copy of the lowest ball right above it. Call `ShowAs` next to change the lowest one.
    void Stack() { stacked.push_back(look); }
    /// Removes the ball at the bottom, unless it is the only one.
    void Unstack();
    /// Replaces the ornaments on the ball, which stay upright while it rolls. `ornaments` are separated by spaces.
    void Wear(std::string_view ornaments);
    /// Resets the ball for a new start, without a trail or other balls on top.
    void Reset();
    /// Removes the trail. Call this when the ball is put back, or the trail would stretch to its new place.
    void RemoveTrail();

    /// Shows the ball in this pose of a hop. `clock` is the level clock.
    void Show(const BallHop& hop, const BallPose& pose, float clock);
    /// Shows a ball that missed its block `seconds` ago.
    void ShowFall(const BallPose& pose, float seconds);

    /// Shows a ring that closes around the ball within `seconds`. It disappears when the ball leaves the rail.
    void ShowRailRing(float seconds);
    /// Makes a character cheer for a moment.
    void Cheer();

    void Append(DrawList& list, const View& view) override;

private:
    void StartHop(const BallHop& hop);
    void SetTrail(float strength);
    /// Draws the ball, the balls on top of it and its ornaments. `middle` is the ball's transform before `turn` is
    /// applied.
    void DrawBall(DrawList& list, const mat4& middle, float alpha = 1) const;
    void DrawThroughRoad(DrawList& list, const mat4& middle, vec3 eye) const;
    void DrawHalo(DrawList& list, vec3 middle, float ground) const;
    void DrawRailRing(DrawList& list) const;
    void DrawRailSparks(DrawList& list) const;

    std::shared_ptr<const BallLook> look;
    std::vector<std::shared_ptr<const BallLook>> stacked; ///< balls on top of `look`, from top to bottom
    std::shared_ptr<const OrnamentLook> worn;
    Ref<ColourSchemes> colours;
    Ref<Trail> trail;
    Ref<Particles> sparks; ///< sparks behind the ball during a long combo
    BallPosture posture;
    vec3 turn{0};         ///< degrees
    vec3 lean{0, 180, 0}; ///< degrees; turns everything that doesn't roll, such as characters and ornaments
    float stretch = 1;    ///< height of the ball, 1 when round
    float haloStrength = 1;
    float clock = 0, hopStart = 0, somersaultAt = -1000, railRingStart = -1000; ///< seconds on the level clock
    float railRingSeconds = 0;                                                  ///< how long the ring takes to close
    bool doesSomersault = false; ///< the current hop has a somersault, which only characters show
    int hopCount = 0;
    double cheeredAt = -1000;
    bool isRiding = false; ///< the ball rides a rail or a carrier
};
