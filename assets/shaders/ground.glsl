// Shared by water and wet roads: reflects the sky and the light above the horizon.
#include "frame.glsl"

uniform float level;     // -2.6
uniform float mirroring; // 0.9
uniform vec3 path;       // 0 0.05 0
uniform vec3 pathColour; // 1 1 1

float Mirroring(float drop) { return mirroring * pow(1.0 - min(drop, 0.9), 2.5); }

// Returns the streak of light below the sun or moon. `path` holds its place per distance, its width and its strength.
float Path(float side, float drop) {
    float x = (side - path.x) / (path.y * (0.6 + 3.6 * drop));
    return path.z * exp(-x * x) * (1.0 - smoothstep(0.05, 0.62, drop));
}
