/*
 * Turns named ball shapes into meshes with materials and poses them for drawing. Looks are shared
 * by name, so whatever changes over time comes in from outside as a transform, a posture and an
 * opacity. For each part, a look asks the posture whether it is hidden and how far it turns. The
 * model for windows swaps looks when its fields change, then draws the ball, outlines, ornaments
 * and reflection from the game clock. Dragging adds to its turn between frames.
 */
#include "world/BallLook.h"

#include "core/Settings.h"
#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Named.h"
#include "engine/time/Time.h"
#include "world/ColourSchemes.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/MeshBuilder.h"
#include "world/shapes/Ornaments.h"

#include <cmath>

REGISTER(BallModel)
REGISTER(DragRotate)

vec3 BallPosture::TurnOf(std::string_view part) const {
    const float side = part.starts_with("left") ? -1 : 1;
    const float turn = 2 * glm::pi<float>();
    // Lift is 0 at takeoff and landing and 1 halfway, so a hop starts and ends in the resting
    // pose. At time 0.5 the sway is sin(pi) = 0, so a "left wing" turns by -60 degrees and other
    // wings by 60.
    const float air = action == Hop ? std::sin(glm::pi<float>() * glm::clamp(time, 0.0f, 1.0f)) : 0;
    const float sway = std::sin(turn * time * (action == Hop ? 1 : action == Win ? 3 : 0.4f));
    const float joy = action == Win || action == Cheer ? 1 : 0;
    const float sad = action == Die ? 1 : 0;
    const auto is = [&](std::string_view what) { return part.ends_with(what); };
    if (is("wing") || is("fin")) return {0, 0, side * (60 * air + 70 * joy - 25 * sad + (10 + 15 * joy) * sway)};
    if (is("foot")) return {-50 * air + 20 * joy * sway * side, 0, 0};
    if (is("ear")) return {25 * air + 40 * sad, 0, side * (4 * sway - 12 * air)};
    if (is("tail")) return {20 * air + 25 * joy - 30 * sad, 14 * sway, 0};
    if (is("head")) return {-14 * air - 20 * joy + 25 * sad, 5 * sway, 0};
    if (is("leg")) return {(part.find("front") != part.npos ? -40 : 40) * air, 0, side * (12 * air + 25 * joy)};
    return vec3(0);
}

bool BallPosture::Hides(std::string_view part) const {
    const bool areEyesClosed = blinks || action == Die;
    if (part == "eyes") return areEyesClosed;
    if (part == "closed eyes") return !areEyesClosed;
    if (part == "spout") return action == Die || (action == Hop && time > 0.55f);
    return false;
}

template <BallLook::Drawing drawing>
static std::shared_ptr<const BallLook> Drawn(std::string_view name) {
    // Each `drawing` instantiates its own function and thus its own cache. With one cache for all,
    // the outlines and the solid ball of the same name would be mixed up.
    static Named<const BallLook> looks;
    return looks.Get(name, [](const std::string& wanted) {
        return std::make_shared<const BallLook>(BallShape::Named(wanted), drawing);
    });
}
std::shared_ptr<const BallLook> BallLook::Named(std::string_view name) { return Drawn<Solid>(name); }
std::shared_ptr<const BallLook> BallLook::Unknown(std::string_view name) { return Drawn<Lines>(name); }
std::shared_ptr<const BallLook> BallLook::Edges(std::string_view name) { return Drawn<OnlyEdges>(name); }

