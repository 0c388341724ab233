#pragma once
#include "world/shapes/Look.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

enum class Weather { Clear, Snow, Petals, Leaves, Seeds, Bubbles, Rain, Confetti };

/// How one world is seen, apart from its shapes and its schemes: what assets/worlds/worlds.json tells.
struct WorldLook {
    int id = 0;
    std::string theme;
    vec4 fog{60, 340, 0.25f, 7}; ///< near, far, strength and height of the mist
    float mirroring = 0.9f;      ///< of the water
    float ripple = 1;
    vec3 lightPath{0, 0.05f, 0}; ///< streak on the water: aside per distance, width, strength
    Paint lightPathColour = Mix(Role::Fog, vec3(1), 0.25f);
    std::map<Role, vec3> fourthSky{};  ///< what a fourth sky changes in the first scheme
    std::vector<Weather> weather{};    ///< one for each scheme, the last for the finale; none: always clear
    Weather festival = Weather::Clear; ///< from the first sky while the winter festival lasts
    std::vector<int> lightning{};      ///< schemes that begin with it
    bool showsTune = false;            ///< ribbons of light beside the road
};

/// Where the picture of a level is taken from.
struct LevelCamera {
    float fieldOfView = 64; ///< vertical, degrees
    float above = 11.5f, behind = 18.5f, tilt = 16.5f;
    float near = 0.5f, far = 700;
    float sideways = 0.4f; ///< share of the camera node's x
};

struct WorldLooks {
    LevelCamera camera;
    std::vector<WorldLook> worlds{};

    /// An unknown world looks like the first one.
    const WorldLook& Of(int world) const;

    static WorldLooks Read(); ///< the game's own
    /// Throws when the text is not what the game writes.
    static WorldLooks Parse(std::string_view json);
};
