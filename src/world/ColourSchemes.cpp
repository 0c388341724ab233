/*
 * Reads the colour schemes of a world and applies the current mixture to the surroundings and to
 * the materials that `Surface` handed out. `BlendTo` and `StartFinale` only record the two ends of
 * a blend and its start; `OnFrame` then mixes them until the blend is complete. `Init` must come
 * before any change of scheme, because the index is taken modulo the number of schemes, which is 0
 * until then.
 */
#include "world/ColourSchemes.h"

#include "core/Messages.h"
#include "data/CsvReader.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/object/Register.h"
#include "engine/render/Frame.h"
#include "engine/store/Files.h"
#include "engine/time/Time.h"
#include "world/SchemeDrawing.h"

#include <fmt/format.h>

#include <algorithm>

REGISTER(ColourSchemes)

namespace {

constexpr float usualBlendSeconds = 0.6f;
constexpr size_t schemesInTable = 3;
constexpr float maxBeatLight = 0.28f, maxHeldLight = 0.3f; ///< extra brightness of the fog and the sky, as a fraction
constexpr vec3 goldenFog = Rgb(0xFFBE66), goldenSky = Rgb(0xF0884A),
               eveningSky = Rgb(0x3C1F5E); ///< colours that `evening` gives the fog and the sky

Global<Ref<ColourSchemes>> instance;

} // namespace

Ref<ColourSchemes> ColourSchemes::Instance() { return *instance; }

void ColourSchemes::OnCreate() { *instance = this; }

// The list itself holds one reference to each material, so a use count of 1 means that no caller
// needs it any more. Clearing these out at each call keeps the list from growing.
std::shared_ptr<Material> ColourSchemes::Surface(const Look& look, int order) {
    auto material = std::make_shared<Material>("solid");
    SchemeDrawing::Apply(*material, look, scheme);
    material->order = order;
    material->isTwoSided = true;
    // drops unused surfaces
    std::erase_if(surfaces, [](const ColouredMaterial& one) { return one.material.use_count() == 1; });
    surfaces.push_back({look, material});
    return material;
}

void ColourSchemes::Init(const WorldLook& look) {
    std::array<Scheme, schemesInTable + 1> columns; // the last one is the finale
    const std::string file = fmt::format("worlds/{}.txt", look.name);
    const auto table = Files::Read(Files::Assets(file));
    if (!table) Log::Warning("{}: the colours are missing, using black", file);
    const auto grid = CsvReader::ReadGrid(table.value_or(""), false);
    // Without a table the loop is skipped and the columns keep their initial colours.
    for (size_t number = 0; table && number < roleCount; ++number) {
        const auto role = Role(number);
        const auto name = Names::Of(role);
        if (role == Role::AccentHigh && !look.showsTune) continue; // only TuneView and its world use this colour
        int row = 0;
        while (row < grid.Height() && !Names::Same(grid.At(0, row), name)) ++row;
        // Column 0 holds the names of the roles, so scheme `i` is in column `i + 1` and the finale
        // in column 4.
        for (size_t i = 0; i < columns.size(); ++i) {
            const auto colour = Colour::Parse(grid.At(int(i) + 1, row));
            if (!colour) Log::Warning("{}: colour {} of {} is missing or unreadable, using white", file, i + 1, name);
            columns[i][role] = vec3(vec4(colour.value_or(Colour())));
        }
    }
    schemes.assign(columns.begin(), columns.end() - 1);
    finale = columns.back();
    // The fourth scheme is a copy of the first in which only the listed roles differ.
    if (!look.fourthSky.empty()) {
        schemes.push_back(schemes.front());
        for (const auto& [role, colour] : look.fourthSky) schemes.back()[role] = colour;
    }
    SwitchTo(0);
}

void ColourSchemes::SwitchTo(int index) {
    // Wraps around: with three schemes, index 3 is the first one again.
    current = index % int(schemes.size());
    isFinale = false;
    isBlending = false;
    // Lies far in the past, so that a sudden switch doesn't look like a recent blend to
    // `secondsSinceChange`.
    changedAt = -1000;
    Apply(schemes[size_t(current)]);
}

void ColourSchemes::BlendTo(int index, float speed) {
    current = index % int(schemes.size());
    isFinale = false;
    Blend(schemes[size_t(current)], speed);
    Messages::ChangeWeather(current);
}

void ColourSchemes::StartFinale(float speed) {
    isFinale = true;
    Blend(finale, speed);
}

void ColourSchemes::Blend(const Scheme& colours, float speed) {
    // Starts from the colours shown now, so a blend that interrupts another one doesn't jump.
    blendFrom = scheme;
    blendTo = colours;
    changedAt = Time::game;
    blendSeconds = usualBlendSeconds / speed;
    isBlending = true;
}

int ColourSchemes::BlendToNext(float speed) {
    BlendTo(current + 1, speed);
    return current;
}

float ColourSchemes::secondsSinceChange() const { return float(Time::game - changedAt); }

void ColourSchemes::OnFrame() {
    if (!isBlending) return;
    const float share = std::min(1.0f, secondsSinceChange() / blendSeconds);
    Scheme mixed;
    for (size_t i = 0; i < roleCount; ++i) mixed.colours[i] = glm::mix(blendFrom.colours[i], blendTo.colours[i], share);
    Apply(mixed);
    // Stops only after `share` 1 has been applied, so the blend ends exactly on its target.
    isBlending = share < 1;
}

void ColourSchemes::Apply(const Scheme& colours) {
    scheme = colours;
    ApplyAir();
    for (ColouredMaterial& one : surfaces) SchemeDrawing::Apply(*one.material, one.look, scheme);
}

void ColourSchemes::FollowSong(const SongLight::Moment& now) {
    songLight = now;
    // The song affects only the air, so the materials needn't be updated.
    ApplyAir();
}

// A full `evening` moves a colour 80% of the way to its golden one, and a full `lostLight` leaves
// 45% of the brightness. Both are plain fields, so a new value shows at the next call of
// `FollowSong` or `Apply`.
void ColourSchemes::ApplyAir() const {
    auto& around = Surroundings::Now();
    const auto airColour = [this](Role role, vec3 golden) {
        return glm::mix(scheme[role], golden, 0.8f * evening) * (1 - 0.55f * lostLight);
    };
    around.fog = airColour(Role::Fog, goldenFog) * (1 + maxBeatLight * songLight.beat);
    around.light = scheme[Role::Light];
    around.ground = scheme[Role::Ground];
    around.skyBottom = airColour(Role::SkyBottom, goldenSky) * (1 + maxHeldLight * songLight.held);
    around.skyTop = airColour(Role::SkyTop, eveningSky) * (1 + maxHeldLight * songLight.held);
}
