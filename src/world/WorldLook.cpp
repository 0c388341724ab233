/*
 * Turns the JSON text of the worlds into WorldLooks. Parse reads the camera and then each world.
 * Keys read with at() are required, while the others have defaults. A missing required key, a
 * wrong type or an unknown name throws, and Parse throws the fault again with the file's name in
 * front. A parsed result has at least one world, on which Of relies for its fallback.
 */
#include "world/WorldLook.h"

#include "engine/base/Colour.h"
#include "engine/base/Log.h"
#include "engine/base/Names.h"
#include "engine/store/Files.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>

namespace {

using nlohmann::json;

/// Reads a vector from an array of the same length. If the key is missing, the vector keeps its value.
template <class Vector>
void Read(const json& from, const char* key, Vector& vector) {
    if (!from.contains(key)) return;
    // An array that is too short throws here.
    const auto numbers = from.at(key).get<std::array<float, size_t(Vector::length())>>();
    for (int i = 0; i < Vector::length(); ++i) vector[i] = numbers[size_t(i)];
}

template <class T>
T ReadName(const std::string& name) {
    const auto found = Names::Find<T>(name);
    if (!found) throw std::runtime_error(fmt::format("\"{}\" is unknown", name));
    return *found;
}

WorldLook ReadWorld(const json& from) {
    WorldLook world{.name = from.at("name"), .mirroring = from.at("mirroring"), .ripple = from.at("ripple")};
    Read(from, "fog", world.fog);
    Read(from, "lightPath", world.lightPath);
    if (from.contains("lightPathRole")) world.lightPathColour = ReadName<Role>(from.at("lightPathRole"));
    for (const json& weather : from.value("weather", json::array()))
        world.weather.push_back(ReadName<Weather>(weather));
    world.festival = ReadName<Weather>(from.value("festival", "Clear"));
    world.lightning = from.value("lightning", std::vector<int>());
    world.showsTune = from.value("showsTune", false);
    // Needs a name of its own: items() refers to the object, and a temporary could be gone before
    // the loop runs.
    const json fourthSky = from.value("fourthSky", json::object());
    for (const auto& [role, colour] : fourthSky.items())
        world.fourthSky[ReadName<Role>(role)] = vec3(vec4(Colour::Parse(colour.get<std::string>()).value()));
    return world;
}

LevelCamera ReadCamera(const json& from) {
    return {.fieldOfView = from.at("fieldOfView"),
            .above = from.at("above"),
            .behind = from.at("behind"),
            .tilt = from.at("tilt"),
            .near = from.at("near"),
            .far = from.at("far"),
            .sideways = from.at("sideways")};
}

} // namespace

WorldLooks WorldLooks::Read() { return Parse(Files::Read(Files::Assets("worlds/worlds.json")).value_or("")); }

WorldLooks WorldLooks::Parse(std::string_view text) {
    try {
        // With the first true, faults in the syntax throw instead of giving a discarded value.
        const json whole = json::parse(text, nullptr, true, true); // allows comments
        WorldLooks looks{.camera = ReadCamera(whole.at("camera"))};
        for (const json& world : whole.at("worlds")) looks.worlds.push_back(ReadWorld(world));
        // Of calls front(), which an empty list does not allow.
        if (looks.worlds.empty()) throw std::runtime_error("there are no worlds");
        return looks;
    } catch (const std::exception& fault) {
        throw std::runtime_error(fmt::format("worlds.json: {}", fault.what()));
    }
}

// The result refers to an element of worlds, so it must not be used after this object is gone or
// the list has changed.
const WorldLook& WorldLooks::Of(std::string_view name) const {
    const auto found = std::ranges::find(worlds, name, &WorldLook::name);
    if (found != worlds.end()) return *found;
    Log::Warning("worlds.json: {} is missing, using {}", name, worlds.front().name);
    return worlds.front();
}
