#pragma once
#include "engine/object/Component.h"
#include "engine/render/DrawList.h"
#include "engine/render/View.h"

/// What can be seen of an object: the base of everything that draws.
///
///     star.Get<MeshRenderer>()->colour.a = 0.5f;                      // this star alone, still in the common draw
///     block.Get<MeshRenderer>()->materials[0] = gold;
///     block.Get<MeshRenderer>()->Own().Set("rim", 1);                 // from here on it has a material of its own
///     block.Get<MeshRenderer>()->Shared().Set("rim", 1);              // everybody who has this one
///
/// Objects in the world are drawn by the cameras. What hangs below a rectangle of the interface is drawn by it, at its
/// place in the tree, through `Append`.
class Renderer : public Component {
public:
    std::vector<std::shared_ptr<Material>> materials;
    Colour colour;
    FIELDS(materials, colour)

    Material& Shared(size_t slot = 0);
    Material& Own(size_t slot = 0);

    /// A camera had it in view in the last frame.
    bool seen() const;

    /// Adds it to the list, if it is in view.
    virtual void Append(DrawList& list, const View& view) = 0;

    /// All that run now, in the order in which they came.
    static const std::vector<Renderer*>& All();
    bool InInterface() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

    void Seen();
    /// The material of that slot, or the usual one where none is set.
    const Material& Surface(size_t slot, const Material& usual) const;

private:
    std::vector<const Material*> own;
    uint64_t lastSeen = 0;
};