/// Gives each triangle its own corners, whose colours tell the shader `lines` how far away the edges are. Leaves out
/// the longest edge, which usually just splits a flat face in two.
static MeshData LinesOf(const MeshData& shape) {
    MeshData lines;
    for (size_t i = 0; i + 2 < shape.triangles.size(); i += 3) {
        // A corner has 1 in the component of the opposite edge and 0 in the other two, so each
        // component falls to 0 at its edge.
        vec3 far[3]{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
        const auto corner = [&](size_t which) { return shape.vertices[shape.triangles[i + which % 3]]; };
        size_t longest = 0;
        for (size_t edge = 1; edge < 3; ++edge) {
            const auto length = [&](size_t one) { return glm::distance(corner(one + 1).place, corner(one + 2).place); };
            if (length(edge) > length(longest)) longest = edge;
        }
        for (size_t k = 0; k < 3; ++k) {
            // With 1 at all three corners, this component can't fall to 0 along the longest edge.
            // If that is edge 0, the corners become (1, 0, 0), (1, 1, 0) and (1, 0, 1).
            far[k][int(longest)] = 1;
            auto vertex = corner(k);
            vertex.colour = vec4(far[k], 1);
            lines.triangles.push_back(uint32_t(lines.vertices.size()));
            lines.vertices.push_back(vertex);
        }
    }
    return lines;
}

static void SetUp(Material& surface) {
    SchemeDrawing::Apply(surface, BallShape::Surface(), {});
    surface.order = ColourSchemes::Ball;
    surface.isTwoSided = true;
}

BallLook::BallLook(const BallShape& shape, Drawing drawing)
    : halo(shape.halo),
      pose(shape.pose),
      size(shape.size),
      ornamentSize(shape.ornamentSize),
      isFlat(shape.isFlat),
      surface(drawing == Solid ? "solid" : "lines") {
    const mat4 standing = At(vec3(0), pose);
    for (const BallPart& part : shape.parts)
        for (const auto& vertex : part.mesh.vertices) {
            // Measured in the resting pose and after scaling. Both distances start at 0 and can't
            // become negative: heights from -0.5 to 0.8 give a reach of (0.5, 0.8).
            const float height = size * (standing * vec4(part.joint + vertex.place, 1)).y;
            reach = {std::max(reach.x, -height), std::max(reach.y, height)};
        }
    for (const BallPart& part : shape.parts)
        parts.push_back(
            {part.name, std::make_unique<const Mesh>(drawing == Solid ? part.mesh : LinesOf(part.mesh)), part.joint});
    if (drawing == Solid) {
        SetUp(surface);
        return;
    }
    surface.Set("colour", Rgb(0x6B4DE6));
    surface.Set("glow", Colours::roundPoint);
    if (drawing == Lines) return;
    surface.Set("body", 0);
    surface.blend = Material::Over;
    surface.order = ColourSchemes::Ball + 1;
}

void BallLook::Draw(DrawList& list, const mat4& place, const BallPosture& posture, float alpha) const {
    // Vertices are relative to the joint, so a part turns around its joint. The list receives
    // plain pointers to the mesh and the material, so the look must live until the list has been
    // drawn.
    for (const Part& part : parts)
        if (!posture.Hides(part.name))
            list.Add({.mesh = part.mesh.get(),
                      .material = &surface,
                      .place = place * At(part.joint * size, posture.TurnOf(part.name), vec3(size)),
                      .colour = {1, 1, 1, alpha}});
}

std::shared_ptr<const OrnamentLook> OrnamentLook::Named(std::string_view names) {
    static ::Named<const OrnamentLook> looks;
    return looks.Get(names, [](const std::string& wanted) -> std::shared_ptr<const OrnamentLook> {
        const MeshData shape = Ornaments::Mesh(wanted);
        return shape.vertices.empty() ? nullptr : std::make_shared<const OrnamentLook>(shape);
    });
}

OrnamentLook::OrnamentLook(const MeshData& shape) : mesh(shape) { SetUp(surface); }

void OrnamentLook::Draw(DrawList& list, const mat4& place, float alpha) const {
    list.Add({.mesh = &mesh, .material = &surface, .place = place, .colour = {1, 1, 1, alpha}});
}

void BallModel::Append(DrawList& list, const View&) {
    if (shownBall != ball || wasUnknown != unknown || !look) {
        // The name must be unchanged, so that switching from an unknown ball to a different one
        // starts no fade.
        if (wasUnknown && shownBall == ball) Reveal();
        shownBall = ball;
        wasUnknown = unknown;
        look = unknown ? BallLook::Unknown(ball) : BallLook::Named(ball);
    }
    if (shownOrnaments != wears) worn = OrnamentLook::Named(shownOrnaments = wears);
    constexpr float hopSeconds = 0.7f, revealSeconds = 1.2f;
    // Wrapping keeps the float precise in long sessions. 720 seconds hold 144 blink periods and
    // 288 sways of a standing ball, both whole numbers, so neither jumps at the wrap.
    const auto time = float(std::fmod(Time::game, 720.0));
    BallPosture posture{.time = time, .blinks = std::fmod(time, 5.0f) < 0.3f};
    vec3 place(0);
    if (hops) {
        posture.action = BallPosture::Hop;
        posture.time = std::fmod(time, hopSeconds) / hopSeconds;
        place.y = 4 * hopHeight * posture.time * (1 - posture.time);
    }
    const vec3 turnNow(0, handTurn + (isTurnedByHand ? 0 : OwnTurnDegrees()), 0);
    const float filling = glm::clamp(float(Time::game - revealedAt) / revealSeconds, 0.0f, 1.0f);
    // 0.3 seconds after a reveal, the ball has an opacity of 0.25 and its outlines have 0.75.
    const float lines = std::max(edges, 1 - filling);
    const auto draw = [&](const mat4& base, float alpha) {
        const mat4 middle = base * At(place);
        const mat4 whole = middle * At(vec3(0), look->pose + turnNow);
        look->Draw(list, whole, posture, alpha * filling);
        if (lines > 0 && !unknown) BallLook::Edges(ball)->Draw(list, whole, posture, alpha * lines);
        if (worn && !unknown)
            worn->Draw(list, middle * At(vec3(0), vec3(0, look->pose.y, 0) + turnNow, vec3(look->ornamentSize)), alpha);
    };
    draw(object().ToWorld(), colour.a);
    if (mirror > 0 && !Settings::hasFewEffects) {
        // mirrored at the ball's lowest point, and flatter because the camera looks from above
        const vec3 foot(0, look->reach.x, 0);
        // Read from right to left: the lowest point moves to 0, heights are flipped and halved,
        // and the result moves back. With a reach of 1, the lowest point stays at -1 and the
        // centre goes from 0 to -1.5.
        draw(object().ToWorld() * At(-foot, vec3(0), {1, -0.5f, 1}) * At(foot), colour.a * mirror);
    }
}

void BallModel::Reveal() { revealedAt = Time::game; }

float BallModel::OwnTurnDegrees() const {
    constexpr double swaySeconds = 5;
    // The name must not be empty, since its first character is read. For "fox" the swing starts at
    // 3 + 102 = 105 radians.
    const float start = float(ball.size() + size_t(ball.front())); // different balls shouldn't all face the same way
    return float(std::fmod(turning * Time::game, 360.0)) +
           sway * std::sin(2 * glm::pi<float>() * float(std::fmod(Time::game / swaySeconds, 1.0)) + start);
}

void BallModel::Hold(bool isHeld) {
    if (std::exchange(isTurnedByHand, isHeld) == isHeld) return;
    // Moving the ball's own turn into `handTurn` and out again keeps the visible angle steady.
    // Grabbed at 40 degrees, `handTurn` becomes 40; released when the own turn is 70, it becomes
    // -30, and -30 + 70 is still 40.
    handTurn += isHeld ? OwnTurnDegrees() : -OwnTurnDegrees();
}

void DragRotate::Take(const Pointer& pointer) {
    auto model = object().Below<BallModel>();
    if (!model) return;
    // Repeated events of one drag have no effect here, because `Hold` acts on changes.
    model->Hold(pointer.kind != Pointer::DragEnd);
    model->Turn(-pointer.moved.x * speed);
}
