#pragma once
#include "engine/render/Renderer.h"
#include "world/ColourSchemes.h"

/// Draws the weather of a world. Each colour scheme has its own weather, which fades in with the colours. Some blocks
/// start a shower. Nothing falls in front of the road, where it would hide the blocks.
class WeatherView final : public Renderer {
public:
    /// This value of `Messages::ChangeWeather` starts a shower, except in worlds with a fourth colour scheme.
    static constexpr int showerEvent = 3;

    double time = 0; ///< seconds, not counting pauses

    void Build(const WorldLook& look, const Ref<ColourSchemes>& colours);

    void Append(DrawList& list, const View& view) override;

private:
    void OnFrame() override;
    void OnEvent(int event);
    void Draw(Weather kind, float strength, DrawList& list, const View& view) const;
    void DrawRainRings(float strength, DrawList& list, const View& view) const;
    void DrawLightning(DrawList& list, const View& view) const;

    Ref<ColourSchemes> colours;
    std::vector<Weather> schemeWeather; ///< weather of each scheme, then of the finale
    Weather current = Weather::Clear, previous = Weather::Clear;
    std::vector<int> lightningSchemes;
    double changedAt = -1000, showerAt = -1000, lightningAt = -1000;
};
