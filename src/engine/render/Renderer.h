#pragma once
#include "engine/object/Component.h"
#include "engine/render/DrawList.h"
#include "engine/render/View.h"

/// Base of all components that draw something in 3D, such as balls, particles and trails.
///
/// Cameras draw the objects in the world. Objects that are part of the interface are drawn with it, in the order of the
/// tree.
class Renderer : public Component {
public:
    Colour colour;
    FIELDS(colour)

    /// Adds to the list whatever this component draws in this view.
    virtual void Append(DrawList& list, const View& view) = 0;

    /// Returns all running renderers, in the order in which they started.
    static const std::vector<Renderer*>& All();
    bool IsInInterface() const;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
