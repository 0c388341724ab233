#pragma once
#include "engine/render/Particles.h"
#include "ui/Pop.h"
#include "ui/UIItemBase.h"

/// A present. Closed, its lid trembles; opened, it gives light.
class Present final : public UIItemBase {
public:
    Ref<Pop> light, lid;
    Ref<Particles> sparks;
    FIELDS(light, lid, sparks)

    void Open();
    void Close();
};
