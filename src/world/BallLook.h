#pragma once
#include "engine/render/Renderer.h"
#include "engine/ui/Control.h"
#include "world/shapes/Balls.h"

/// How a character holds its parts. Plain balls have none.
struct BallPosture {
    enum Mood { Stand, Jump, Attack, Win, Die };

    Mood mood = Stand;
    float time = 0;      ///< of a jump the share that is done, otherwise seconds since it began
    bool blinks = false; ///< eyes closed

    /// The turn of a part in degrees.
    vec3 TurnOf(std::string_view part) const;
    bool Hides(std::string_view part) const;
};

/// A ball that is ready to be drawn. All that look alike share one.
class BallLook {
public:
    static std::shared_ptr<const BallLook> Named(std::string_view name);

    /// Only its lines, as long as nobody has found it.
    static std::shared_ptr<const BallLook> Unknown(std::string_view name);
    /// Its lines alone, to be drawn over it.
    static std::shared_ptr<const BallLook> Edges(std::string_view name);

    enum Drawing { Solid, Lines, OnlyEdges };
    explicit BallLook(const BallShape& skin, Drawing drawing = Solid);

    /// `place` is that of its middle.
    void Draw(DrawList& list, const mat4& place, const BallPosture& posture = {}, float alpha = 1) const;

    bool isCharacter() const { return parts.size() > 1; }
    bool rolls() const { return !isCharacter() && !isFlat; }

    vec3 halo, pose;
    float size, girth;
    bool isFlat;
    vec2 reach{0}; ///< below and above its middle

private:
    struct Part {
        std::string_view name;
        std::unique_ptr<const Mesh> mesh;
        vec3 joint;
    };
    std::vector<Part> parts;
    Material surface;
};

/// What a ball wears, ready to be drawn over it.
class OrnamentLook {
public:
    static std::shared_ptr<const OrnamentLook> Named(std::string_view name);

    explicit OrnamentLook(const MeshData& shape);

    /// `place` is that of the ball's middle, upright.
    void Draw(DrawList& list, const mat4& place, float alpha = 1) const;

private:
    Mesh mesh;
    Material surface{"solid"};
};

/// A ball that stands somewhere to be looked at: in the shop, in windows, on a block.
///
///     { "is": "BallModel", "ball": "fox", "wears": "scarf", "scale": 120, "turning": 30 }
class BallModel final : public Renderer {
public:
    std::string ball = "pearl";
    std::string wears;    ///< ornaments, with spaces between them
    bool unknown = false; ///< only its lines are seen
    float edges = 0;      ///< how clearly they are seen over it
    float turning = 0;    ///< degrees in a second
    float sway = 0;       ///< so many degrees to both sides, slowly
    bool hops = false;
    float hopHeight = 1.2f;
    float mirror = 0; ///< how clearly it is seen in the smooth thing on which it stands
    FIELDS_OF(Renderer, ball, wears, unknown, edges, turning, sway, hops, hopHeight, mirror)

    /// By hand, in degrees. While it is held it does not turn by itself.
    void Turn(float degrees) { turned += degrees; }
    void Hold(bool isHeld);

    /// Its lines come first and fade as it fills: so does one that was unknown until now.
    void Reveal();

    void Append(DrawList& list, const View& view) override;

private:
    float OwnTurn() const;

    float turned = 0;
    bool held = false;
    std::string shown, shownWorn;
    bool shownUnknown = false;
    double revealed = -1000;
    std::shared_ptr<const BallLook> look;
    std::shared_ptr<const OrnamentLook> worn;
};

/// A finger turns the ball that hangs below. While it does, the ball does not turn by itself.
///
///     { "is": "DragRotate", "height": 380, "children": [ { "is": "BallModel", "ball": "fox", "sway": 20 } ] }
class DragRotate final : public Control {
public:
    float speed = 0.4f; ///< degrees for a unit
    FIELDS(speed)

    bool Takes(Pointer::Kind kind) const override { return kind >= Pointer::DragBegin && kind <= Pointer::DragEnd; }
    void Take(const Pointer& pointer) override;

private:
    void OnCreate() override { rect().blocks = true; }
};
