#pragma once
#include "engine/object/SceneObject.h"
#include "engine/render/Material.h"
#include "world/SongLight.h"
#include "world/WorldLook.h"

/// Holds the current colours of a world and updates every surface that follows them.
class ColourSchemes final : public Component {
public:
    Scheme scheme;   ///< a mixture of two schemes while they blend
    int current = 0; ///< index of the current scheme; doesn't change in the finale
    bool isFinale = false;
    float comboGold = 0; ///< how much of the world a long combo has turned gold, 0 to 1
    float evening = 0;   ///< how golden the sky is, 0 to 1
    float lostLight = 0; ///< how much light a broken combo has taken away, 0 to 1

    static Ref<ColourSchemes> Instance();

    /// Returns the number of schemes, not counting the finale.
    int count() const { return int(schemes.size()); }

    /// Reads the schemes of a world and shows the first one.
    void Init(const WorldLook& look);
    /// Switches to a scheme at once.
    void SwitchTo(int index);
    /// Blends to a scheme. `speed` 2 is twice as fast as usual.
    void BlendTo(int index, float speed = 1);

    /// Blends to the next scheme and returns its index.
    int BlendToNext(float speed = 1);
    /// Blends to the bright scheme that songs have from the last chorus on.
    void StartFinale(float speed = 1);

    /// Brightens the horizon with the beat and the sky with long notes. Blocks and the ball stay as they are.
    void FollowSong(const SongLight::Moment& now);

    /// Returns the seconds since the last blend started.
    float secondsSinceChange() const;

    /// The order in which surfaces are drawn. Near ones come first, so that whatever they hide needn't be drawn.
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
    /// Returns a new material whose colours follow the schemes.
    std::shared_ptr<Material> Surface(const Look& look, int order);

private:
    void OnCreate() override;
    void OnFrame() override;
    void Blend(const Scheme& colours, float speed);
    void Apply(const Scheme& colours);
    void ApplyAir() const;

    struct ColouredMaterial {
        Look look;
        std::shared_ptr<Material> material;
    };
    std::vector<ColouredMaterial> surfaces;
    std::vector<Scheme> schemes;
    Scheme finale, blendFrom, blendTo;
    SongLight::Moment songLight;
    double changedAt = -1000;
    float blendSeconds = 0;
    bool isBlending = false;
};
