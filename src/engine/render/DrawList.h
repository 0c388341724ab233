#pragma once
#include "engine/render/Frame.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

#include <span>

/// A mesh to draw. The mesh, material and texture have to exist until the list is drawn.
struct Draw {
    const Mesh* mesh = nullptr;
    const Material* material = nullptr;
    const Texture* texture = nullptr; ///< replaces the material's texture
    mat4 place{1};
    Colour colour{}; ///< multiplied by the material's; an alpha below 1 also makes solid materials transparent
};

/// A corner of a shape that changes every frame, as in trails, particles, glows and the interface.
struct Corner {
    vec3 place;
    vec4 uv{0};     ///< place in the texture; some shaders use it for the shape instead
    vec4 colour{1}; ///< premultiplied by its alpha; for glows, alpha is how much fog applies
};

/// Everything that a camera or the interface draws in a frame. The list is cleared and filled again each time.
///
///     list.Clear();
///     list.Add({.mesh = &box, .material = &gold, .place = object.ToWorld()});
///     list.Draw(frame);
///
/// Neighbours in the list with the same mesh and material share a draw call, so drawing many of them costs little.
class DrawList {
public:
    /// `World` sorts its pieces by the `order` of their materials, and groups equal pieces. `Interface` draws them in
    /// the order in which they were added, and each 3D model covers everything before it.
    enum Kind { World, Interface };

    explicit DrawList(Kind ofKind = World);

    void Clear();
    void Add(const Draw& draw);

    /// Adds triangles without a mesh. Each one is three indices in `corners`.
    void Add(const Material& material, const Texture* texture, std::span<const Corner> corners,
             std::span<const uint32_t> triangles);
    /// Adds quads without a mesh. Each one is four corners, in order around its edge.
    void AddQuads(const Material& material, const Texture* texture, std::span<const Corner> corners);

    /// Clips everything that follows to a rectangle in canvas units. `soft` holds the heights of the fades at its lower
    /// and upper edge, which only work for flat pieces.
    void Clip(vec2 low, vec2 high, vec2 soft = vec2(0));

    float alpha = 1; ///< applies to all meshes that follow

    /// Draws the next meshes on top of everything before them, however far back they are. Only for the interface.
    void StartModel() { ++model; }

    size_t cornerCount() const { return corners.size(); }
    std::span<Corner> CornersFrom(size_t first) { return std::span(corners).subspan(first); }

    void Draw(const Frame& frame);

    bool empty() const { return pieces.empty(); }

private:
    struct Piece {
        ::Draw draw;
        uint32_t first = 0, count = 0; ///< range in `indices`, for loose triangles
        uint16_t clip = 0, model = 0;
        bool isTransparent = false, isMirrored = false;

        bool CanJoin(const Piece& other) const; ///< true if one draw call can draw both
    };
    struct Clipping {
        vec2 low, high, soft;
    };
    /// Returns the piece that new loose triangles belong to: the last one if they can join it, otherwise a new one.
    Piece& LoosePieceFor(const Material& material, const Texture* texture, vec3 place);
    /// Returns a number that sorts pieces by the order of their materials. Within an order, transparent pieces are
    /// sorted from back to front, and the others so that equal ones are neighbours.
    static uint64_t SortKey(const Piece& piece, vec3 eye, vec3 forward);
    void Sort(const Frame& frame);
    struct Pass;

    Kind kind;
    std::vector<Piece> pieces;
    std::vector<std::pair<uint64_t, uint32_t>> sorted; ///< sort keys with indices in `pieces`
    std::vector<Corner> corners;
    std::vector<uint32_t> indices;
    std::vector<Clipping> clips;
    uint16_t clip = 0, model = 0;
};

/// Number of draw calls and triangles since the last call to `Take`, for statistics.
struct DrawCost {
    int calls = 0, triangles = 0;
    static DrawCost Take();
};
