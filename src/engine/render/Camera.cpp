/*
 * Keeps every created camera in one shared list, and on each draw signal draws the world once for
 * each running camera. `ToFrame` turns an object's position and the camera's fields into a
 * `Frame`. Drawing, `ToScreen` and `ToWorld` all go through it, so pixels and places agree with
 * the picture. `DrawWorld` collects the renderers that a camera's mask lets through into one
 * reused list, draws it, and sends `OnDrawn` after the last camera.
 */
#include "engine/render/Camera.h"

#include "engine/Loop.h"
#include "engine/base/Global.h"
#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/time/Time.h"

#include <algorithm>

REGISTER(Camera)

static Global<std::vector<Camera*>> cameras; ///< the newest one is the main camera

void Camera::OnCreate() { cameras->push_back(this); }
void Camera::OnDestroy() { std::erase(*cameras, this); }

Ref<Camera> Camera::Main() { return cameras->empty() ? nullptr : cameras->back(); }

Ref<Camera> Camera::Of(const SceneObject& object) {
    auto above = object.Above<Camera>();
    return above ? above : Main();
}

float Camera::aspect() const {
    ivec2 size = Screen::Size();
    return size.x > 0 && size.y > 0 ? float(size.x) / float(size.y) : 9.0f / 16;
}

Frame Camera::ToFrame() const {
    Frame frame;
    frame.camera = object().ToWorld();
    // Removes the object's scale from the axes, which would otherwise stretch the view.
    for (int i = 0; i < 3; ++i) frame.camera[i] = normalize(frame.camera[i]);
    // Keeps the width of a 9 : 16 view on taller screens. At 9 : 18, `relativeWidth` is 0.5 /
    // 0.5625 = 0.89, so 64 degrees become about 70.
    const float relativeWidth = std::min(aspect() / (9.0f / 16), 1.0f); // below 1 on tall screens
    const float angle = 2 * std::atan(std::tan(glm::radians(fieldOfView) / 2) / relativeWidth);
    frame.Perspective(glm::degrees(angle), aspect(), near, far);
    frame.time = float(Time::game);
    frame.surroundings = Surroundings::Now();
    frame.scale = View::scale();
    if (clears) frame.background = background;
    return frame;
}

vec3 Camera::ToScreen(vec3 place) const {
    vec4 point = ToFrame().ToPicture() * vec4(place, 1);
    // A place level with the camera has no position in the picture, and the division would fail.
    if (std::abs(point.w) < 1e-6f) return vec3(0);
    return {(vec2(point) / point.w * 0.5f + 0.5f) * vec2(Screen::Size()), point.w};
}

vec3 Camera::ToWorld(float x, float y, float distance) const {
    Frame frame = ToFrame();
    vec2 size = max(vec2(Screen::Size()), vec2(1)), side = vec2(x, y) / size * 2.0f - 1.0f;
    vec3 point(side.x / frame.lens[0][0] * distance, side.y / frame.lens[1][1] * distance, distance);
    return vec3(frame.camera * vec4(point, 1));
}

Signal<>& Camera::OnDrawn() {
    static Signal<> signal;
    return signal;
}

static void DrawWorld() {
    static DrawList list;
    static std::vector<Camera*> order;
    order.clear();
    // `upper_bound` puts a camera behind those with an equal `order`, so the newer one draws over
    // the older.
    for (Camera* one : *cameras)
        if (one->isRunning()) order.insert(std::ranges::upper_bound(order, one->order, {}, &Camera::order), one);
    for (const Camera* camera : order) {
        const Frame frame = camera->ToFrame();
        const View view(frame);
        list.Clear();
        for (Renderer* one : Renderer::All())
            if (camera->mask >> one->object().layer & 1 && !one->IsInInterface()) one->Append(list, view);
        list.Draw(frame);
    }
    Camera::OnDrawn()();
}

static const auto subscription = Loop::OnDraw().Add(&DrawWorld);
