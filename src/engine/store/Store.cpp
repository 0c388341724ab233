#include "engine/store/Store.h"

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/store/Files.h"

#include <chrono>
#include <condition_variable>
#include <cstring>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <sqlite3.h>
#include <stdexcept>
#include <thread>
#include <unordered_map>

namespace Store {
namespace {

using Clock = std::chrono::steady_clock;
using Changes = std::map<std::string, std::optional<std::string>>; // nothing = removed

struct TextHash : std::hash<std::string_view> {
    using is_transparent = void;
};
using Values = std::unordered_map<std::string, std::string, TextHash, std::equal_to<>>;

struct Damaged : std::runtime_error {
    using runtime_error::runtime_error;
};

/// Several programs can share the file, but that takes some room on the disk. Where nothing can be written at all, it
/// is read as it lies there.
enum class Access { Shared, Alone, OnlyRead };

std::string AddressToRead(const Files::Path& file) {
    std::string address = "file:";
    for (char letter : file.string())
        address += std::strchr("%?#", letter) ? fmt::format("%{:02x}", letter) : std::string(1, letter);
    return address + "?immutable=1";
}

/// The file itself.
class Database {
public:
    explicit Database(const Files::Path& file, Access access = Access::Shared) {
        const std::string name = access == Access::OnlyRead ? AddressToRead(file) : file.string();
        const int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_URI;
        sqlite3* opened = nullptr;
        int result = sqlite3_open_v2(name.c_str(), &opened, flags, nullptr);
        connection.reset(opened);
        Need(result);
        sqlite3_busy_timeout(opened, 2000);
        if (access == Access::Alone) Do("pragma locking_mode = exclusive");
        Do("pragma journal_mode = wal");
        Do("pragma synchronous = full");
        Do("create table if not exists saved (key text primary key, value text not null) without rowid");
    }

    /// Fills in one value after the other, so that those before the damage are there when it throws.
    void Read(Values& values) {
        Statement all = Prepare("select key, value from saved");
        while (Step(all)) values[Text(all, 0)] = Text(all, 1);
        Statement check = Prepare("pragma quick_check(1)");
        if (Step(check) && Text(check, 0) != "ok") throw Damaged(Text(check, 0));
    }

    void Write(const Changes& changes) {
        Do("begin immediate");
        try {
            Statement set = Prepare("insert or replace into saved values (?, ?)");
            Statement remove = Prepare("delete from saved where key = ?");
            for (auto& [key, value] : changes) {
                Statement& one = value ? set : remove;
                Bind(one, 1, key);
                if (value) Bind(one, 2, *value);
                Step(one);
                sqlite3_reset(one.get());
            }
            Do("commit");
        } catch (...) {
            sqlite3_exec(connection.get(), "rollback", nullptr, nullptr, nullptr);
            throw;
        }
    }

private:
    template <auto close>
    struct Closer {
        void operator()(auto* one) const { close(one); }
    };
    using Statement = std::unique_ptr<sqlite3_stmt, Closer<sqlite3_finalize>>;

    void Need(int result) {
        if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return;
        std::string reason = connection ? sqlite3_errmsg(connection.get()) : sqlite3_errstr(result);
        if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB) throw Damaged(reason);
        throw std::runtime_error(reason);
    }

    void Do(const char* command) { Need(sqlite3_exec(connection.get(), command, nullptr, nullptr, nullptr)); }

    Statement Prepare(const char* command) {
        sqlite3_stmt* statement = nullptr;
        Need(sqlite3_prepare_v2(connection.get(), command, -1, &statement, nullptr));
        return Statement(statement);
    }

    bool Step(Statement& statement) {
        int result = sqlite3_step(statement.get());
        Need(result);
        return result == SQLITE_ROW;
    }

    static std::string Text(Statement& statement, int column) {
        auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement.get(), column));
        return text ? std::string(text, size_t(sqlite3_column_bytes(statement.get(), column))) : std::string();
    }

    void Bind(Statement& statement, int place, const std::string& text) {
        Need(sqlite3_bind_text(statement.get(), place, text.data(), int(text.size()), SQLITE_STATIC));
    }

    std::unique_ptr<sqlite3, Closer<sqlite3_close>> connection;
};

/// Writes to the file on a thread of its own.
class Writer {
public:
    explicit Writer(std::unique_ptr<Database> file) : database(std::move(file)) {
        thread = std::thread([this] { Work(); });
    }

    ~Writer() {
        {
            std::lock_guard lock(mutex);
            ending = true;
        }
        changed.notify_all();
        thread.join();
    }

    void Write(Changes changes) {
        {
            std::lock_guard lock(mutex);
            changes.merge(waiting); // what failed before tries again, unless there is something newer
            waiting = std::move(changes);
            asked = true;
        }
        changed.notify_all();
    }

