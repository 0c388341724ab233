/*
 * Keeps the list of enabled renderers, which each one joins and leaves by itself. An object
 * belongs to the interface if it or any ancestor has `placing`.
 */
#include "engine/render/Renderer.h"

#include "engine/base/Global.h"
#include "engine/object/SceneObject.h"

static Global<std::vector<Renderer*>> renderers;

const std::vector<Renderer*>& Renderer::All() { return *renderers; }

void Renderer::OnEnable() { renderers->push_back(this); }
void Renderer::OnDisable() { std::erase(*renderers, this); }

bool Renderer::IsInInterface() const {
    for (Ref<SceneObject> one = &object(); one; one = one->parent())
        if (one->placing) return true;
    return false;
}
