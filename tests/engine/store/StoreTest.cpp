/*
 * Puts the store through what can happen to a save file between two starts of a game: a killed
 * process, damaged bytes, a full disk, a deleted folder. A test starts with the store open on a
 * file in its own folder, and Globals::Reset followed by Store::Open stands for a restart. The
 * tests that need a real kill fork a child, which writes steps and notes its progress in shared
 * memory, and the parent then compares those notes with what the file holds. A step is one number
 * written to a thousand keys, so a half-saved step shows up as mixed numbers.
 */
#include "engine/store/Store.h"

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "support/OwnFolder.h"

#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <functional>
#include <thread>
#include <unistd.h>

using namespace std::chrono_literals;

namespace {

struct StoreTest : testing::Test {
    OwnFolder folder;
    Files::Path file = folder.path / "songroad.db", copy = folder.path / "songroad.copy.db";

    void SetUp() override { Store::Open(file); }
    void TearDown() override { Globals::Reset(); }

    /// Opens the file again, as the next start of the game does.
    void Restart() {
        Globals::Reset();
        Store::Open(file);
    }
};

/// Shared memory in which a process records its progress. It outlives the process.
struct Witness {
    std::atomic<int> written = 0;      ///< the last step that the process has finished
    std::atomic<int> flushed = 0;      ///< the last step that is certainly in the file
    std::atomic<double> times[200000]; ///< when the process finished each step, in seconds
};

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

/// Runs a function in its own process, and kills the process as soon as `enough` returns true.
std::unique_ptr<Witness, void (*)(Witness*)> KillWhen(std::function<bool(Witness&)> enough,
                                                      std::function<void(Witness&)> run) {
    // An anonymous shared mapping stays common to both processes after the fork, whereas ordinary
    // memory would become a private copy. The counters are constructed before the fork, so both
    // sides start from zero.
    void* shared = mmap(nullptr, sizeof(Witness), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    auto* witness = new (shared) Witness;
    pid_t child = fork();
    if (child == 0) {
        run(*witness);
        // Leaves without running destructors or exit handlers, which the child has inherited from
        // the test program and which belong to the parent.
        _exit(0);
    }
    // The wait also ends if the child exits early. The status then describes a normal exit, and
    // the check below reports it.
    int status = 0;
    while (!enough(*witness) && waitpid(child, &status, WNOHANG) == 0) std::this_thread::sleep_for(1ms);
    kill(child, SIGKILL);
    waitpid(child, &status, 0);
    EXPECT_TRUE(WIFSIGNALED(status)) << "the process ended by itself";
    // The memory comes from mmap, so the pointer carries a deleter that unmaps it; a plain delete
    // would be wrong here.
    return {witness, [](Witness* one) { munmap(one, sizeof(Witness)); }};
}

/// Makes all writes fail while it exists.
struct FullDisk {
    FullDisk() {
        getrlimit(RLIMIT_FSIZE, &before);
        // Lowers just the soft limit. The hard limit stays as it was, because an ordinary process
        // couldn't raise it again in the destructor.
        const rlimit none{.rlim_cur = 0, .rlim_max = before.rlim_max};
        // Exceeding the limit sends this signal, which ends the process by default. Once it is
        // ignored, the write returns an error that the store can handle.
        signal(SIGXFSZ, SIG_IGN);
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
    rlimit before;
};

/// Sets a thousand values that belong together.
void WriteAThousand(int step) {
    for (int i = 0; i < 1000; i++) Store::Set("value " + std::to_string(i), step);
}

/// Checks that all thousand values come from the same step, and returns it.
int StepOfAThousand() {
    // An empty store gives 0 for all keys and passes the comparison, so a caller that expects
    // saved data has to check the result as well.
    int step = Store::Get("value 0", 0);
    for (int i = 0; i < 1000; i++) EXPECT_EQ(step, Store::Get("value " + std::to_string(i), 0)) << i;
    return step;
}

} // namespace

TEST_F(StoreTest, AKilledProcessLosesAtMostTheLastSecond) {
    Globals::Reset();
    // The first time stamp is valid once `written` is above 0. Playing for 2.5 seconds is longer
    // than the loss that is allowed, so something must have been saved by then.
    auto played = [](Witness& progress) { return progress.written > 0 && Now() - progress.times[1] > 2.5; };
    auto witness = KillWhen(played, [this](Witness& progress) {
        Store::Open(file);
        for (int step = 1;; step++) {
            WriteAThousand(step);
            // The time is stored before the step number, so that a step the parent can see has its
            // time already.
            progress.times[step] = Now();
            progress.written = step;
            Store::Commit();
            std::this_thread::sleep_for(5ms);
        }
    });
    Store::Open(file);
    int saved = StepOfAThousand();
    ASSERT_GT(saved, 0);
    double lost = witness->times[witness->written] - witness->times[saved];
    EXPECT_LT(lost, 2); // one second, plus the time it takes to write on a busy machine
}

TEST_F(StoreTest, AProcessKilledWhileWritingLeavesAValidFile) {
    for (auto moment : {0ms, 3ms, 7ms, 12ms}) {
        Globals::Reset();
        auto writing = [&](Witness& progress) {
            if (progress.flushed == 0) return false;
            std::this_thread::sleep_for(moment);
            return true;
        };
        auto witness = KillWhen(writing, [this](Witness& progress) {
            Store::Open(file);
            // Goes on from the number that the previous round left in the file. If it began at 1
            // again, an old high number could hide the loss of a newly flushed step.
            for (int step = Store::Get("value 0", 0) + 1;; step++) {
                WriteAThousand(step);
                if (Store::Flush()) progress.flushed = step;
            }
        });
        Store::Open(file);
        // The file may be ahead of the witness, because the kill can fall between the end of a
        // flush and the line that records it.
        EXPECT_GE(StepOfAThousand(), witness->flushed);
    }
    EXPECT_TRUE(Files::List(folder.path, "*damaged*").empty());
}

TEST_F(StoreTest, ADamagedFileIsKeptAndItsReadableValuesSurvive) {
    WriteAThousand(7);
    Store::Flush();
    Globals::Reset();
    const std::string whole = *Files::Read(file);
    struct {
        const char* name;
        std::string text;
        int readable; ///< at least this many values can be read without the copy
    } cases[] = {
        {"no database at all", std::string(20000, 'x'), 0},
        {"cut off", whole.substr(0, whole.size() / 2), 0},
        {"a page overwritten", std::string(whole).replace(whole.size() - 12288, 4096, 4096, 'x'), 800},
        {"a letter changed", std::string(whole).replace(whole.find("value 123") + 9, 1, "8"), 999},
    };
    int damagedFiles = 0;
    for (const bool hasCopy : {true, false})
        for (auto& one : cases) {
            SCOPED_TRACE(fmt::format("{}, {} copy", one.name, hasCopy ? "with its" : "without a"));
            Files::Write(file, one.text);
            if (!hasCopy) Files::Remove(copy);
            Store::Open(file);
            EXPECT_GE(Store::Keys("value").size(), hasCopy ? 1000 : one.readable);
            EXPECT_EQ(!hasCopy, Store::HasLostValues());
            Store::Set("after", 1);
            EXPECT_TRUE(Store::Flush());
            // The number goes on through both passes, from 1 to 8, and the damaged bytes must be
            // kept unchanged.
            EXPECT_TRUE(one.text == Files::Read(fmt::format("{}.damaged-{}", file.string(), ++damagedFiles)));
            Restart();
            EXPECT_EQ(1, Store::Get("after", 0));
            // A value may be missing, but one that is still there must be the 7 that was written,
            // not the changed byte.
            for (auto& key : Store::Keys("value")) EXPECT_EQ(7, Store::Get(key, 0)) << key;
            Globals::Reset();
        }
}

TEST_F(StoreTest, TwoDamagedFilesCanRepairEachOther) {
    WriteAThousand(7);
    Store::Flush();
    Globals::Reset();
    const auto change = [](const Files::Path& of, std::string_view value) {
        std::string text = *Files::Read(of);
        Files::Write(of, text.replace(text.find(value) + value.size(), 1, "8"));
    };
    // The two files are damaged at different keys, so for both values there is still one file with
    // the right one.
    change(file, "value 123");
    change(copy, "value 456");
    Store::Open(file);
    EXPECT_EQ(7, StepOfAThousand());
    EXPECT_FALSE(Store::HasLostValues());
    Store::Flush();
    Globals::Reset();
    for (const auto& one : {file, copy}) Files::Write(one, "");
    Store::Open(file);
    EXPECT_TRUE(Store::HasLostValues());
    Restart();
    EXPECT_FALSE(Store::HasLostValues()) << "the loss is reported only once";
}

TEST_F(StoreTest, ValuesSurviveARestart) {
    Store::Set("coins", -12);
    Store::Set("speed", 0.123456789f);
    Store::Set("name", "Jürgen\n歌");
    Store::Set("empty", "");
    Store::Set("gone", 1);
    Store::Flush();
    // Removed after the flush, and not flushed again: the restart itself has to carry the removal
    // into the file.
    Store::Remove("gone");
    Restart();
    EXPECT_EQ(-12, Store::Get("coins", 7));
    EXPECT_FLOAT_EQ(0.1234568f, Store::Get("speed", 1.0f));
    EXPECT_EQ("Jürgen\n歌", Store::Get("name", "none"));
    EXPECT_EQ("", Store::Get("empty", "none"));
    EXPECT_EQ(7, Store::Get("gone", 7));
    // Asking for a number where a text is stored gives the fallback.
    EXPECT_EQ(7, Store::Get("name", 7));
    Store::Clear();
    Store::Flush();
    Restart();
    EXPECT_FALSE(Store::Has("coins"));
}

TEST_F(StoreTest, OpeningAnotherFileSavesTheLastChanges) {
    Store::Set("coins", 3);
    Store::Open(folder.path / "other.db");
    EXPECT_EQ(0, Store::Get("coins", 0));
    Store::Open(file);
    EXPECT_EQ(3, Store::Get("coins", 0));
}

TEST_F(StoreTest, AFullDiskLosesNothing) {
    for (const char* player : {"new", "old"}) {
        SCOPED_TRACE(player);
        {
            FullDisk full;
            Restart();
            // The first pass finds no coins. It ends by saving 12, which the second pass must
            // still be able to read while the disk is full.
            EXPECT_EQ(player == std::string("old") ? 12 : 0, Store::Get("coins", 0));
            Store::Set("coins", 13);
            EXPECT_FALSE(Store::Flush());
            EXPECT_TRUE(Store::CannotSave());
        }
        // Nothing has been set since the failed flush, so the store must have remembered that 13
        // is still unsaved.
        EXPECT_TRUE(Store::Flush()) << "the disk has room again";
        EXPECT_FALSE(Store::CannotSave());
        Restart();
        EXPECT_EQ(13, Store::Get("coins", 0));
        Store::Set("coins", 12);
        Store::Flush();
    }
}

TEST_F(StoreTest, ADeletedFolderIsCreatedAgain) {
    WriteAThousand(3);
    Store::Flush();
    Files::Remove(folder.path);
    Store::Set("coins", 1);
    // The first flush may fail on the missing folder, but then the second one has to succeed.
    EXPECT_TRUE(Store::Flush() || Store::Flush());
    Restart();
    // These values were saved before the folder vanished and not set again, so writing just the
    // latest change wouldn't be enough.
    EXPECT_EQ(3, StepOfAThousand());
    EXPECT_EQ(1, Store::Get("coins", 0));
}

TEST_F(StoreTest, WorksWithoutAFile) {
    // A plain file takes the name of the folder, so the folder can't be created and the database
    // can't be opened.
    Files::Write(folder.path / "taken", "");
    Store::Open(folder.path / "taken" / "songroad.db");
    Store::Set("coins", 3);
    Store::Commit();
    EXPECT_FALSE(Store::Flush());
    EXPECT_EQ(3, Store::Get("coins", 0));
}
