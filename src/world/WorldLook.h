#pragma once
#include "world/shapes/Look.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

enum class Weather { Clear, Snow, Petals, Leaves, Seeds, Bubbles, Rain, Confetti };

/// The fog, water and weather of a world, and some of its colours, from assets/worlds/worlds.json.
struct WorldLook {
    std::string name;
    /// Where the fog starts and where it is thickest, in units from the camera, then the strength and height of the
    /// mist.
    vec4 fog{60, 340, 0.25f, 7};
    float mirroring = 0.9f;      ///< strength of reflections in the water and on the road, 0 to 1
    float ripple = 1;            ///< strength of the ripples on the water, 0 to 1
    vec3 lightPath{0, 0.05f, 0}; ///< the sun's or moon's streak of light on the water: slope, width, strength
    Paint lightPathColour = Mix(Role::Fog, vec3(1), 0.25f);
    std::map<Role, vec3> fourthSky{};  ///< colours of the fourth scheme that differ from the first
    std::vector<Weather> weather{};    ///< weather of each scheme, then of the finale; empty if always clear
    Weather festival = Weather::Clear; ///< replaces clear weather in the first scheme during the winter festival
    std::vector<int> lightning{};      ///< schemes that start with lightning
    bool showsTune = false;            ///< shows the ribbons of TuneView
};

/// Where the camera of a level is, and what it sees.
struct LevelCamera {
    float fieldOfView = 64;                            ///< degrees from top to bottom
    float above = 11.5f, behind = 18.5f, tilt = 16.5f; ///< units above and behind a ball on its block, and degrees down
    float near = 0.5f, far = 700;
    float sideways = 0.4f; ///< how far the camera follows the ball sideways, 0 to 1
};

struct WorldLooks {
    LevelCamera camera;
    std::vector<WorldLook> worlds{};

    /// Returns the look of the world with this name, or of the first world if there is none.
    const WorldLook& Of(std::string_view name) const;

    static WorldLooks Read(); ///< reads assets/worlds/worlds.json
    /// Throws std::runtime_error if the text has faults.
    static WorldLooks Parse(std::string_view json);
};
