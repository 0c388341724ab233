// An image as large as the screen, behind everything else.
#include "frame.glsl"

uniform vec4 part;      // 1 1 0 0: how much of the image's width and height is shown
uniform vec4 colour;    // 0.573 0.573 0.573 1
uniform sampler2D texture_;

#ifdef VERTEX
out vec2 uv;

void main() {
    uv = vec2(0.5) + vec2(0.5, -0.5) * corner.xy * part.xy;
    gl_Position = vec4(corner.xy, 1.0, 1.0);
}
#else
in vec2 uv;
out vec4 pixel;

void main() { pixel = vec4(texture(texture_, uv).rgb * colour.rgb, 1.0); }
#endif