    bool Wait() {
        std::unique_lock lock(mutex);
        changed.wait(lock, [this] { return !asked && !writing; });
        return waiting.empty();
    }

private:
    void Work() {
        std::unique_lock lock(mutex);
        for (;;) {
            changed.wait(lock, [this] { return asked || ending; });
            if (!asked) return;
            asked = false;
            writing = true;
            Changes changes = std::exchange(waiting, {});
            lock.unlock();
            bool written = Try(changes);
            lock.lock();
            writing = false;
            if (!written) waiting.merge(changes);
            changed.notify_all();
        }
    }

    bool Try(const Changes& changes) {
        try {
            if (!changes.empty()) database->Write(changes);
            failing = false;
        } catch (const std::exception& error) {
            if (!std::exchange(failing, true)) Log::Error("the player's progress cannot be saved: {}", error.what());
        }
        return !failing;
    }

    std::unique_ptr<Database> database;
    std::mutex mutex;
    std::condition_variable changed;
    Changes waiting;
    bool asked = false, writing = false, ending = false;
    bool failing = false; // so that a full disk is told once
    std::thread thread;
};

unsigned edition = 1; // goes on through every new beginning, or a copy from before could look fresh

struct State {
    State() { ++edition; }

    Files::Path file;
    Values values;
    std::set<std::string, std::less<>> changed;
    std::unique_ptr<Writer> writer;
    Clock::time_point committed;
};
Global<State> state;
const AtBeginning save([] { Flush(); }); // of the game that ends

void Changed(std::string_view key) {
    ++edition;
    if (state->writer && !state->changed.contains(key)) state->changed.emplace(key);
}

void HandOver() {
    Changes changes;
    for (auto& key : state->changed) {
        const std::string* value = Find(key);
        changes[key] = value ? std::optional(*value) : std::nullopt;
    }
    state->changed.clear();
    state->committed = Clock::now();
    state->writer->Write(std::move(changes));
}

Files::Path PutAside(const Files::Path& file) {
    Files::Path aside;
    for (int number = 1; aside.empty() || Files::Exists(aside); number++)
        aside = file.string() + ".damaged-" + std::to_string(number);
    for (const char* part : {"", "-wal", "-shm"})
        if (Files::Exists(file.string() + part)) Files::Move(file.string() + part, aside.string() + part);
    return aside;
}

/// What was saved counts also on a full disk, or one that can only be read. Saving goes on once there is room.
std::unique_ptr<Database> Connect(const Files::Path& file) {
    for (auto access : {Access::Shared, Access::Alone}) {
        try {
            return std::make_unique<Database>(file, access);
        } catch (const Damaged&) {
            throw;
        } catch (const std::exception&) {
            continue;
        }
    }
    return std::make_unique<Database>(file, Access::OnlyRead);
}

} // namespace

void Open(const std::filesystem::path& file) {
    *state = State();
    std::error_code error;
    std::filesystem::create_directories(file.parent_path(), error);
    try {
        std::unique_ptr<Database> database;
        try {
            database = Connect(file);
            database->Read(state->values);
        } catch (const Damaged& damage) {
            database.reset();
            Files::Path aside = PutAside(file);
            Log::Error("{}: damaged ({}), put aside as {}; {} values could be read", file.string(), damage.what(),
                       aside.string(), state->values.size());
            database = std::make_unique<Database>(file);
            for (auto& [key, value] : state->values) state->changed.insert(key);
        }
        state->writer = std::make_unique<Writer>(std::move(database));
        state->file = file;
    } catch (const std::exception& failure) {
        Log::Error("{}: progress will not be saved: {}", file.string(), failure.what());
    }
}

const std::filesystem::path& File() { return state->file; }
unsigned Edition() { return edition; }

const std::string* Find(std::string_view key) {
    auto found = state->values.find(key);
    return found == state->values.end() ? nullptr : &found->second;
}

int Get(std::string_view key, int missing) {
    const std::string* text = Find(key);
    return text ? Numbers::Read<int>(*text).value_or(missing) : missing;
}

float Get(std::string_view key, float missing) {
    const std::string* text = Find(key);
    return text ? Numbers::Read<float>(*text).value_or(missing) : missing;
}

std::string Get(std::string_view key, std::string_view missing) {
    const std::string* text = Find(key);
    return text ? *text : std::string(missing);
}

void Set(std::string_view key, int value) { Set(key, std::string_view(Numbers::Text(value))); }
void Set(std::string_view key, float value) { Set(key, std::string_view(Numbers::Text(value))); }

void Set(std::string_view key, std::string_view value) {
    auto found = state->values.find(key);
    if (found == state->values.end())
        state->values.emplace(key, value);
    else if (found->second != value)
        found->second = value;
    else
        return;
    Changed(key);
}

bool Has(std::string_view key) { return Find(key); }

void Remove(std::string_view key) {
    auto found = state->values.find(key);
    if (found == state->values.end()) return;
    Changed(key);
    state->values.erase(found);
}

void Clear() {
    for (auto& [key, value] : state->values) Changed(key);
    state->values.clear();
}

void Commit() {
    if (!state->changed.empty() && Clock::now() - state->committed >= std::chrono::seconds(1)) HandOver();
}

bool Flush() {
    if (!state->writer) return false;
    HandOver();
    return state->writer->Wait();
}

} // namespace Store
