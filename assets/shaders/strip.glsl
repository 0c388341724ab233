// A wet road over the water. It is opaque: its colour already includes the water below. The z of a corner is its
// distance from the camera, which keeps the finest rows nearby. With `fade` at 1, the far end is transparent instead.
#include "ground.glsl"

uniform float dry;  // 0.62: how much the road's own colour covers the reflections
uniform float fade; // 0

#ifdef VERTEX
out vec4 light;

void main() {
    vec3 place = vec3(corner.xy, eye.z + corner.z);
    vec2 behind = (place.xz - eye.xz) * ((eye.y - level) / (eye.y - place.y));
    float distance = behind.y, drop = (eye.y - level) / distance;
    float fog = Fog(vec3(eye.x + behind.x, level, eye.z + behind.y));
    vec3 water = mix(groundColour, Sky(drop * 0.75), Mirroring(drop)) +
                 pathColour * (0.45 * Path(behind.x / distance, drop));
    vec3 road = groundColour * 0.62 * (skyBottom * 0.35 + 0.30 + lightColour * (direct * toLight.y));
    float share = dry * (1.0 - smoothstep(140.0, 265.0, corner.z)); // the far end fades into the water
    light = vec4(mix(mix(water, road, share), fogColour, fog), 1.0 - fade * smoothstep(140.0, 265.0, corner.z));
    gl_Position = toPicture * vec4(place, 1.0);
}
#else
in vec4 light;
out vec4 pixel;

void main() { pixel = vec4(light.rgb * light.a, light.a); }
#endif
