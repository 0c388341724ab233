/*
 * Checks that a shake message moves the object with the component, and that the object ends where
 * it started.
 */
#include "world/CameraShake.h"

#include "core/Messages.h"
#include "engine/Loop.h"

#include <gtest/gtest.h>

TEST(CameraShake, ShakesItsObjectAndPutsItBack) {
    Loop::Reset();
    auto camera = SceneObject::New("camera");
    camera->position = {1, 2, 3};
    camera->Add<CameraShake>();
    Messages::Shake(1);
    float most = 0;
    // 30 steps of 1/60 make half a second, by which time the shake must be over.
    for (int i = 0; i < 30; ++i) {
        Loop::Step(1 / 60.0f, false);
        most = std::max(most, std::abs(camera->position.y - 2));
    }
    EXPECT_GT(most, 0.1f);
    EXPECT_LT(glm::distance(vec3(1, 2, 3), camera->position), 1e-4f);
    Loop::Reset();
}
