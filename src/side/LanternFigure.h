#pragma once
#include "engine/render/Renderer.h"
#include "world/BallLook.h"
#include "world/ColorController.h"

/// How the figure stands: its free arm in degrees from hanging down, how far it leans, and how low it crouches.
struct FigurePose {
    float freeArm = 28, lean = 0, crouch = 0;

    enum Kind { Stand, Left, Right, Both, Hold, Miss };
    static const FigurePose& Of(Kind kind);
};

/// The player's ball with a coat, two arms and a lamp. It answers every lantern and comes back to rest by itself.
class LanternFigure final : public Renderer {
public:
    static constexpr float lampHeight = 2.55f; ///< above its feet; the lamp stands at the object's x

    vec3 light{1};       ///< of its lamp
    bool isLeft = false; ///< the hand that holds it

    void Build(const Ref<ColorController>& colours);
    void Wear(std::string_view ball, std::string_view ornament);

    void Strike(FigurePose::Kind kind);
    void Append(DrawList& list, const View& view) override;

private:
    FigurePose Now() const;

    std::shared_ptr<const BallLook> look;
    std::shared_ptr<const OrnamentLook> worn;
    std::unique_ptr<const Mesh> coat, arm, foot, lamp;
    std::shared_ptr<Material> cloth, glass;
    FigurePose::Kind kind = FigurePose::Stand;
    double struck = -1000;
};
