/*
 * Records meshes and loose triangles as pieces, then draws them with as few calls as their order
 * allows. The `Add` methods store each piece with the clip that applies at that moment. `Draw`
 * sorts the pieces and starts a `Pass`, which uploads all instances and indices in sorted order
 * and then walks the same order, joining neighbours. The pass finds its data by counting on from
 * the previous call, so both walks must visit the pieces in the same order. All lists share one
 * set of buffers, which is filled again on each draw.
 */
#include "engine/render/DrawList.h"

#include "engine/render/Screen.h"

#include <GLES3/gl3.h>

#include <cstddef>

static DrawCost cost;

DrawCost DrawCost::Take() { return std::exchange(cost, {}); }

/// Reserves enough memory for a busy frame, so that nothing is allocated while a song plays.
DrawList::DrawList(Kind ofKind) : kind(ofKind) {
    // Room for 2048 pieces and 32768 indices. Quads need 6 indices for 4 corners, so twice the
    // number of corners is enough for them. Larger lists still grow.
    constexpr size_t maxCorners = 1 << 14;
    pieces.reserve(maxCorners / 8);
    sorted.reserve(maxCorners / 8);
    corners.reserve(maxCorners);
    indices.reserve(2 * maxCorners);
}

// The vectors keep their memory for the next frame. `alpha` also keeps its value.
void DrawList::Clear() {
    pieces.clear();
    corners.clear();
    indices.clear();
    clips.clear();
    clip = model = 0;
}

void DrawList::Add(const ::Draw& draw) {
    // Later steps read the material without checking it, so pieces without one must not get past
    // this line.
    if (!draw.mesh || !draw.material || draw.colour.a * alpha <= 0) return;
    Piece piece{draw};
    piece.draw.colour.a *= alpha;
    piece.clip = clip;
    piece.model = model;
    // Only solid materials need this mark, since the others blend anyway. A colour alpha of 0.8
    // with a list alpha of 0.5 gives 0.4, so a solid piece is then blended and sorted by distance.
    piece.isTransparent = draw.material->blend == Material::Solid && piece.draw.colour.a < 1;
    // A negative determinant, as from a scale of (-1, 1, 1), reverses the winding of the
    // triangles, so the front face has to be switched too.
    piece.isMirrored = determinant(glm::mat3(draw.place)) < 0;
    pieces.push_back(piece);
}

// The reference is valid only until the next piece is added, so callers raise `count` at once.
// They must also do this before they add indices, because a new piece starts at the current end of
// `indices`.
DrawList::Piece& DrawList::LoosePieceFor(const Material& material, const Texture* texture, vec3 place) {
    const bool isSorted = kind == World && material.blend != Material::Add; // pieces must be separate to be sorted
    if (!pieces.empty() && !isSorted) {
        auto& last = pieces.back();
        if (!last.draw.mesh && last.draw.material == &material && last.draw.texture == texture && last.clip == clip)
            return last;
    }
    Piece piece{{.material = &material, .texture = texture}};
    // The first corner stands for the whole piece when it is sorted by distance.
    piece.draw.place[3] = vec4(place, 1);
    piece.clip = clip;
    piece.first = uint32_t(indices.size());
    pieces.push_back(piece);
    return pieces.back();
}

void DrawList::Add(const Material& material, const Texture* texture, std::span<const Corner> more,
                   std::span<const uint32_t> triangles) {
    if (triangles.empty()) return;
    LoosePieceFor(material, texture, more[0].place).count += uint32_t(triangles.size());
    auto from = uint32_t(corners.size());
    corners.insert(corners.end(), more.begin(), more.end());
    // Callers count from their own first corner. With 100 corners already in the list, their index
    // 2 becomes 102.
    for (auto number : triangles) indices.push_back(from + number);
}

