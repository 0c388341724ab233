/*
 * Runs the global log through its level filter, its error file and its listener. Tests observe the
 * result either through a callback passed to Listen, which gets each line that passes the filter,
 * or by reading the files back from a temporary folder. The log outlives each test, so the
 * fixture's destructor detaches both outputs and resets the globals before the next test starts.
 */
#include "engine/base/Log.h"

#include "engine/base/Global.h"
#include "support/OwnFolder.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

namespace {

struct LogTest : testing::Test {
    // This body runs before `folder` is destroyed, so the log lets go of the error file while its
    // folder still exists. The listeners capture local variables of a finished test and must be
    // gone before anything else is logged.
    ~LogTest() override {
        Log::WriteErrorsTo({});
        Log::Listen({});
        Globals::Reset();
    }
    std::string ErrorFile() const { return Files::Read(folder.path / "errors.log").value_or(""); }
    OwnFolder folder;
};

TEST_F(LogTest, SkipsMessagesBelowItsLevel) {
    std::string lines;
    Log::Listen([&](Log::Level, std::string_view line) { lines += std::string(line) + "|"; });
    // From Debug up all four messages pass, from Warning up the last two, and from Nothing none,
    // which gives the 4 + 2 entries expected below.
    for (auto from : {Log::Level::Debug, Log::Level::Warning, Log::Level::Nothing}) {
        Log::lowestLevel = from;
        Log::Debug("debug");
        Log::Info("info");
        Log::Warning("{} left", 2);
        Log::Error("error");
    }
    EXPECT_EQ("debug|info|2 left|error|2 left|error|", lines);
}

TEST_F(LogTest, WarningsAndErrorsGoToAFileOfLimitedSize) {
    Log::WriteErrorsTo(folder.path / "errors.log");
    Log::Info("all is well");
    Log::Warning("no picture");
    Log::Error("no sound");
    EXPECT_THAT(ErrorFile(),
                AllOf(Not(HasSubstr("well")), HasSubstr("[WARN]--no picture\n"), EndsWith("[ERROR]--no sound\n")));
    // Seven lines of 100,000 characters exceed the limit of 600,000 bytes, so the log has to start
    // a new file on the way. The first messages must then survive in the old one.
    for (int i = 0; i < 7; ++i) Log::Warning("{}", std::string(100'000, 'x'));
    EXPECT_LT(ErrorFile().size(), 600'000u);
    EXPECT_THAT(Files::Read(folder.path / "errors.old.log").value_or(""), HasSubstr("no picture"));
}

TEST_F(LogTest, AnErrorFileThatCannotBeWrittenIsLoggedOnce) {
    // A plain file takes the name of the folder, so no error file can be created beneath it.
    Files::Write(folder.path / "full", "no folder");
    int lineCount = 0;
    Log::WriteErrorsTo(folder.path / "full" / "errors.log");
    Log::Listen([&](Log::Level, std::string_view) { ++lineCount; });
    Log::Warning("one");
    Log::Warning("two");
    // Two warnings and one message about the file. A second failure must not be reported again.
    EXPECT_EQ(3, lineCount);
}

} // namespace
