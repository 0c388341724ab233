/*
 * Loads three colour schemes of a world and blends between them. `Surface` remembers each material
 * together with its look, and `Apply` passes every new mixture to the surroundings and to all
 * these materials.
 */
#include "world/ColorController.h"

#include "data/CsvReader.h"
#include "engine/render/Frame.h"
#include "engine/store/Files.h"
#include "world/SchemeDrawing.h"

REGISTER(ColorController)

static constexpr float blendSeconds = 0.6f;

std::shared_ptr<Material> ColorController::Surface(const Look& look, int order) {
    auto material = std::make_shared<Material>("solid");
    SchemeDrawing::Dress(*material, look, scheme);
    material->order = order;
    material->twoSided = true;
    surfaces.push_back({look, material});
    return material;
}

std::shared_ptr<Material> ColorController::Mirrored(Look look, float strength) {
    look.alpha = strength;
    auto material = Surface(look, Mirror);
    material->hides = true;
    return material;
}

void ColorController::Init(int world) {
    const auto table = Files::Read(Files::Assets(fmt::format("worlds/{}.txt", world))).value_or("");
    for (const auto& row : CsvReader::SplitCsvGrid(table, false).rows) {
        const auto role = row.empty() ? std::nullopt : Names::Find<Role>(row[0]);
        // The first cell names the role and the colours start in the fourth, so the schemes come
        // from cells 3, 4 and 5. Rows with an unknown role are skipped.
        for (size_t i = 0; role && i < schemes.size() && i + 3 < row.size(); ++i)
            schemes[i][*role] = vec3(vec4(Colour::Parse(row[i + 3]).value_or(Colour())));
    }
    currentColorId = 0;
    Apply(schemes[0]);
}

void ColorController::StartChangeColor(int index) {
    currentColorId = index % int(schemes.size());
    // Blends from a copy, because `Apply` overwrites `scheme` at every step. The target is looked
    // up through `currentColorId` each time.
    Tween::Value<float>(
        0, 1, blendSeconds,
        [this, from = std::make_unique<Scheme>(scheme)](float share) {
            Scheme mixed;
            for (size_t i = 0; i < roleCount; ++i)
                mixed.colours[i] = glm::mix(from->colours[i], schemes[size_t(currentColorId)].colours[i], share);
            Apply(mixed);
        },
        this);
}

void ColorController::Apply(const Scheme& colours) {
    scheme = colours;
    auto& around = Surroundings::Now();
    around.fog = scheme[Role::Fog];
    around.light = scheme[Role::Light];
    around.ground = scheme[Role::Ground];
    around.skyBottom = scheme[Role::SkyBottom];
    around.skyTop = scheme[Role::SkyTop];
    for (Dressed& one : surfaces) {
        // Keeps the draw order given to `Surface`, whatever `Dress` does to the material.
        int order = one.material->order;
        SchemeDrawing::Dress(*one.material, one.look, scheme);
        one.material->order = order;
    }
}
