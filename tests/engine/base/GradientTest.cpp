/*
 * Reads a gradient from a template node and checks its colours at, between and beyond its keys,
 * then the values it refuses.
 */
#include "engine/base/Gradient.h"

#include "engine/object/Node.h"

#include <gtest/gtest.h>

TEST(Gradient, ChangesOnlyBetweenItsKeys) {
    Gradient gradient;
    ASSERT_TRUE(ReadValue(*Node::Parse(R"({ 0.75: "#FF000000", 0.25: "#000000" })", "test"), gradient));
    EXPECT_EQ((Colour{0, 0, 0, 1}), gradient.At(0));
    // 0.5 lies midway between the keys, so red and alpha are each halfway between 0 and 1.
    EXPECT_EQ((Colour{0.5f, 0, 0, 0.5f}), gradient.At(0.5f));
    EXPECT_EQ((Colour{1, 0, 0, 0}), gradient.At(2));
    gradient.alphas = {{0, 0.5f}};
    EXPECT_EQ((Colour{1, 0, 0, 0.5f}), gradient.At(1));
    EXPECT_EQ(Colour(), Gradient().At(0.5f));
    EXPECT_FALSE(ReadValue(*Node::Parse(R"({ 0: "red" })", "test"), gradient));
    EXPECT_FALSE(ReadValue(*Node::Parse("7", "test"), gradient));
}