void DrawList::AddQuads(const Material& material, const Texture* texture, std::span<const Corner> more) {
    if (more.empty()) return;
    LoosePieceFor(material, texture, more[0].place).count += uint32_t(more.size() / 4 * 6);
    auto from = uint32_t(corners.size());
    corners.insert(corners.end(), more.begin(), more.end());
    // Leftover corners are ignored: 10 corners make two quads and 12 indices, which matches the
    // count above.
    for (auto to = uint32_t(corners.size()); from + 3 < to; from += 4)
        for (uint32_t number : {0, 1, 2, 0, 2, 3}) indices.push_back(from + number);
}

void DrawList::Clip(vec2 low, vec2 high, vec2 soft) {
    clips.push_back({low, high, soft});
    // Clips are numbered from 1, because 0 means that nothing is clipped.
    clip = uint16_t(clips.size());
}

// Places and colours may differ, since each mesh has them in its own instance and loose corners
// contain theirs.
bool DrawList::Piece::CanJoin(const Piece& other) const {
    return draw.mesh == other.draw.mesh && draw.material == other.draw.material && draw.texture == other.draw.texture &&
           clip == other.clip && model == other.model && isTransparent == other.isTransparent &&
           isMirrored == other.isMirrored;
}

// The material's order fills the top 8 bits, so it outweighs everything else. Below it, solid and
// adding pieces have shader, material, mesh and mirroring, from high to low. Two shaders with the
// same low 8 bits may be mixed, but never share a call, because `CanJoin` compares the real
// pointers.
uint64_t DrawList::SortKey(const Piece& piece, vec3 eye, vec3 forward) {
    auto& material = *piece.draw.material;
    uint64_t order = uint64_t(piece.isTransparent ? std::max<int>(material.order, Material::Fading) : material.order)
                     << 56;
    if (material.blend == Material::Over || piece.isTransparent) {
        // Farther pieces get smaller keys and are drawn first: 50 units ahead gives (4000 - 1050)
        // * 1000 = 2950000, and 20 units gives 2980000. Adding 1000 keeps the order of pieces
        // whose origin is behind the camera. Beyond 3000 units ahead, all count as equally far.
        float far = glm::clamp(dot(vec3(piece.draw.place[3]) - eye, forward) + 1000, 0.0f, 4000.0f);
        return order | uint64_t((4000 - far) * 1000) << 24;
    }
    return order | uint64_t(material.shader->number & 0xff) << 48 | uint64_t(material.number) << 32 |
           uint64_t(piece.draw.mesh ? piece.draw.mesh->number : 0) << 16 | uint64_t(piece.isMirrored) << 15;
}

void DrawList::Sort(const Frame& frame) {
    vec3 eye(frame.camera[3]), forward(frame.camera[2]);
    sorted.clear();
    for (uint32_t i = 0; i < pieces.size(); ++i)
        sorted.push_back({kind == World ? SortKey(pieces[i], eye, forward) : 0, i});
    // Equal keys are compared by index, so such pieces stay in the order in which they were added.
    if (kind == World) std::sort(sorted.begin(), sorted.end());
}

namespace {

/// An object's transform and colour, as the shaders read them.
struct Instance {
    // The first three rows of the transform. The fourth is left out, as it is 0, 0, 0, 1 for
    // anything that is only moved, turned and scaled.
    vec4 x, y, z;
    vec4 colour;
};

/// Matches the uniform block in frame.glsl.
struct Block {
    // Copied to the graphics card byte by byte, so order and padding must match the shader's
    // block. `eye` and `time` together fill 16 bytes.
    mat4 toPicture;
    vec3 eye;
    float time;
    Surroundings surroundings;
};

/// The buffers on the graphics card. They are filled again each time a list is drawn.
struct Buffers {
    GLuint shape = 0, corners = 0, indices = 0, instances = 0, block = 0;
    std::vector<Instance> instanceData;
    std::vector<uint32_t> indexData;

