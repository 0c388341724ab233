// The sky, on a coarse grid around the camera. The x of a corner is its direction, the y its height above the horizon
// per distance ahead. This keeps the colours level on screens of any width.
#include "frame.glsl"

#ifdef VERTEX
out vec3 light;

void main() {
    light = Sky(corner.y);
    gl_Position = toPicture * vec4(eye + vec3(sin(corner.x), corner.y * cos(corner.x), cos(corner.x)) * 300.0, 1.0);
    gl_Position.z = gl_Position.w; // behind everything else
}
#else
in vec3 light;
out vec4 pixel;

void main() { pixel = vec4(light, 1.0); }
#endif
