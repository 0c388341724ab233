#pragma once
#include "core/Values.h"
#include "engine/render/Renderer.h"
#include "world/RoadItems.h"

/// Blue ones answer a good landing, yellow ones a perfect one.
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
    ShowAs
};

/// The short lights of a level: rings on the road, sparks, drops, and what becomes of collected things. Each is only a
/// place and a beginning; everything else follows from the time.
class HitEffectManager final : public Renderer {
public:
    bool isCalm = false;                    ///< half as many sparks
    static inline Value<bool> inInk{false}; ///< brushed instead of lit

    void Init(const RoadItems& items);

    /// `place` lies on top of the block. A very precise landing has a second ring.
    void PlayEffect(HitEffectType type, vec3 place, vec3 colour, bool precise = false);
    /// A collected thing rises and is gone.
    void Collect(Item item, vec3 place);
    void Clear();

    void Append(DrawList& list, const View& view) override;

private:
    struct Effect {
        double begun = -1000;
        HitEffectType type{};
        vec3 place{0}, colour{1};
        bool precise = false;
        std::optional<Item> collected{};
    };
    void Begin(const Effect& effect);
    void Draw(const Effect& effect, DrawList& list) const;
    void DrawItem(const Effect& effect, DrawList& list) const;

    const RoadItems* items = nullptr;
    std::array<Effect, 32> effects; ///< the oldest makes room for the next
    size_t next = 0;
};
