#pragma once
#include "world/shapes/MeshBuilder.h"
#include "world/shapes/Scenery.h"

/// Parts that several worlds share.
namespace SceneryParts {

/// A row of hills. `from` and `to` are its ends along x. `heights` are evenly spaced and measured from the water.
/// Beyond `to`, which is visible only on wide screens, the hills are mirrored and then repeat.
struct Ridge {
    static constexpr int copies = 4;

    float from, to;
    std::vector<float> heights;

    /// Returns the height of the hills. `t` is 0 at `from`, 1 at `to` and `copies` at the outer end.
    float HeightAt(float t) const;
    vec3 Crest(float t) const { return {glm::mix(from, to, t), HeightAt(t), 0}; }
};

void AddRidge(MeshBuilder& builder, const Ridge& ridge, int steps = 40);

/// How far away hills, buildings or other distant pieces are, and how hazy that makes them.
struct Layer {
    float distance;   ///< units from the camera
    float haze;       ///< how much their colour fades into the fog, 0 to 1
    float mistHeight; ///< height of the mist at their foot
};

/// Turns a mesh into a distant piece with mist at its foot. `mist` is how thick the mist gets, 0 to 1.
Piece FarLayer(std::string_view name, MeshBuilder builder, const Layer& layer, float reflection, float mist = 0.9f);

/// Adds a copy of each spot further from the road, for wide screens.
std::vector<Spot> WithOuterCopies(std::vector<Spot> spots);

struct Cloud {
    float x, height, width, thickness;
};
/// Builds thin clouds with soft edges.
Piece Clouds(std::vector<Cloud> clouds, float alpha, const Paint& light = Mix(Role::SkyBottom, Role::Fog, 0.6f));

/// Returns the glow above the horizon. On the screen, it starts above the far end of the road, which would otherwise
/// look like a wall in front of it.
Glow Afterglow(float x, float width, float strength);

/// Builds stars from the height `lowest` up to `lowest + band`, enough for the widest screen.
Piece Stars(int count, float lowest, float strength, float band = 150);

/// Builds two shooting stars, which appear from time to time.
Piece ShootingStars();
/// Builds fireflies on both sides of the road.
Piece Fireflies();

Look NearLook(const Paint& glow = Role::Accent, float rim = 0.4f, float fog = 1);

} // namespace SceneryParts

/// Each function builds the scenery of one world.
Scenery EveningBay();
Scenery PaperLanterns();
Scenery PineRidge();
Scenery HarbourCranes();
Scenery SaltFlats();
Scenery CityTerraces();
Scenery AuroraFjord();
Scenery NightHills();
