#pragma once
#include "engine/render/Renderer.h"
#include "world/ColourSchemes.h"

/// What falls, drifts and rises in the air of a world. Each scheme has its own weather; it changes softly with the
/// colours. A marked block calls a shower. It keeps away from the road, so that nobody has to look through it.
class WeatherView final : public Renderer {
public:
    double time = 0; ///< of the world: it stands still in a pause

    void Build(const WorldLook& look, const Ref<ColourSchemes>& colours);

    void Append(DrawList& list, const View& view) override;

private:
    void OnFrame() override;
    void Hear(int event);
    void Draw(Weather kind, float strength, DrawList& list, const View& view) const;
    void DrawDrops(float strength, DrawList& list, const View& view) const;
    void DrawLightning(DrawList& list, const View& view) const;

    Ref<ColourSchemes> colours;
    std::vector<Weather> schemes; ///< one for each, the last for the finale
    Weather now = Weather::Clear, before = Weather::Clear;
    std::vector<int> flashes; ///< schemes that begin with lightning
    double changed = -1000, showerBegan = -1000, flashed = -1000;
};
