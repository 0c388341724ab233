/*
 * Combines shapes into one mesh and computes their matrices. Add relies on Append to place the
 * vertices, then colours just those it added. FlattenBelow works on everything collected so far,
 * so it belongs after the last shape.
 */
#include "world/shapes/MeshBuilder.h"

#include <glm/gtc/matrix_transform.hpp>

mat4 At(vec3 place, vec3 turn, vec3 size) {
    // Each GLM call multiplies on the right, so the last one written acts first on a vertex.
    // Scaling thus happens along the shape's own axes, before any turn.
    mat4 result = glm::translate(mat4(1), place);
    result = glm::rotate(result, glm::radians(turn.y), vec3(0, 1, 0));
    result = glm::rotate(result, glm::radians(turn.x), vec3(1, 0, 0));
    result = glm::rotate(result, glm::radians(turn.z), vec3(0, 0, 1));
    return glm::scale(result, size);
}

MeshBuilder& MeshBuilder::Add(const MeshData& shape, const mat4& place, const Tint& tint) {
    // Must be read before Append, as it marks where the new vertices start.
    const size_t first = mesh.vertices.size();
    Append(shape, place);
    for (size_t i = 0; i < shape.vertices.size(); ++i) {
        auto& vertex = mesh.vertices[first + i];
        vertex.colour = tint.At(shape.vertices[i].place, vertex.normal);
    }
    return *this;
}

MeshBuilder& MeshBuilder::Append(const MeshData& other, const mat4& place) {
    const mat4 transform = base * place;
    // The inverse transpose keeps normals perpendicular under uneven scaling. It needs an
    // invertible matrix, so no size may be 0.
    const glm::mat3 normalMatrix = glm::transpose(glm::inverse(glm::mat3(transform)));
    // A mirrored shape would turn its triangles inside out, so two corners of each are swapped.
    const bool isMirrored = glm::determinant(glm::mat3(transform)) < 0;
    const auto first = uint32_t(mesh.vertices.size());
    for (MeshData::Vertex vertex : other.vertices) {
        vertex.place = vec3(transform * vec4(vertex.place, 1));
        vertex.normal = glm::normalize(normalMatrix * vertex.normal);
        mesh.vertices.push_back(vertex);
    }
    for (size_t i = 0; i < other.triangles.size(); i += 3) {
        mesh.triangles.push_back(first + other.triangles[i]);
        mesh.triangles.push_back(first + other.triangles[i + (isMirrored ? 2 : 1)]);
        mesh.triangles.push_back(first + other.triangles[i + (isMirrored ? 1 : 2)]);
    }
    return *this;
}

MeshBuilder& MeshBuilder::FlattenBelow(float height) {
    for (auto& vertex : mesh.vertices) vertex.place.y = std::max(vertex.place.y, height);
    std::vector<uint32_t> kept;
    for (size_t i = 0; i < mesh.triangles.size(); i += 3) {
        // Raised vertices have exactly this height, so the comparison is reliable. Triangles that
        // were already level there are removed too, while unused vertices stay in the list.
        const auto isFlat = [&](uint32_t corner) { return mesh.vertices[corner].place.y <= height; };
        const auto first = mesh.triangles.begin() + std::ptrdiff_t(i);
        if (!std::all_of(first, first + 3, isFlat)) kept.insert(kept.end(), first, first + 3);
    }
    mesh.triangles = std::move(kept);
    return *this;
}
