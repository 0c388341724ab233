#pragma once
#include "engine/render/Renderer.h"
#include "engine/ui/Control.h"
#include "world/shapes/Balls.h"

/// How a character holds its head, wings and other parts. Plain balls ignore it.
struct BallPosture {
    enum Action { Stand, Hop, Cheer, Win, Die };

    Action action = Stand;
    float time = 0; ///< progress of a hop, 0 to 1; seconds for all other actions
    bool blinks = false;

    /// Returns how far a part has turned, in degrees.
    vec3 TurnOf(std::string_view part) const;
    bool Hides(std::string_view part) const;
};

/// The look of a ball, ready to draw. Balls with the same name share a `BallLook`.
class BallLook {
public:
    static std::shared_ptr<const BallLook> Named(std::string_view name);

    /// Returns the ball as a dark shape with bright outlines, for players who haven't discovered it yet.
    static std::shared_ptr<const BallLook> Unknown(std::string_view name);
    /// Returns only the outlines, to draw on top of the ball.
    static std::shared_ptr<const BallLook> Edges(std::string_view name);

    enum Drawing { Solid, Lines, OnlyEdges };
    explicit BallLook(const BallShape& shape, Drawing drawing = Solid);

    /// `place` is the ball's transform.
    void Draw(DrawList& list, const mat4& place, const BallPosture& posture = {}, float alpha = 1) const;

    bool isCharacter() const { return parts.size() > 1; }
    bool rolls() const { return !isCharacter() && !isFlat; }

    // the same as in BallShape
    vec3 halo, pose;
    float size, ornamentSize;
    bool isFlat;

    vec2 reach{0}; ///< distance from the ball's centre to its lowest and highest point

private:
    struct Part {
        std::string_view name;
        std::unique_ptr<const Mesh> mesh;
        vec3 joint;
    };
    std::vector<Part> parts;
    Material surface;
};

/// The ornaments of a ball, ready to draw.
class OrnamentLook {
public:
    /// Returns the look of these ornaments, whose names are separated by spaces, or nullptr if there are none.
    static std::shared_ptr<const OrnamentLook> Named(std::string_view names);

    explicit OrnamentLook(const MeshData& shape);

    /// `place` is the ball's transform without its roll.
    void Draw(DrawList& list, const mat4& place, float alpha = 1) const;

private:
    Mesh mesh;
    Material surface{"solid"};
};

/// Shows a ball in a window, for example in the shop.
///
///     { "is": "BallModel", "ball": "fox", "wears": "scarf", "scale": 120, "turning": 30 }
class BallModel final : public Renderer {
public:
    std::string ball = "pearl";
    std::string wears;    ///< ornaments, separated by spaces
    bool unknown = false; ///< shows a dark shape with bright outlines
    float edges = 0;      ///< opacity of the outlines drawn on top of the ball, 0 to 1
    float turning = 0;    ///< degrees per second
    float sway = 0;       ///< how far it slowly swings to each side, in degrees
    bool hops = false;
    float hopHeight = 1.2f;
    float mirror = 0; ///< strength of its reflection in the floor, 0 to 1
    FIELDS_OF(Renderer, ball, wears, unknown, edges, turning, sway, hops, hopHeight, mirror)

    void Turn(float degrees) { handTurn += degrees; }
    /// Stops the ball's own rotation while the player holds it.
    void Hold(bool isHeld);

    /// Fades from the outlines to the whole ball. This also happens when `unknown` becomes false.
    void Reveal();

    void Append(DrawList& list, const View& view) override;

private:
    float OwnTurnDegrees() const;

    float handTurn = 0; ///< degrees
    bool isTurnedByHand = false;
    std::string shownBall, shownOrnaments;
    bool wasUnknown = false;
    double revealedAt = -1000;
    std::shared_ptr<const BallLook> look;
    std::shared_ptr<const OrnamentLook> worn;
};

/// Lets the player turn the `BallModel` inside it by dragging.
///
///     { "is": "DragRotate", "height": 380, "children": [ { "is": "BallModel", "ball": "fox", "sway": 20 } ] }
class DragRotate final : public Control {
public:
    float speed = 0.4f; ///< degrees per unit dragged
    FIELDS(speed)

    bool Takes(Pointer::Kind kind) const override { return kind >= Pointer::DragBegin && kind <= Pointer::DragEnd; }
    void Take(const Pointer& pointer) override;

private:
    void OnCreate() override { rect().blocks = true; }
};
