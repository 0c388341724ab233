// Draws a wave that distorts what is behind it. The first uv value runs across the wave from -1 to 1. The next two are
// how far it shifts the image at most, as fractions of the screen.
#include "frame.glsl"

uniform sampler2D texture_;

#ifdef VERTEX
out vec3 uv;

void main() {
    uv = cornerUv.xyz;
    gl_Position = toPicture * vec4(corner, 1.0);
}
#else
in vec3 uv;
out vec4 pixel;

void main() {
    vec2 place = gl_FragCoord.xy / vec2(textureSize(texture_, 0));
    pixel = vec4(texture(texture_, place + uv.yz * sin(3.14159 * uv.x)).rgb, 1.0);
}
#endif
