#pragma once
#include "engine/render/Renderer.h"

/// Shows the player's own image behind the road instead of the scenery, darkened so that the blocks stand out.
class OwnPictureView final : public Renderer {
public:
    bool isShown() const { return image && isWanted; }

    void Append(DrawList& list, const View& view) override;

protected:
    void OnCreate() override;

private:
    void Load(const std::string& file);

    std::shared_ptr<const Texture> image;
    std::shared_ptr<Material> surface;
    bool isWanted = false;
};
