/*
 * Keeps the mesh data in memory until Use first needs it, then copies it into OpenGL buffers. A
 * nonzero vertex array name marks that this has happened, so later calls only bind it. Use and the
 * destructor need a current OpenGL context.
 */
#include "engine/render/Mesh.h"

#include <GLES3/gl3.h>

#include <cstddef>

static uint16_t lastNumber = 0;

// triangleCount is declared before pending, so it reads the size before the data is moved away.
Mesh::Mesh(MeshData data)
    : number(++lastNumber), triangleCount(uint32_t(data.triangles.size() / 3)), pending(std::move(data)) {
    // Without vertices, the bounding box stays at zero.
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
    // Has to follow glBindVertexArray, because the vertex array records this binding.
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
