#pragma once
#include "engine/render/Renderer.h"
#include "side/FigureMoves.h"
#include "world/BallLook.h"
#include "world/ColourSchemes.h"

/// How the figure stands: its free arm in degrees from hanging down, how far it leans to the left, how low it crouches,
/// how high it hops, and its turn.
struct FigurePose {
    float freeArm = 28, lean = 0, crouch = 0, hop = 0, turn = 0;

    /// Strikes have three variants.
    static FigurePose Of(FigureMove move, int variant = 0);
};

/// The player's ball with a coat, two arms and a lamp. It runs on the spot with the song and answers every lantern.
class LanternFigure final : public Renderer {
public:
    vec3 light{1};       ///< of its lamp
    bool isLeft = false; ///< the hand that holds it
    float festive = 0;   ///< the light around it
    float beats = 0;     ///< of the song: it steps with them
    bool listens = false;

    void Build(const Ref<ColourSchemes>& colours);
    void Wear(std::string_view ball, std::string_view ornament);

    void Take(FigureEvent event);
    float side() const { return isLeft ? -1 : 1; } ///< on which it holds the lamp
    bool isDown() const { return move == FigureMove::Down; }
    vec3 feet() const; ///< on the floor, beside the lamp
    /// Of its lamp above the floor. The lamp stands at the object's x.
    float lampHeight() const { return 2.55f - 0.5f * pose.crouch + std::max(0.0f, pose.hop); }
    void Append(DrawList& list, const View& view) override;

private:
    void OnFrame() override;
    void DrawHead(DrawList& list, const mat4& body) const;
    void DrawArms(DrawList& list, const mat4& body, float swinging) const;
    void DrawSong(DrawList& list, vec3 head) const;
    void DrawSwing(DrawList& list, vec3 shoulder) const;
    void DrawWhirl(DrawList& list, vec3 hand) const;

    std::shared_ptr<const BallLook> look;
    std::shared_ptr<const OrnamentLook> worn;
    std::unique_ptr<const Mesh> coat, arm, sole, lamp;
    std::shared_ptr<Material> cloth, glass;
    FigureMove move = FigureMove::Run;
    int variant = 0;
    double began = -1000;
    FigurePose pose, speed{0, 0, 0, 0, 0}; ///< it swings into every pose
    float lastX = 0, leaning = 0;          ///< to where it runs
};
