#include "world/SceneryView.h"

#include "engine/render/MeshRenderer.h"
#include "engine/render/Outdoors.h"
#include "world/GlowGroup.h"
#include "world/shapes/RoadLamps.h"
#include "world/shapes/RoadLines.h"

#include <cmath>

namespace {

/// An object in the world that stands again `period` further on once it lies behind.
void Renew(const Ref<SceneObject>& group, float from, float period) {
    for (SceneObject* one : group->children())
        one->position.z +=
            period * std::ceil((from - one->position.z) / period - 1e-4f) * (one->position.z < from ? 1.0f : 0.0f);
}

} // namespace

void SceneryView::Build(const WorldLook& look, const Ref<ColorController>& levelColours) {
    colours = levelColours;
    far = SceneObject::New("far", object());
    near = SceneObject::New("near", object());
    road = SceneObject::New("road", object());
    ShowGround(look);
    ShowEdges();
    ShowLamps(look.id);
    const Scenery scenery = Scenery::For(look.id);
    for (const Piece& piece : scenery.far) ShowPiece(piece, far, true);
    for (const Piece& piece : scenery.near) ShowPiece(piece, near, false);
}

void SceneryView::Follow(vec3 eye) {
    far->position = {eye.x, 0, eye.z}; // the edges are as long as the view, so they may go along
    Renew(near, eye.z - 20, Scenery::period);
    Renew(road, eye.z - 20, 9 * RoadLamp::distance);
}

void SceneryView::ShowGround(const WorldLook& look) {
    auto& around = Surroundings::Now();
    around.fogNear = look.fog.x;
    around.fogFar = look.fog.y;
    around.mist = look.fog.z;
    around.mistHeight = look.fog.w;
    const auto show = [&](const MeshData& mesh, const char* shader, int order) {
        auto material = std::make_shared<Material>(shader);
        material->order = order;
        material->twoSided = true;
        material->hides = order == ColorController::Road;
        material->Set("mirroring", look.mirroring);
        material->Set("path", look.lightPath);
        material->Set("ripple", Outdoors::Ripple());
        Show(&object(), std::make_shared<const Mesh>(mesh), material, {vec3(0)})->Get<MeshRenderer>()->everywhere =
            true;
    };
    show(Outdoors::Sky(), "sky", ColorController::Sky);
    show(Outdoors::Water(look.lightPath.x), "water", ColorController::Water);
    show(Outdoors::Strip(2 * RoadLines::halfWidth, roadHeight), "strip", ColorController::Road);
}

/// A bright line along both sides of the road.
void SceneryView::ShowEdges() {
    Show(far, std::make_shared<const Mesh>(RoadLines::Edges(260)),
         colours->Surface(RoadLines::LookOf(), ColorController::Edge), {{0, roadHeight + 0.05f, 0}});
}

void SceneryView::ShowLamps(int world) {
    const RoadLamp lamp = RoadLamp::For(world);
    const auto mesh = std::make_shared<const Mesh>(lamp.mesh);
    const auto material = colours->Surface(lamp.look, ColorController::Near);
    const std::vector<Glow> lights{
        Glow::Upright({0, lamp.lightHeight, 0}, vec2(lamp.haloRadius), lamp.light, lamp.strength),
        Glow::Lying({0, 0.05f, -1}, {0.7f, 2.6f}, lamp.light, 0.32f)};
    for (int i = 0; i < 9; ++i)
        for (float side : {-1.0f, 1.0f}) {
            auto one =
                Show(road, mesh, material, {{side * RoadLamp::aside, waterHeight, float(i) * RoadLamp::distance}});
            auto& glows = one->Add<GlowGroup>();
            glows.glows = lights;
            glows.colours = colours;
        }
}

void SceneryView::ShowPiece(const Piece& piece, const Ref<SceneObject>& below, bool isFar) {
    const auto mesh = std::make_shared<const Mesh>(piece.mesh);
    const int order = !isFar                 ? ColorController::Near
                      : piece.look.alpha < 1 ? ColorController::Cloud
                                             : ColorController::Far;
    const auto material = colours->Surface(piece.look, order);
    const auto mirrored = piece.mirror > 0 ? colours->Mirrored(piece.look, piece.mirror) : nullptr;
    for (const Spot& spot : piece.spots) {
        auto one = Show(below, mesh, material, spot);
        if (mirrored) {
            Spot image = spot;
            image.place.y = 2 * waterHeight - spot.place.y;
            image.turn *= vec3(-1, 1, -1);
            image.size *= vec3(1, -1, 1);
            Show(below, mesh, mirrored, image);
        }
        if (!piece.glows.empty()) {
            auto& glows = one->Add<GlowGroup>();
            glows.glows = piece.glows;
            glows.colours = colours;
        }
    }
}

Ref<SceneObject> SceneryView::Show(const Ref<SceneObject>& below, std::shared_ptr<const Mesh> mesh,
                                   std::shared_ptr<Material> material, const Spot& spot) {
    auto one = SceneObject::New("piece", below);
    one->position = spot.place;
    one->SetEuler(spot.turn);
    one->scale = spot.size;
    if (mesh->triangles > 0) {
        auto& renderer = one->Add<MeshRenderer>();
        renderer.mesh = std::move(mesh);
        renderer.materials = {std::move(material)};
    }
    return one;
}