    // The vertex array remembers the index buffer and the source of each attribute, so later fills
    // replace only the contents. This needs an open graphics context, which is why the buffers are
    // created at the first draw.
    Buffers() {
        glGenVertexArrays(1, &shape);
        for (auto* buffer : {&corners, &indices, &instances, &block}) glGenBuffers(1, buffer);
        instanceData.reserve(1 << 11);
        indexData.reserve(1 << 15);
        glBindVertexArray(shape);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        glBindBuffer(GL_ARRAY_BUFFER, corners);
        Read(0, 3, sizeof(Corner), offsetof(Corner, place));
        Read(2, 4, sizeof(Corner), offsetof(Corner, colour));
        Read(3, 4, sizeof(Corner), offsetof(Corner, uv));
    }

    static void Read(GLuint place, int count, size_t step, size_t from) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, count, GL_FLOAT, false, GLsizei(step), reinterpret_cast<const void*>(from));
    }

    /// Makes the next draw call start with instance `first`.
    void ReadInstances(size_t first) const {
        // OpenGL ES 3.0 can't start a call at a later instance, so the attributes are moved
        // instead. Instance 5 starts at byte 5 * 64 = 320. The divisor makes them advance once per
        // instance, not per corner.
        glBindBuffer(GL_ARRAY_BUFFER, instances);
        for (GLuint i = 0; i < 4; ++i) {
            Read(4 + i, 4, sizeof(Instance), first * sizeof(Instance) + i * sizeof(vec4));
            glVertexAttribDivisor(4 + i, 1);
        }
    }

    template <class T>
    static void Fill(GLenum kind, GLuint buffer, const std::vector<T>& data) {
        glBindBuffer(kind, buffer);
        glBufferData(kind, GLsizeiptr(data.size() * sizeof(T)), data.data(), GL_STREAM_DRAW);
    }
};

void Switch(GLenum what, bool on) { on ? glEnable(what) : glDisable(what); }

/// Remembers the settings of the graphics card, so that only real changes are sent.
struct State {
    // -1 equals no real setting, so the first change in each pass is always sent, whatever was
    // drawn before.
    int blend = -1, testsDepth = -1, writesDepth = -1, isTwoSided = -1, isMirrored = -1;

    template <class Set>
    static void Change(int& from, int to, Set set) {
        if (from == to) return;
        from = to;
        set(to);
    }
    void Blend(Material::Blend to) {
        Change(blend, to, [](int how) {
            Switch(GL_BLEND, how != Material::Solid);
            // Colours are already multiplied by their alpha, so the source is added in full.
            glBlendFunc(GL_ONE, how == Material::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
        });
    }
    void Depth(bool tests, bool writes) {
        Change(testsDepth, tests, [](int to) { Switch(GL_DEPTH_TEST, to); });
        Change(writesDepth, writes, [](int to) { glDepthMask(GLboolean(to)); });
    }
    void Sides(bool both, bool mirrored) {
        Change(isTwoSided, both, [](int to) { Switch(GL_CULL_FACE, !to); });
        Change(isMirrored, mirrored, [](int to) { glFrontFace(to ? GL_CCW : GL_CW); });
    }
};

void ClipTo(const mat4& toPicture, vec2 low, vec2 high, ivec2 size) {
    vec4 a = toPicture * vec4(low, 0, 1), b = toPicture * vec4(high, 0, 1);
    vec2 from = (vec2(a) / a.w * 0.5f + 0.5f) * vec2(size), to = (vec2(b) / b.w * 0.5f + 0.5f) * vec2(size);
    ivec2 corner(round(min(from, to))), part = max(ivec2(round(max(from, to))) - corner, ivec2(0));
    glScissor(corner.x, corner.y, part.x, part.y);
}

/// Makes shapes fade out towards the heights `low` and `high`. `soft` is the length of the fade at either end.
void SoftenEdges(float low, float high, vec2 soft) {
    constexpr GLuint softEdges = 8;
    soft = max(soft, vec2(0.001f));
    // Sets a constant attribute for all corners. Heights 100 to 500 with a lower fade of 20 give
    // 100, 120, 500 and 499.999. The value stays until it is set again, so it has to be reset when
    // clipping ends.
    glVertexAttrib4f(softEdges, low, low + soft.x, high, high - soft.y);
}
void UseHardEdges() { SoftenEdges(-2e6f, 2e6f, vec2(1e6f)); }

Instance At(const mat4& place, vec4 colour) {
    mat4 rows = transpose(place);
    return {rows[0], rows[1], rows[2], colour};
}

} // namespace

