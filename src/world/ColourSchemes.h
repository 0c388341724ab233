#pragma once
#include "engine/object/SceneObject.h"
#include "engine/render/Material.h"
#include "world/SongLight.h"
#include "world/WorldLook.h"

/// The colours of the level as they are now. Every surface that follows them comes from here.
class ColourSchemes final : public Component {
public:
    Scheme scheme; ///< may lie between two of the world's
    int current = 0;
    bool isFinale = false;
    float glory = 0;   ///< of the combo: a longer one gilds more of the world, at 1 all of it
    float evening = 0; ///< share of a golden one in the sky
    float lost = 0;    ///< the share of the light that a broken combo takes

    static Ref<ColourSchemes> Instance();

    /// How many schemes the world has besides that of the finale.
    int count() const { return int(schemes.size()); }

    /// Reads the schemes of a world.
    void Init(const WorldLook& look);
    /// Takes one of them at once.
    void SwitchTo(int index);
    /// Blends to another of them, so many times as fast as usual.
    void BlendTo(int index, float speed = 1);

    /// Blends to the next one in turn, and tells which.
    int BlendToNext(float speed = 1);
    /// Blends to the bright one that only the end of a song has.
    void StartFinale(float speed = 1);

    /// The horizon flares up with the beat, and long tones make the sky brighter. Blocks and ball keep their light.
    void Hear(const SongLight::Moment& now);

    /// Seconds since the last change began.
    float sinceChange() const;

    /// What hides much is drawn first.
    enum Order {
        Ball = 10,
        Block = 20,
        Edge = 30,
        Near = 40,
        Road = 50,
        Far = 60,
        Sky = 100,
        Water = 110,
        Cloud = 120,
        Mirror = 130,
        Line = 140
    };
    std::shared_ptr<Material> Surface(const Look& look, int order);

private:
    void OnCreate() override;
    void OnFrame() override;
    void Blend(const Scheme& colours, float speed);
    void Apply(const Scheme& colours);
    void ApplyAir() const;

    struct Dressed {
        Look look;
        std::shared_ptr<Material> material;
    };
    std::vector<Dressed> surfaces;
    std::vector<Scheme> schemes;
    Scheme finale, from, to;
    SongLight::Moment heard;
    double changed = -1000;
    float blendSeconds = 0;
    bool blends = false;
};
