#pragma once
#include "engine/render/Renderer.h"

/// The player's own picture, as large as the screen and behind everything. It is dark, so that the road can be read.
class BackgroundSpriteSetter final : public Renderer {
public:
    bool isShown() const { return picture && on; }

    void Append(DrawList& list, const View& view) override;

protected:
    void OnCreate() override;

private:
    void Read(const std::string& file);

    std::shared_ptr<const Texture> picture;
    bool on = false;
};
