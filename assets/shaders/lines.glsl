// Draws only the edges of triangles, as lines of light. The colour of a corner is its distance from each of the three
// edges, 0 to 1. Edges with 1 in every corner aren't drawn.
#include "frame.glsl"

uniform vec4 colour; // 1 1 1 1
uniform vec4 glow;   // 1 1 1 1
uniform float width; // 1.5
uniform float body;  // 1: how much the area between the edges hides what is behind it, 0 to 1

#ifdef VERTEX
out vec3 edges;
out vec3 light;
out float alpha;

void main() {
    vec3 place = ToWorld(corner), normal = NormalToWorld(cornerNormal), view = normalize(eye - place);
    float side = 1.0 - abs(dot(normal, view));
    edges = cornerColour.rgb;
    light = mix(colour.rgb, glow.rgb, clamp(0.5 + 0.6 * normal.y, 0.0, 1.0)) * (0.7 + 0.9 * side * side);
    alpha = colour.a * pieceColour.a;
    gl_Position = toPicture * vec4(place, 1.0);
}
#else
in vec3 edges;
in vec3 light;
in float alpha;
out vec4 pixel;

void main() {
    vec3 away = smoothstep(vec3(0.0), fwidth(edges) * width, edges);
    float line = 1.0 - min(away.x, min(away.y, away.z));
    vec3 night = vec3(0.075, 0.07, 0.19);
    pixel = vec4(mix(night * body, light, line), mix(body, 1.0, line)) * alpha;
}
#endif
