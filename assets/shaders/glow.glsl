// Adds light that fades out from the middle to the edge. The length of the uv is 0 in the middle and 1 at the edge. The
// alpha of a corner is how much the fog affects it.
#include "frame.glsl"

#ifdef VERTEX
out vec3 light;
out vec2 uv;

void main() {
    vec3 place = ToWorld(corner);
    light = cornerColour.rgb * pieceColour.rgb * (pieceColour.a * (1.0 - Fog(place) * cornerColour.a));
    uv = cornerUv.xy;
    gl_Position = toPicture * vec4(place, 1.0);
}
#else
in vec3 light;
in vec2 uv;
out vec4 pixel;

void main() {
    float near = max(0.0, 1.0 - length(uv));
    pixel = vec4(light * (near * near), 0.0);
}
#endif