/// Draws the sorted pieces in one pass.
struct DrawList::Pass {
    const DrawList& list;
    const Frame& frame;
    Buffers& buffers;
    const mat4 toPicture = frame.ToPicture();

    State state{};
    const Material* material = nullptr;
    const Texture* texture = nullptr;
    int clipped = 0, slice = -1;            ///< the current clip and range of depths
    size_t nextInstance = 1, nextIndex = 0; ///< instance 0 belongs to loose triangles

    void Run();
    void FillBuffers() const;
    void Clear();
    void Use(const Piece& piece);
    void DrawMeshes(const Piece& piece, size_t count);
    void DrawLoose(size_t count);
};

void DrawList::Draw(const Frame& frame) {
    // Must come before the buffers, which can't be created without a screen.
    if (!Screen::IsOpen() || Screen::Size().x <= 0 || Screen::Size().y <= 0) return;
    Sort(frame);
    static Buffers buffers;
    const auto run = [&] { Pass{*this, frame, buffers}.Run(); };
    if (frame.scale < 1)
        Screen::DrawScaled(frame.scale, run);
    else
        run();
}

void DrawList::Pass::Run() {
    FillBuffers();
    Clear();
    for (size_t from = 0, to; from < list.sorted.size(); from = to) {
        const auto at = [&](size_t place) -> const Piece& { return list.pieces[list.sorted[place].second]; };
        const Piece& piece = at(from);
        size_t loose = 0;
        // A piece can always join itself, so `to` moves on by at least one. Two loose neighbours
        // with 6 and 12 indices become one call with 18.
        for (to = from; to < list.sorted.size() && piece.CanJoin(at(to)); ++to) loose += at(to).count;

        Use(piece);
        if (piece.draw.mesh)
            DrawMeshes(piece, to - from);
        else
            DrawLoose(loose);
        ++cost.calls;
    }
    // Other drawing code doesn't know this pass's `State`, so the clip and the range of depths are
    // put back.
    glDisable(GL_SCISSOR_TEST);
    glDepthRangef(0, 1);
    glBindVertexArray(0);
}

void DrawList::Pass::FillBuffers() const {
    // without perspective, everything is seen from the same direction, as if from far away
    const vec3 eye = vec3(frame.camera[3]) - vec3(frame.camera[2]) * (frame.isFlat() ? 1e5f : 0);
    const Block block{toPicture, eye, frame.time, frame.surroundings};
    glBindBuffer(GL_UNIFORM_BUFFER, buffers.block);
    glBufferData(GL_UNIFORM_BUFFER, sizeof block, &block, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, buffers.block);

    // Loose triangles contain their own positions. They all use the first instance, which neither moves nor colours
    // them.
    auto& instances = buffers.instanceData;
    auto& order = buffers.indexData;
    instances.assign(1, At(mat4(1), vec4(1)));
    order.clear();
    for (auto [key, i] : list.sorted) {
        const auto& piece = list.pieces[i];
        const auto first = list.indices.begin() + piece.first;
        if (piece.draw.mesh)
            instances.push_back(At(piece.draw.place, piece.draw.colour));
        else
            order.insert(order.end(), first, first + piece.count);
    }
    Buffers::Fill(GL_ARRAY_BUFFER, buffers.instances, instances);
    Buffers::Fill(GL_ARRAY_BUFFER, buffers.corners, list.corners);
    // Binding an index buffer changes the current vertex array, so this one has to be bound first.
    glBindVertexArray(buffers.shape);
    Buffers::Fill(GL_ELEMENT_ARRAY_BUFFER, buffers.indices, order);
    buffers.ReadInstances(0);
}

