/*
 * Builds a block as a small tree of scene objects and animates it: it rises into place, dips under
 * a landing and fades out. BlockLooks prepares the meshes and surfaces for each kind and state,
 * and blocks share them. Lay has to come before Land, because it stores the looks and the kind
 * that Show reads.
 */
#include "world/blockBody.h"

REGISTER(blockBody)

namespace {

constexpr float pressSeconds = 0.125f; ///< down, and as long up again
constexpr float pressDepth = 1;
constexpr float riseSeconds = 0.25f, riseHeight = 1.5f;
constexpr float fadeSeconds = 0.3f;
constexpr float lightStrength = 0.42f;

} // namespace

BlockLooks::BlockLooks(ColorController& colours) {
    for (size_t kind = 0; kind < looks.size(); ++kind)
        for (size_t state = 0; state < looks[kind].size(); ++state) {
            const auto which = BlockKind(kind);
            const auto how = BlockState(state);
            const bool rests = how == BlockState::Rest;
            looks[kind][state] = {std::make_shared<const Mesh>(Blocks::Body(which, how)),
                                  std::make_shared<const Mesh>(rests ? Blocks::Marks(which) : Blocks::HitMarks(which)),
                                  colours.Surface(Blocks::BodyLook(which, how), ColorController::Block),
                                  colours.Surface(Blocks::MarksLook(which, how), ColorController::Block),
                                  Blocks::RoadLight(which, how)};
        }
}

Ref<SceneObject> blockBody::Make(BlockKind kind, const Ref<ColorController>& colours, const Ref<SceneObject>& below) {
    auto block = SceneObject::New(std::string(Names::Of(kind)), below);
    // The finished block is returned inactive, so the caller decides when it appears.
    block->SetActive(false);
    auto mesh = SceneObject::New("mesh", block);
    mesh->scale = Blocks::rootScale;
    SceneObject::New("meshRenderer", mesh)->Add<MeshRenderer>();
    SceneObject::New("marks", mesh)->Add<MeshRenderer>();
    // The light is a child of the block and not of the mesh, so it stays in place while the mesh
    // rises or dips.
    auto light = SceneObject::New("light", block);
    const vec3 size = Blocks::WorldSize(kind);
    auto& glow = light->Add<GlowGroup>();
    glow.glows = {Glow::Lying({0, -2.14f, 0}, {size.x * 0.82f, size.z * 0.95f + 0.6f}, Role::Block, lightStrength)};
    glow.colours = colours;
    block->Add<blockBody>();
    return block;
}

void blockBody::Lay(const BlockLooks& all, BlockKind its) {
    // Only a pointer is kept, so `all` must outlive the block. It and the kind are set before
    // Show, which needs both.
    looks = &all;
    kind = its;
    Show(BlockState::Rest);
    mesh->position = {0, -riseHeight, 0};
    mesh->MoveTo({}, riseSeconds);
    for (auto renderer : {meshRenderer, marks}) {
        renderer->colour.a = 0;
        Tween::To(*renderer, renderer->colour.a, 1, riseSeconds);
    }
    light->strength = 0;
    Tween::To(*light, light->strength, 1, riseSeconds);
}

void blockBody::Land(BlockState state) { Run(Press(state)); }

// The switch to the final look happens at the lowest point, after 0.125 s, and the mesh is back up
// after 0.25 s.
Routine blockBody::Press(BlockState state) {
    Show(BlockState::Pressed);
    co_await mesh->MoveTo({0, -pressDepth, 0}, pressSeconds);
    Show(state);
    co_await mesh->MoveTo({}, pressSeconds);
}

void blockBody::Fade() {
    for (auto renderer : {meshRenderer, marks}) Tween::To(*renderer, renderer->colour.a, 0, fadeSeconds);
    Tween::To(*light, light->strength, 0, fadeSeconds);
}

void blockBody::Show(BlockState state) {
    const BlockLooks::Look& look = looks->Of(kind, state);
    meshRenderer->mesh = look.body;
    meshRenderer->materials.assign(1, look.bodySurface);
    marks->mesh = look.marks;
    marks->materials.assign(1, look.marksSurface);
    // Needs the one glow that Make puts in. Its strength stays as it was.
    light->glows.front().colour = look.light;
}
