// Images and letters on flat pieces: in the interface and as particles. Colours are already multiplied by their alpha.
// The third uv value is how grey the image is, 0 to 1.
#include "frame.glsl"

uniform sampler2D texture_;

#ifdef VERTEX
out vec4 light;
out vec3 uv;
out vec2 within;

void main() {
    light = cornerColour * vec4(pieceColour.rgb * pieceColour.a, pieceColour.a);
    uv = cornerUv.xyz;
    vec3 place = ToWorld(corner);
    within = WithinEdges(place.y);
    gl_Position = toPicture * vec4(place, 1.0);
}
#else
in vec4 light;
in vec3 uv;
in vec2 within;
out vec4 pixel;

void main() {
    vec4 c = texture(texture_, uv.xy) * light;
    pixel = vec4(mix(c.rgb, vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), uv.z), c.a) * Seen(within);
}
#endif
