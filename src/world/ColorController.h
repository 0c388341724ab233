#pragma once
#include "engine/object/SceneObject.h"
#include "engine/render/Material.h"
#include "world/shapes/Look.h"

/// The colours of the level as they are now. Every surface that follows them comes from here.
class ColorController final : public Component {
public:
    Scheme scheme; ///< may lie between two of the world's

    /// Reads the world's schemes and takes the first.
    void Init(int world);
    /// Blends to another of them.
    void StartChangeColor(int index);
    int currentColorId = 0;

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
    /// As the water shows it.
    std::shared_ptr<Material> Mirrored(Look look, float strength);

private:
    void Apply(const Scheme& colours);

    struct Dressed {
        Look look;
        std::shared_ptr<Material> material;
    };
    std::vector<Dressed> surfaces;
    std::array<Scheme, 3> schemes;
};
