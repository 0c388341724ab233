#pragma once
#include "engine/render/Particles.h"
#include "ui/Pop.h"
#include "ui/UIItemBase.h"

/// A gift box. Its lid trembles while it is closed, and light comes out when it opens.
class Present final : public UIItemBase {
public:
    Ref<Pop> light, lid;
    Ref<Particles> sparks;
    FIELDS(light, lid, sparks)

    void Open();
    void Close();
};
