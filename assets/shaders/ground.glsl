// Shared by water and wet roads: reflects the sky and the light above the horizon. `drop` is how far the view drops per
// distance ahead, and `side` how far it goes sideways.
#include "frame.glsl"

uniform float level;     // -2.6: height of the water
uniform float mirroring; // 0.9: how much of the sky is reflected at the horizon
uniform vec3 path;       // 0 0.05 0
uniform vec3 pathColour; // 1 1 1

// Returns how much of the sky is reflected, 0 to 1.
float Mirroring(float drop) { return mirroring * pow(1.0 - min(drop, 0.9), 2.5); }

// Returns the strength of the streak of light below the sun or moon. `path` holds where it is, measured like `side`, its
// width and its strength.
float Path(float side, float drop) {
    float x = (side - path.x) / (path.y * (0.6 + 3.6 * drop));
    return path.z * exp(-x * x) * (1.0 - smoothstep(0.05, 0.62, drop));
}
