#include "engine/render/Mesh.h"

#include "engine/base/Log.h"
#include "engine/object/Node.h"
#include "engine/render/Named.h"

#include <GLES3/gl3.h>

#include <cstddef>

static std::map<std::string, MeshData (*)(), std::less<>>& Builders() {
    static std::map<std::string, MeshData (*)(), std::less<>> builders;
    return builders;
}

void Mesh::Register(std::string_view name, MeshData (*build)()) { Builders()[std::string(name)] = build; }

std::shared_ptr<const Mesh> Mesh::Named(std::string_view name) {
    static ::Named<const Mesh> built;
    return built.Get(name, [](const std::string& wanted) -> std::shared_ptr<const Mesh> {
        auto builder = Builders().find(wanted);
        if (builder != Builders().end()) return std::make_shared<Mesh>(builder->second());
        Log::Error("{}: the mesh is missing", wanted);
        return nullptr;
    });
}

bool ReadValue(const Node& from, std::shared_ptr<const Mesh>& to) {
    if (from.kind == Node::Text) to = Mesh::Named(from.text);
    return from.kind == Node::Text;
}

static uint16_t NextNumber() {
    static uint16_t last = 0;
    return ++last;
}

Mesh::Mesh(MeshData data)
    : number(NextNumber()), triangleCount(uint32_t(data.triangles.size() / 3)), pending(std::move(data)) {
    if (pending.vertices.empty()) return;
    low = high = pending.vertices[0].place;
    for (auto& vertex : pending.vertices) {
        low = min(low, vertex.place);
        high = max(high, vertex.place);
    }
}

Mesh::~Mesh() {
    glDeleteVertexArrays(1, &shape);
    glDeleteBuffers(1, &corners);
    glDeleteBuffers(1, &indices);
}

void Mesh::Use() const {
    if (shape) return glBindVertexArray(shape);
    using Vertex = MeshData::Vertex;
    glGenVertexArrays(1, &shape);
    glGenBuffers(1, &corners);
    glGenBuffers(1, &indices);
    glBindVertexArray(shape);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(pending.vertices.size() * sizeof(Vertex)), pending.vertices.data(),
                 GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(pending.triangles.size() * sizeof(uint32_t)),
                 pending.triangles.data(), GL_STATIC_DRAW);
    struct {
        int count;
        size_t from;
    } parts[] = {{3, offsetof(Vertex, place)},
                 {3, offsetof(Vertex, normal)},
                 {4, offsetof(Vertex, colour)},
                 {2, offsetof(Vertex, uv)}};
    for (GLuint i = 0; i < 4; ++i) {
        glEnableVertexAttribArray(i);
        glVertexAttribPointer(i, parts[i].count, GL_FLOAT, false, sizeof(Vertex),
                              reinterpret_cast<const void*>(parts[i].from));
    }
    pending = {};
}
