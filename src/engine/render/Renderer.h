#pragma once
#include "engine/object/Component.h"
#include "engine/render/DrawList.h"
#include "engine/render/View.h"

/// Base of all components that draw something in 3D, such as meshes, particles and trails.
///
///     star.Get<MeshRenderer>()->colour.a = 0.5f;           // fades only this star
///     block.Get<MeshRenderer>()->materials[0] = gold;
///     block.Get<MeshRenderer>()->Own().Set("rim", 1);      // changes only this block
///     block.Get<MeshRenderer>()->Shared().Set("rim", 1);   // changes all objects with the same material
///
/// Cameras draw the objects in the world. Objects that are part of the interface are drawn with it, in the order of the
/// tree.
class Renderer : public Component {
public:
    std::vector<std::shared_ptr<Material>> materials;
    Colour colour;
    FIELDS(materials, colour)

    Material& Shared(size_t slot = 0);
    Material& Own(size_t slot = 0);

    /// True if this component was drawn in the last frame.
    bool wasSeen() const;

    /// Adds to the list whatever this component draws in this view.
    virtual void Append(DrawList& list, const View& view) = 0;

    /// Returns all running renderers, in the order in which they started.
    static const std::vector<Renderer*>& All();
    bool IsInInterface() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

    void MarkAsSeen();
    /// Returns the material of a slot, or `usual` if it has none.
    const Material& MaterialOr(size_t slot, const Material& usual) const;

private:
    std::vector<const Material*> ownMaterials; ///< the copies that `Own` has made, by slot
    uint64_t seenUntilFrame = 0;
};
