/*
 * Loads each template from the assets and expects a log without warnings or errors.
 */
#include "engine/Loop.h"
#include "engine/base/Log.h"
#include "engine/object/ComponentType.h"
#include "engine/object/Template.h"
#include "engine/store/Files.h"

#include <gtest/gtest.h>

namespace {

TEST(Templates, LoadWithoutWarnings) {
    std::string log;
    Log::Listen([&](Log::Level level, std::string_view line) {
        if (level != Log::Level::Info) log += std::string(line) + "\n";
    });
    size_t count = 0;
    for (const auto& file : Files::List(Files::Assets("templates"), "*.json")) {
        Templates::Get(file.stem().string());
        ++count;
    }
    // The listener writes to the local `log`, so it must be removed before the test ends.
    Log::Listen(nullptr);
    Loop::Reset();
    EXPECT_GT(count, 0u);
    EXPECT_EQ("", log);
}

} // namespace
