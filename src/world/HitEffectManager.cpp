/*
 * Keeps up to 32 short effects in a ring buffer and draws each from its age in game time, so
 * nothing moves or removes them between frames. PlayEffect and Collect both go through Start,
 * which stamps the time and overwrites the oldest slot. Append skips effects that are 0.8 seconds
 * old or more and sends the others to DrawItem if they hold a collected item, otherwise to Draw,
 * which shows light or ink. Init has to come before a collected item is drawn, because DrawItem
 * uses the pointer that it stores.
 */
#include "world/HitEffectManager.h"

#include "core/Settings.h"
#include "engine/base/Ease.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/Scenery.h"

REGISTER(HitEffectManager)

namespace {

/// The size and strength of each part of an effect.
struct Recipe {
    vec2 ring; ///< final radius, across and along the road
    float strength;
    // At most 16, because AddSparks and AddInk take this many entries from the front of the array
    // of 16.
    int sparks = 0;
    float columnHeight = 0; ///< 0 for no column of light
};

// Good landings differ from perfect ones of the same shape only in strength and in having no
// sparks.
Recipe RecipeOf(HitEffectType type) {
    constexpr float perfect = 0.85f, good = 0.3f;
    switch (type) {
    case HitEffectType::SE_death: return {{5, 4.4f}, 0.8f, 14};
    case HitEffectType::SE_hit_normal_blue: return {{3.9f, 3.5f}, good};
    case HitEffectType::SE_hit_normal_yellow: return {{3.9f, 3.5f}, perfect, 12};
    case HitEffectType::SE_hit_small_long_blue: return {{4.9f, 3}, good};
    case HitEffectType::SE_hit_small_long_yellow: return {{4.9f, 3}, perfect, 12};
    case HitEffectType::SE_hit_half_blue: return {{2.7f, 2.5f}, good};
    case HitEffectType::SE_hit_half_yellow: return {{2.7f, 2.5f}, perfect, 8};
    case HitEffectType::SE_hit_long_blue: return {{8.2f, 4}, good};
    case HitEffectType::SE_hit_long_yellow: return {{8.2f, 4}, perfect, 16};
    case HitEffectType::SE_charge_burst_blue: return {{3.9f, 3.5f}, good, 0, 4};
    case HitEffectType::SE_charge_burst_yellow: return {{3.9f, 3.5f}, perfect, 12, 4};
    case HitEffectType::NewBall: return {{4.4f, 4}, 0.8f, 16, 7};
    }
    // Only a value outside the enumerators gets here. Its recipe has no strength, sparks or
    // column, so it adds no light.
    return {};
}

constexpr float ringSeconds = 0.35f, sparkSeconds = 0.6f, columnSeconds = 0.4f, riseSeconds = 0.25f;
constexpr float outerRingDelaySeconds = 0.09f;
// Must outlast every part, or Append would cut it off: sparks take 0.6 seconds and the delayed
// outer ring ends after 0.09 + 0.35 = 0.44. Ink uses the full 0.8.
constexpr float effectSeconds = 0.8f;

// `direction` is an angle in radians, and `reach` is a factor on the distance that the recipe
// gives.
struct Spark {
    float direction, reach, height, size;
};

// The fixed seed gives all effects the same pattern. Angles advance by 0.7 radians plus up to 0.5,
// so the first eight already go most of the way round and a smaller count still looks like a full
// burst.
const std::array<Spark, 16>& Sparks() {
    static const auto all = [] {
        std::array<Spark, 16> sparks;
        RandomSource random(7);
        for (size_t i = 0; i < sparks.size(); ++i)
            sparks[i] = {0.7f * float(i) + random.Between(0.0f, 0.5f), random.Between(0.75f, 1.15f),
                         random.Between(0.6f, 2.2f), random.Between(0.16f, 0.32f)};
        return sparks;
    }();
    return all;
}

void AddRing(DrawList& list, vec3 place, vec2 radius, vec3 colour, float time) {
    // The outer ring passes a negative time until its delay is over.
    if (time < 0 || time >= ringSeconds) return;
    const float progress = time / ringSeconds, grown = glm::mix(0.26f, 1.0f, Ease::At(Ease::OutQuad, progress));
    Glows::Ring(list, place, {radius.x * grown, 0, 0}, {0, 0, radius.y * grown},
                colour * (1 - Ease::At(Ease::InQuad, progress)));
}

void AddSparks(DrawList& list, vec3 place, int count, float reach, vec3 colour, float time) {
    const float progress = time / sparkSeconds;
    if (progress >= 1) return;
    // `count` must not exceed 16, since `first` doesn't check it.
    for (const Spark& spark : std::span(Sparks()).first(size_t(count))) {
        const float out = glm::mix(1.2f, reach * spark.reach, Ease::At(Ease::OutCubic, progress));
        // The middle term is an arc that peaks at `height` halfway, and the last one pulls the
        // spark down. With a height of 1 it is at 0.2 + 1 - 0.3 = 0.9 halfway and ends at -1,
        // below where it began.
        const float up = 0.2f + 4 * spark.height * progress * (1 - progress) - 1.2f * progress * progress;
        const float size = spark.size * (1 - progress * progress);
        const vec3 offset(std::cos(spark.direction) * out, up, 0.75f * std::sin(spark.direction) * out);
        Glows::Disc(list, place + offset, {size, 0, 0}, {0, size, 0}, colour);
    }
}

/// Adds a soft column of light above the block. The column gets thinner until it disappears.
void AddColumn(DrawList& list, vec3 foot, float height, vec3 colour, float time) {
    const float progress = time / columnSeconds;
    if (progress >= 1) return;
    const float width = 2 * (1 - progress);
    Glows::Disc(list, foot + vec3(0, 0.6f * height, 0), {width, 0, 0}, {0, 0.65f * height, 0}, colour * (1 - progress));
}

/// Adds a ring of ink on the road with drops around it. They dry and fade.
void AddInk(DrawList& list, vec3 place, const Recipe& recipe, float progress) {
    const float spread = Ease::At(Ease::OutCubic, progress), wet = 0.7f * recipe.strength * (1 - progress);
    const vec3 onRoad(place.x, roadHeight + 0.12f, place.z);
    const auto add = [&](vec3 middle, vec2 radius, float hole) {
        SchemeDrawing::AddFlatShape(list, middle, {radius.x, 0, 0}, {0, 0, radius.y}, vec4(wet), hole, 1.6f);
    };
    // The ring of ink spreads from 0.4 to 0.9 of the recipe's radius, while the drops start in the
    // middle and move outwards. Good landings have no sparks, so they leave no drops.
    add(onRoad, recipe.ring * (0.4f + 0.5f * spread), 0.4f);
    for (const Spark& spark : std::span(Sparks()).first(size_t(recipe.sparks))) {
        const vec2 out = recipe.ring * spark.reach * spread;
        add(onRoad + vec3(std::cos(spark.direction) * out.x, 0, std::sin(spark.direction) * out.y),
            vec2(1.8f * spark.size), 0);
    }
}

} // namespace

