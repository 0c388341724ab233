// The sky on a coarse grid around the camera: x of a corner = direction, y = height above the horizon per distance
// ahead. So its colours lie level in the picture, however wide that is.
#include "frame.glsl"

#ifdef VERTEX
out vec3 light;

void main() {
    light = Sky(corner.y);
    gl_Position = toPicture * vec4(eye + vec3(sin(corner.x), corner.y * cos(corner.x), cos(corner.x)) * 300.0, 1.0);
    gl_Position.z = gl_Position.w; // behind everything
}
#else
in vec3 light;
out vec4 pixel;

void main() { pixel = vec4(light, 1.0); }
#endif
