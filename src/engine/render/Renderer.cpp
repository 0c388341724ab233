#include "engine/render/Renderer.h"

#include "engine/base/Global.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Time.h"

static Global<std::vector<Renderer*>> renderers;

const std::vector<Renderer*>& Renderer::All() { return *renderers; }

void Renderer::OnEnable() { renderers->push_back(this); }
void Renderer::OnDisable() { std::erase(*renderers, this); }

Material& Renderer::Shared(size_t slot) {
    if (materials.size() <= slot) materials.resize(slot + 1);
    if (!materials[slot]) materials[slot] = std::make_shared<Material>("solid");
    return *materials[slot];
}

Material& Renderer::Own(size_t slot) {
    Shared(slot);
    if (ownMaterials.size() <= slot) ownMaterials.resize(slot + 1);
    if (ownMaterials[slot] != materials[slot].get()) {
        materials[slot] = materials[slot]->Copy();
        ownMaterials[slot] = materials[slot].get();
    }
    return *materials[slot];
}

const Material& Renderer::MaterialOr(size_t slot, const Material& usual) const {
    return slot < materials.size() && materials[slot] ? *materials[slot] : usual;
}

bool Renderer::wasSeen() const { return seenUntilFrame && Time::frame <= seenUntilFrame; }
void Renderer::MarkAsSeen() { seenUntilFrame = Time::frame + 1; }

bool Renderer::IsInInterface() const {
    for (Ref<SceneObject> one = &object(); one; one = one->parent())
        if (one->placing) return true;
    return false;
}