void DrawList::Pass::Clear() {
    glDepthFunc(GL_LEQUAL);
    // `glClear` obeys the scissor and the depth mask, so clipping must be off and depth writing on
    // before it.
    glDisable(GL_SCISSOR_TEST);
    UseHardEdges();
    state.Depth(true, true);
    const auto& background = frame.background;
    const bool hasMeshes = buffers.instanceData.size() > 1;
    if (background) glClearColor(background->r, background->g, background->b, 1);
    // An interface without meshes never tests depth, so it can skip clearing it.
    if (list.kind == World || hasMeshes || background)
        glClear(GL_DEPTH_BUFFER_BIT | (background ? GL_COLOR_BUFFER_BIT : 0));
}

void DrawList::Pass::Use(const Piece& piece) {
    const Material& next = *piece.draw.material;
    if (material != &next || texture != piece.draw.texture) {
        if (!material || material->shader != next.shader) next.shader->Use();
        next.Apply(piece.draw.texture);
        material = &next;
        texture = piece.draw.texture;
    }
    state.Blend(piece.isTransparent ? Material::Over : next.blend);
    // Loose pieces of the interface ignore depth and simply cover what came before. Unless `hides`
    // decides otherwise, writing depth depends on the material's own blend, so a solid one still
    // writes it when its alpha makes it transparent.
    state.Depth(list.kind == World || piece.draw.mesh, next.hides.value_or(next.blend == Material::Solid));
    state.Sides(next.isTwoSided || !piece.draw.mesh, piece.isMirrored);
    State::Change(clipped, piece.clip, [&](int which) {
        Switch(GL_SCISSOR_TEST, which);
        if (!which) return UseHardEdges();
        const Clipping& area = list.clips[size_t(which) - 1];
        ClipTo(toPicture, area.low, area.high, Screen::Size());
        SoftenEdges(area.low.y, area.high.y, area.soft);
    });
}

void DrawList::Pass::DrawMeshes(const Piece& piece, size_t count) {
    // each model has its own range of depths, in front of the models before it
    State::Change(slice, list.kind == Interface ? piece.model : 0, [&](int which) {
        // With `list.model` at 3 there are four ranges: model 0 gets 0.75 to 1, model 1 gets 0.5
        // to 0.75, and model 3 gets 0 to 0.25, nearest to the viewer.
        const auto all = float(list.kind == Interface ? list.model + 1 : 1);
        glDepthRangef(1 - float(which + 1) / all, 1 - float(which) / all);
    });
    const Mesh& mesh = *piece.draw.mesh;
    mesh.Use();
    // The attributes are stored in the vertex array that is bound, so the mesh has to be in use
    // first.
    buffers.ReadInstances(nextInstance);
    glDrawElementsInstanced(GL_TRIANGLES, GLsizei(mesh.triangleCount * 3), GL_UNSIGNED_INT, nullptr, GLsizei(count));
    nextInstance += count;
    cost.triangles += int(mesh.triangleCount * count);
}

void DrawList::Pass::DrawLoose(size_t count) {
    // A mesh drawn before may have left its own vertex array bound.
    glBindVertexArray(buffers.shape);
    // The offset is in bytes: after 18 indices, the next call starts at 72. `piece.first` doesn't
    // apply here, because the uploaded indices are in sorted order.
    const auto* from = reinterpret_cast<const void*>(nextIndex * sizeof(uint32_t));
    glDrawElements(GL_TRIANGLES, GLsizei(count), GL_UNSIGNED_INT, from);
    nextIndex += count;
    cost.triangles += int(count / 3);
}
