// Water up to the horizon, on a coarse grid around the camera. The x of a corner is its direction, the y how far the
// view drops per distance ahead. Only the ripples are calculated for each pixel.
#include "ground.glsl"

uniform float rippling;  // 1
uniform vec3 flow;       // 0.001 -0.005 0
uniform sampler2D ripple;

#ifdef VERTEX
out vec3 light;
out vec3 change;
out vec3 glitter;

void main() {
    float drop = corner.y, distance = (eye.y - level) / drop, calm = 1.0 / (1.0 + distance * 0.012);
    float step = 0.02 * calm + 0.001, share = Mirroring(drop);
    float side = tan(corner.x);
    vec3 place = vec3(eye.x + side * distance, level, eye.z + distance);
    float fog = Fog(vec3(eye.x, place.yz));
    light = mix(mix(groundColour, Sky(drop * 0.75), share), fogColour, fog);
    change = (skyBottom * rippling + (Sky(drop * 0.75 + step) - Sky(drop * 0.75 - step)) * share / (2.0 * step)) *
             (0.1 * rippling * calm * (1.0 - fog));
    glitter = vec3(place.xz * vec2(0.0025, 0.0117) + flow.xy * time, Path(side, drop) * (1.0 - fog));
    gl_Position = toPicture * vec4(place, 1.0);
}
#else
in vec3 light;
in vec3 change;
in vec3 glitter;
out vec4 pixel;

void main() {
    float wave = texture(ripple, glitter.xy).r - 0.5;
    pixel = vec4(light + change * wave + pathColour * (glitter.z * clamp(0.5 + 2.7 * wave, 0.25, 1.0)), 1.0);
}
#endif
