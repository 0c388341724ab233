#pragma once
#include "engine/render/Renderer.h"
#include "side/FigureMoves.h"
#include "world/BallLook.h"
#include "world/ColourSchemes.h"

/// The pose of the figure. `freeArm`, `lean` and `turn` are in degrees: the free arm hangs down at 0, and a positive
/// `lean` is to the left. A `crouch` of 1 makes the figure a third shorter. `hop` is its height above the floor, in
/// units.
struct FigurePose {
    float freeArm = 28, lean = 0, crouch = 0, hop = 0, turn = 0;

    /// Returns the pose for a move. `LeftHit`, `RightHit` and `BothHit` have three variants, from 0 to 2.
    static FigurePose Of(FigureMove move, int variant = 0);
};

/// The player's ball with a coat, two arms and a lamp. It runs on the spot in time with the song, strikes at lanterns
/// and holds long ones.
class LanternFigure final : public Renderer {
public:
    vec3 light{1}; ///< colour of the lamp
    bool isLeftHanded = false;
    float fever = 0;          ///< strength of the golden light around it, 0 to 1
    float beats = 0;          ///< beats played so far, for stepping in time
    bool isListening = false; ///< rings of light spread from its ears

    void Build(const Ref<ColourSchemes>& colours);
    void Wear(std::string_view ballName, std::string_view ornaments);

    void React(FigureEvent event);
    float side() const { return isLeftHanded ? -1 : 1; } ///< -1 if it holds the lamp on the left, 1 on the right
    bool isDown() const { return move == FigureMove::Down; }
    vec3 feet() const; ///< its place on the floor, next to the lamp
    /// Returns how high the lamp is above the floor. The lamp is at the object's x.
    float lampHeight() const { return 2.55f - 0.5f * pose.crouch + std::max(0.0f, pose.hop); }
    void Append(DrawList& list, const View& view) override;

private:
    void OnFrame() override;
    void DrawHead(DrawList& list, const mat4& body) const;
    void DrawArms(DrawList& list, const mat4& body, float armSwing) const;
    void DrawSoundRings(DrawList& list, vec3 head) const;
    void DrawSwing(DrawList& list, vec3 shoulder) const;
    void DrawWhirl(DrawList& list, vec3 hand) const;

    std::shared_ptr<const BallLook> look;
    std::shared_ptr<const OrnamentLook> worn;
    std::unique_ptr<const Mesh> coat, arm, sole, lamp;
    std::shared_ptr<Material> cloth, glass;
    FigureMove move = FigureMove::Run;
    int variant = 0;
    double moveStart = -1000;              ///< in `Time::game`
    FigurePose pose, speed{0, 0, 0, 0, 0}; ///< current pose, and how fast it changes
    float lastX = 0;                       ///< x in the previous frame
    float sidewaysLean = 0;                ///< degrees that it leans while it moves sideways
};
