#pragma once
#include "engine/render/Frame.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

#include <span>

/// One thing to draw. What it points to must last until the list is drawn.
struct Draw {
    const Mesh* mesh = nullptr;
    const Material* material = nullptr;
    const Texture* texture = nullptr; ///< instead of the material's own
    mat4 place{1};
    Colour colour{}; ///< times the material's; a solid one fades as soon as its alpha is below 1
};

/// A corner of what has another shape in every frame: trails, particles, glows, the interface.
struct Corner {
    vec3 place;
    vec4 uv{0};
    vec4 colour{1}; ///< with its alpha already multiplied in; for glows the alpha is the share of fog
};

/// What a picture consists of. Every frame it is filled anew and drawn.
///
///     list.Clear();
///     list.Add({.mesh = &box, .material = &gold, .place = object.ToWorld()});
///     list.Draw(frame);
///
/// Equal neighbours share a call, so it costs little to draw the same mesh and material many times.
class DrawList {
public:
    /// The world is sorted, by the order of its materials and so that equal things come together.
    /// The interface keeps its order, and models in it are whole pictures, one before the other.
    enum Kind { World, Interface };

    explicit DrawList(Kind ofKind = World);

    void Clear();
    void Add(const Draw& draw);

    /// Loose triangles: three numbers each, counted within `corners`.
    void Add(const Material& material, const Texture* texture, std::span<const Corner> corners,
             std::span<const uint32_t> triangles);
    /// Loose quads: four corners each, around.
    void AddQuads(const Material& material, const Texture* texture, std::span<const Corner> corners);

    /// From here on only what lies between the two corners is drawn. Places as in the list. The lower and the upper
    /// edge can be soft: so high, for flat pieces.
    void Clip(vec2 low, vec2 high, vec2 soft = vec2(0));

    float alpha = 1; ///< of all meshes that follow

    /// The next models hide what came before, wherever they stand. For lists of the interface.
    void StartModel() { ++model; }

    size_t cornerCount() const { return corners.size(); }
    std::span<Corner> CornersFrom(size_t first) { return std::span(corners).subspan(first); }

    void Draw(const Frame& frame);

    bool empty() const { return pieces.empty(); }

private:
    struct Piece {
        ::Draw draw;
        uint32_t first = 0, count = 0; ///< loose triangles: their place in `numbers`
        uint16_t clip = 0, model = 0;
        bool fades = false, turned = false;

        bool Joins(const Piece& other) const; ///< one call can draw both
    };
    struct Clipping {
        vec2 low, high, soft;
    };
    Piece& Loose(const Material& material, const Texture* texture, vec3 place);
    uint64_t Key(const Piece& piece, vec3 eye, vec3 ahead) const;
    void Sort(const Frame& frame);
    struct Pass;

    Kind kind;
    std::vector<Piece> pieces;
    std::vector<std::pair<uint64_t, uint32_t>> sorted;
    std::vector<Corner> corners;
    std::vector<uint32_t> numbers;
    std::vector<Clipping> clips;
    uint16_t clip = 0, model = 0;
};

/// What drawing has cost since the last call: for figures, not for decisions.
struct DrawCost {
    int calls = 0, triangles = 0;
    static DrawCost Take();
};
