#pragma once
#include "core/Values.h"
#include "engine/render/Renderer.h"
#include "world/RoadItems.h"

/// The `blue` effects are for good landings, the `yellow` ones for perfect landings and traps. The caller of
/// `PlayEffect` chooses the actual colour.
enum class HitEffectType {
    SE_death,
    SE_hit_normal_blue,
    SE_hit_normal_yellow,
    SE_hit_small_long_blue,
    SE_hit_small_long_yellow,
    SE_hit_half_blue,
    SE_charge_burst_blue,
    SE_hit_half_yellow,
    SE_charge_burst_yellow,
    SE_hit_long_blue,
    SE_hit_long_yellow,
    NewBall
};

/// Draws short effects: rings on the road, sparks, ink, and items as the ball collects them.
class HitEffectManager final : public Renderer {
public:
    bool hasFewSparks = false;
    static inline Value<bool> drawsInk{false}; ///< draws effects in ink instead of light

    void Init(const RoadItems& items);

    /// Starts an effect at `place`. Its ring is on the road below. `isPrecise` adds a second ring.
    void PlayEffect(HitEffectType type, vec3 place, vec3 colour, bool isPrecise = false);
    /// Shows a collected item, which rises and shrinks.
    void Collect(Item item, vec3 place);
    void Clear();

    void Append(DrawList& list, const View& view) override;

private:
    struct Effect {
        double startedAt = -1000;
        HitEffectType type{};
        vec3 place{0}, colour{1};
        bool isPrecise = false;
        std::optional<Item> collected{};
    };
    void Start(const Effect& effect);
    void Draw(const Effect& effect, DrawList& list) const;
    void DrawItem(const Effect& effect, DrawList& list) const;

    const RoadItems* items = nullptr;
    std::array<Effect, 32> effects; ///< a new effect replaces the oldest
    size_t oldest = 0;              ///< index into `effects`
};
