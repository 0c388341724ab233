#pragma once
#include "engine/render/MeshRenderer.h"
#include "world/GlowGroup.h"
#include "world/shapes/Blocks.h"

/// How each kind of block looks in each state, made once for a level.
class BlockLooks {
public:
    struct Look {
        std::shared_ptr<const Mesh> body, marks;
        std::shared_ptr<Material> bodySurface, marksSurface;
        Paint light;
    };
    explicit BlockLooks(ColorController& colours);
    const Look& Of(BlockKind kind, BlockState state) const { return looks[size_t(kind)][size_t(state)]; }

private:
    std::array<std::array<Look, 3>, 9> looks;
};

/// One block on the road: it goes down and up again under the ball, and shows how the landing was.
class blockBody final : public Component {
public:
    Ref<SceneObject> mesh; ///< moves; the root stands still
    Ref<MeshRenderer> meshRenderer, marks;
    Ref<GlowGroup> light;
    FIELDS(mesh, meshRenderer, marks, light)

    /// An object of that kind for the pool.
    static Ref<SceneObject> Make(BlockKind kind, const Ref<ColorController>& colours, const Ref<SceneObject>& below);

    /// As new: it rises out of the road.
    void Lay(const BlockLooks& looks, BlockKind kind);
    void Land(BlockState state);
    void Fade();

private:
    void Show(BlockState state);
    Routine Press(BlockState state);

    const BlockLooks* looks = nullptr;
    BlockKind kind{};
};
