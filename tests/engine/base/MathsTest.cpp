/*
 * Checks that `quat` takes its real part first, so (1, 0, 0, 0) turns nothing.
 */
#include "engine/base/Maths.h"

#include <gtest/gtest.h>

TEST(Maths, TheIdentityRotationChangesNothing) { EXPECT_EQ(vec3(1, 2, 3), quat(1, 0, 0, 0) * vec3(1, 2, 3)); }
