#pragma once
#include "engine/render/Particles.h"
#include "engine/render/Trail.h"
#include "level/BallHop.h"
#include "world/BallLook.h"
#include "world/ColourSchemes.h"
#include "world/SchemeDrawing.h"

enum class BallTrailType { Normal, Combo };

/// The ball in the picture. Where it is says the level; here it spins, moves its limbs and leaves its light behind.
class BallCtrl final : public Renderer {
public:
    BallTrailType TrailType = BallTrailType::Normal;
    std::optional<Ground> below; ///< the block over which it is; it casts a shadow there

    static Ref<BallCtrl> Make(const Ref<ColourSchemes>& colours, const Ref<SceneObject>& below);

    /// Another look, by the name of its model.
    void ShowAs(std::string_view model);
    /// The next look comes below the present one and carries it, with all that it carries.
    void AddOneBall() { carried.push_back(look); }
    /// The lowest one is gone, if it has carried others.
    void SubOneBall();
    /// An ornament, which stays upright; nothing takes it off.
    void Wear(std::string_view ornament);
    /// Back at a beginning: alive, without a trail.
    void init();
    /// It is somewhere else now: no light leads there.
    void ForgetTrail();

    /// The hop that it is in and the level's time.
    void Show(const BallHop& hop, const BallPose& pose, float clock);
    /// The same for a ball that has missed its block, some seconds after that.
    void ShowFall(const BallPose& pose, float seconds);

    /// A ring that closes around the ball while it rides a rail.
    void ShowCharge(float seconds);
    /// A short joy over something that was found.
    void Attack();

    void Append(DrawList& list, const View& view) override;

private:
    void BeginHop(const BallHop& hop);
    void SetTrail(float light);
    /// The ball with what it wears. `middle` lies in its middle and stands upright.
    void DrawBall(DrawList& list, const mat4& middle, float alpha = 1) const;
    void DrawThroughRoad(DrawList& list, const mat4& middle, vec3 eye) const;
    void DrawHalo(DrawList& list, vec3 middle, float ground) const;
    void DrawCharge(DrawList& list) const;
    void DrawContact(DrawList& list) const;

    std::shared_ptr<const BallLook> look;
    std::vector<std::shared_ptr<const BallLook>> carried; ///< the highest first
    std::shared_ptr<const OrnamentLook> worn;
    Ref<ColourSchemes> colours;
    Ref<Trail> trail;
    Ref<Particles> sparks; ///< what a long combo scatters behind the ball
    BallPosture posture;
    vec3 turn{0};
    vec3 lean{0, 180, 0}; ///< of what does not roll: it looks ahead and leans into the hop
    float stretch = 1;    ///< its height, as a share of a round one's
    float halo = 1;
    float hopStart = 0, leaptAt = -1000; ///< level clock
    bool leaps = false;                  ///< a character turns over in a long hop, now and then
    int hops = 0;
    double attacked = -1000;
    float clock = 0, charged = -1000, chargeSeconds = 0; ///< of the level
    bool rides = false;
};