void HitEffectManager::Init(const RoadItems& roadItems) {
    items = &roadItems;
    // Fills the static array now, so that the first landing doesn't have to.
    Sparks();
}

void HitEffectManager::PlayEffect(HitEffectType type, vec3 place, vec3 colour, bool isPrecise) {
    Start({.type = type, .place = place, .colour = colour, .isPrecise = isPrecise});
}

// `type` keeps its default, which is never read, because Append checks `collected` first.
void HitEffectManager::Collect(Item item, vec3 place) { Start({.place = place, .collected = item}); }

// Empty effects have a start time of -1000, so they count as long over. `oldest` can stay, since
// all slots are equal now.
void HitEffectManager::Clear() { effects.fill({}); }

void HitEffectManager::Start(const Effect& effect) {
    effects[oldest] = effect;
    // Set after the copy, which would otherwise bring in the default time of -1000.
    effects[oldest].startedAt = Time::game;
    oldest = (oldest + 1) % effects.size();
}

void HitEffectManager::Append(DrawList& list, const View&) {
    for (const Effect& effect : effects) {
        if (Time::game - effect.startedAt >= effectSeconds) continue;
        effect.collected ? DrawItem(effect, list) : Draw(effect, list);
    }
}

void HitEffectManager::Draw(const Effect& effect, DrawList& list) const {
    const Recipe recipe = RecipeOf(effect.type);
    // Ink returns early, so it ignores the colour, the second ring, the column and the settings
    // for fewer sparks.
    if (drawsInk) return AddInk(list, effect.place, recipe, float(Time::game - effect.startedAt) / effectSeconds);
    const auto time = float(Time::game - effect.startedAt);
    const vec3 onRoad(effect.place.x, roadHeight + 0.12f, effect.place.z);
    // At a height of 1.5 the rings have half their strength, and from 3 up none. Sparks and column
    // keep theirs.
    const float nearness = glm::clamp(1 - effect.place.y / 3, 0.0f, 1.0f); // high landings light the road less
    const vec3 ring = effect.colour * (recipe.strength * nearness);
    AddRing(list, onRoad, recipe.ring, ring, time);
    if (effect.isPrecise) AddRing(list, onRoad, recipe.ring * 1.25f, ring * 0.8f, time - outerRingDelaySeconds);
    // LevelWorld starts this effect when the ball is at or below the road, so its sparks must
    // start on the road to be seen.
    const bool isFall = effect.type == HitEffectType::SE_death;
    const int sparks = hasFewSparks || Settings::hasFewEffects ? recipe.sparks / 2 : recipe.sparks;
    AddSparks(list, isFall ? onRoad : effect.place, sparks, 0.85f * recipe.ring.y + 0.6f,
              glm::mix(effect.colour, Colours::white, 0.4f), time);
    if (recipe.columnHeight > 0) AddColumn(list, effect.place, recipe.columnHeight, effect.colour, time);
}

void HitEffectManager::DrawItem(const Effect& effect, DrawList& list) const {
    const float progress = float(Time::game - effect.startedAt) / riseSeconds;
    if (progress >= 1) return;
    const Item item = *effect.collected;
    const vec3 place = effect.place + vec3(0, 1.5f * Ease::At(Ease::OutQuad, progress), 0);
    // The item rises by up to 1.5 units and shrinks to nothing within `riseSeconds`, so it needs
    // no fading.
    items->Draw(list, item, place, 0.8f * (1 - progress), 240 * progress);
    const vec3 light = RoadItems::LightOf(item) * (1 - progress);
    for (int ray = 0; ray < 5; ++ray) {
        // Five rays, 72 degrees apart and the first pointing up, form a star. It stays at the
        // place of collection while the item rises out of it.
        const float turn = glm::radians(90.0f + 72 * float(ray)), reach = 0.8f + 1.4f * progress;
        const vec3 out(std::cos(turn), std::sin(turn), 0), across(-out.y, out.x, 0);
        Glows::Disc(list, effect.place + out * reach, across * 0.22f, out * 0.9f, light);
    }
}
