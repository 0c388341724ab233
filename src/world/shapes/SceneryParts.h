#pragma once
#include "world/shapes/MeshBuilder.h"
#include "world/shapes/Scenery.h"

/// What several worlds are made of.
namespace SceneryParts {

/// A silhouette beside the road: from x to x, with heights above the water at equal distances. Beyond its end, where
/// only wide windows look, it goes down to the water as it has come up, and all of it comes once more.
struct Ridge {
    static constexpr int whole = 4;

    float from, to;
    std::vector<float> heights;

    /// Smooth between the given heights; share from 0 to 1, and to `whole` for what lies beyond.
    float HeightAt(float share) const;
    vec3 Crest(float share) const { return {glm::mix(from, to, share), HeightAt(share), 0}; }
};

void AddRidge(MeshBuilder& builder, const Ridge& ridge, int steps = 40);

/// How far away a silhouette stands.
struct Layer {
    float distance;   ///< from the camera
    float air;        ///< share of the fog in its colour
    float mistHeight; ///< up to here its foot melts into mist
};

Piece FarLayer(std::string_view name, MeshBuilder builder, const Layer& layer, float mirror, float mist = 0.9f);

/// The same once more, further out: what only wide windows show from near.
std::vector<Spot> WithOutskirts(std::vector<Spot> spots);

struct Cloud {
    float x, height, width, thickness;
};
/// Thin ones, soft at all their edges.
Piece Clouds(std::vector<Cloud> clouds, float alpha, const Paint& light = Mix(Role::SkyBottom, Role::Fog, 0.6f));

/// Light above the horizon. It ends above the road's far end, which would stand before it like a wall.
Glow Afterglow(float aside, float width, float strength);

/// Stars from a height upwards, as wide as the widest window.
Piece Stars(int count, float lowest, float strength, float band = 150);

/// One now and then.
Piece ShootingStars();
/// Beside the road.
Piece Fireflies();

/// A near piece as most of them are lit.
Look NearLook(const Paint& glow = Role::Accent, float rim = 0.4f, float fog = 1);

} // namespace SceneryParts

/// One function for each world.
Scenery EveningBay();
Scenery PaperLanterns();
Scenery PineRidge();
Scenery HarbourCranes();
Scenery SaltFlats();
Scenery CityTerraces();
Scenery AuroraFjord();
Scenery NightHills();

/// Something large that comes by every half a minute, never at the beginning of a song.
std::vector<Piece> Visitors(int world);
