// Solid shapes without textures. Light and fog are calculated at the corners only, which is fast. The alpha of a corner
// is how much it shines by itself, in the colour `glow`.
#include "frame.glsl"

uniform vec4 colour;    // 1 1 1 1
uniform vec4 glow;      // 1 1 1 1
uniform float rim;      // 0.25: strength of the light on the edges
uniform float shine;    // 0: strength of the highlight
uniform float fogShare; // 1: how much the fog affects it
uniform float ownLit;   // 0; with 1, it has the same light in every world

#ifdef VERTEX
out vec4 light;

void main() {
    vec3 place = ToWorld(corner), normal = NormalToWorld(cornerNormal), view = normalize(eye - place);
    float up = normal.y * 0.5 + 0.5;
    vec3 around = mix(groundColour * 0.40 + fogColour * 0.25, skyBottom * 0.35 + 0.30, up), sun = lightColour;
    vec3 rimColour = mix(skyBottom, fogColour, 0.6);
    if (ownLit > 0.5) {
        around = mix(ownBelow, ownAbove, up);
        sun = ownLight;
        rimColour = ownRim;
    }
    vec3 c = colour.rgb * pieceColour.rgb * cornerColour.rgb *
             (around + sun * (direct * max(dot(normal, toLight), 0.0)));
    float edge = 1.0 - max(dot(normal, view), 0.0);
    c += rimColour * (rim * edge * edge * edge);
    if (shine > 0.0) c += sun * (shine * pow(max(dot(normal, normalize(view + toLight)), 0.0), 40.0));
    c = mix(c, glow.rgb * pieceColour.rgb * cornerColour.rgb, cornerColour.a);
    c = mix(c, fogColour, Fog(place) * fogShare * (1.0 - 0.35 * cornerColour.a));
    float alpha = colour.a * pieceColour.a;
    light = vec4(c * alpha, alpha);
    gl_Position = toPicture * vec4(place, 1.0);
}
#else
in vec4 light;
out vec4 pixel;

void main() { pixel = light; }
#endif
