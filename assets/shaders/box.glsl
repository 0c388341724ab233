// Rounded boxes with edges and soft shadows. The uv of a corner starts at the centre of its rounding, with radius 1.
// The third value is the middle of the outline (0: a filled box), the fourth its sharpness.
#include "frame.glsl"

#ifdef VERTEX
out vec4 light;
out vec4 uv;
out vec2 within;

void main() {
    light = cornerColour * vec4(pieceColour.rgb * pieceColour.a, pieceColour.a);
    uv = cornerUv;
    vec3 place = ToWorld(corner);
    within = WithinEdges(place.y);
    gl_Position = toPicture * vec4(place, 1.0);
}
#else
in vec4 light;
in vec4 uv;
in vec2 within;
out vec4 pixel;

void main() {
    float cover = clamp(0.5 + uv.w * (1.0 - uv.z - abs(length(uv.xy) - uv.z)), 0.0, 1.0);
    pixel = light * (cover * cover * (3.0 - 2.0 * cover) * Seen(within));
}
#endif
