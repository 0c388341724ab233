#pragma once
#include "engine/render/Renderer.h"
#include "world/ColorController.h"

/// What falls, drifts and rises in the air of a world. Each scheme has its own weather; it changes softly with the
/// colours. It keeps away from the road, so that nobody has to look through it.
class WeatherView final : public Renderer {
public:
    void Build(const WorldLook& look, const Ref<ColorController>& colours);

    void Append(DrawList& list, const View& view) override;

private:
    void OnFrame() override;
    void Draw(Weather kind, float strength, DrawList& list, const View& view) const;

    Ref<ColorController> colours;
    std::vector<Weather> schemes; ///< one for each, the last for the finale
    Weather now = Weather::Clear, before = Weather::Clear;
    double changed = -1000;
};
