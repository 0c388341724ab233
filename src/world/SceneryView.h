#pragma once
#include "engine/render/Mesh.h"
#include "world/ColorController.h"
#include "world/WorldLook.h"
#include "world/shapes/Scenery.h"

/// Everything around the road: sky, water, the strip with its edges and lamps, far hills that go along with the
/// camera, and near things that stand again further ahead once they were passed.
class SceneryView final : public Component {
public:
    /// Once.
    void Build(const WorldLook& look, const Ref<ColorController>& colours);
    /// Where the camera is.
    void Follow(vec3 eye);

private:
    void ShowGround(const WorldLook& look);
    void ShowEdges();
    void ShowLamps(int world);
    void ShowPiece(const Piece& piece, const Ref<SceneObject>& below, bool isFar);
    Ref<SceneObject> Show(const Ref<SceneObject>& below, std::shared_ptr<const Mesh> mesh,
                          std::shared_ptr<Material> material, const Spot& spot);

    Ref<ColorController> colours;
    Ref<SceneObject> far, near, road;
};
