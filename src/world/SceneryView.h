#pragma once
#include "engine/render/Renderer.h"
#include "world/BackgroundSpriteSetter.h"
#include "world/ColourSchemes.h"
#include "world/shapes/Scenery.h"

/// Everything around the road: sky, water, the strip with its edges and lamps, far hills that go along with the
/// camera, and near things that stand again further ahead once they were passed.
class SceneryView final : public Renderer {
public:
    double time = 0;     ///< of the world: it stands still in a pause
    vec2 swelling{0};    ///< of BeatPulse
    int beat = 0;        ///< how many beat lines were passed
    float alarm = 0;     ///< the share of rose in the edges
    bool isHard = false; ///< the road: nothing draws the eye away from it
    SongLight::Moment heard;
    Ref<BackgroundSpriteSetter> ownPicture; ///< leaves only the road of all this

    /// Once.
    void Build(const WorldLook& look, const Ref<ColourSchemes>& colours);
    /// Leaves out a piece that would distract here.
    void Without(std::string_view name) {
        std::erase_if(pieces, [&](const Shown& shown) { return shown.piece.name == name; });
    }

    void Append(DrawList& list, const View& view) override;

private:
    /// A piece that is ready to be drawn at each of its spots.
    struct Shown {
        Piece piece;
        std::shared_ptr<const Mesh> mesh;
        std::shared_ptr<Material> surface, image; ///< and that of its mirror image, if it has one
        float period = 0;                         ///< what was passed stands that much further ahead; 0: it goes along
        bool isSmall = false;                     ///< not the ground on which others stand
        vec3 middle{0};                           ///< of its lights
        float reach = 0;                          ///< of them, from there
        bool isLamp = false;
    };
    struct Surface {
        Mesh mesh;
        std::shared_ptr<Material> material;
    };

    void AddGround(const MeshData& mesh, const char* shader, ColourSchemes::Order order, const WorldLook& look);
    void AddPiece(Piece piece, ColourSchemes::Order order, float period);
    void DrawSpot(const Shown& shown, size_t spot, DrawList& list, const View& view) const;
    void DrawEdges(DrawList& list, const View& view) const;
    /// How much of a light so far ahead of the camera the combo has gilded.
    float GoldAt(float ahead) const;

    Ref<ColourSchemes> colours;
    Paint lightPathColour;
    std::vector<std::unique_ptr<Surface>> ground;
    std::vector<Shown> pieces;
    std::unique_ptr<Surface> edges;
};
