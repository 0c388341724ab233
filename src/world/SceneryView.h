#pragma once
#include "engine/render/Renderer.h"
#include "world/ColourSchemes.h"
#include "world/OwnPictureView.h"
#include "world/shapes/Scenery.h"

/// Draws everything around the blocks: sky, water, the road's surface, edges and lamps, and the scenery. Far pieces
/// move along with the camera. Near ones come back further ahead once the camera has passed them.
class SceneryView final : public Renderer {
public:
    double time = 0;     ///< seconds, not counting pauses
    vec2 pulse{0};       ///< from BeatPulse::At
    int beatCount = 0;   ///< beats since the start of the run
    float alarm = 0;     ///< how red the edges of the road are, 0 to 1
    bool isHard = false; ///< leaves out pieces that would distract the player
    SongLight::Moment songLight;
    Ref<OwnPictureView> ownPicture; ///< hides everything but the road while it is shown

    void Build(const WorldLook& look, const Ref<ColourSchemes>& colours);
    void Remove(std::string_view name) {
        std::erase_if(pieces, [&](const Shown& shown) { return shown.piece.name == name; });
    }

    void Append(DrawList& list, const View& view) override;

private:
    /// A piece of the scenery, ready to draw at each of its spots.
    struct Shown {
        Piece piece;
        std::shared_ptr<const Mesh> mesh;
        std::shared_ptr<Material> surface, reflection; ///< `reflection` is nullptr if none is drawn
        float period = 0;     ///< repeats after this many units; 0 if it moves along with the camera
        bool isSmall = false; ///< only appears near the camera when the player wants few effects
        vec3 glowCentre{0};   ///< relative to its spot
        float glowReach = 0;  ///< how far its glows reach from `glowCentre`
        bool isLamp = false;
    };
    struct Surface {
        Mesh mesh;
        std::shared_ptr<Material> material;
    };

    void AddGround(const MeshData& mesh, const char* shader, ColourSchemes::Order order, const WorldLook& look);
    void AddPiece(Piece piece, ColourSchemes::Order order, float period);
    void FadeRoad(bool isFading);
    void DrawSpot(const Shown& shown, size_t spot, DrawList& list, const View& view) const;
    void DrawEdges(DrawList& list, const View& view) const;
    /// Returns how golden a long combo makes a light `ahead` units from the camera, 0 to 1.
    float GoldAt(float ahead) const;

    Ref<ColourSchemes> colours;
    Paint lightPathColour;
    std::vector<std::unique_ptr<Surface>> ground; ///< the sky, the water and finally the road
    std::vector<Shown> pieces;
    std::unique_ptr<Surface> edges;
};
