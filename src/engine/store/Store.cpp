#include "engine/store/Store.h"

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/store/Codes.h"
#include "engine/store/Files.h"

#include <algorithm>
#include <atomic>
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
#include <vector>

namespace Store {
namespace {

using Clock = std::chrono::steady_clock;
using Changes = std::map<std::string, std::optional<std::string>>; // nullopt: the value was removed

struct TextHash : std::hash<std::string_view> {
    using is_transparent = void;
};
using Values = std::unordered_map<std::string, std::string, TextHash, std::equal_to<>>;

/// A file of saved values.
class Database {
public:
    /// `Read` also undoes changes that were only half written when the game was killed. `Unlocked` reads the file
    /// without locks or a journal. This works even if the disk is read-only or another program has locked the file.
    enum class Access { Write, Read, Unlocked };

    Database(const Files::Path& file, Access access) {
        constexpr int flags[] = {SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, SQLITE_OPEN_READWRITE,
                                 SQLITE_OPEN_READONLY | SQLITE_OPEN_URI};
        const std::string name = access == Access::Unlocked ? AddressOf(file) : file.string();
        std::error_code error;
        if (access == Access::Write) std::filesystem::create_directories(file.parent_path(), error);
        sqlite3* opened = nullptr;
        const int result = sqlite3_open_v2(name.c_str(), &opened, flags[int(access)], nullptr);
        connection.reset(opened);
        Check(result);
        sqlite3_busy_timeout(opened, 2000);
        if (access != Access::Write) return;
        std::filesystem::permissions(file, std::filesystem::perms(0600), error);
        Do("create table if not exists saved (key text primary key, value text not null, sum int) without rowid");
    }

    /// Adds the values one by one. If the file is damaged, this throws, but `values` keeps what could be read. Returns
    /// false for saves of older versions, which have no checksums.
    bool Read(Values& values, const char* direction) {
        Statement all = Prepare(fmt::format("select * from saved order by key {}", direction));
        const bool hasSums = sqlite3_column_count(all.get()) > 2;
        int changed = 0;
        while (Step(all)) {
            std::string key = Text(all, 0), value = Text(all, 1);
            if (hasSums && sqlite3_column_int64(all.get(), 2) != SumOf(key, value))
                ++changed;
            else
                values[std::move(key)] = std::move(value);
        }
        if (changed) throw std::runtime_error(fmt::format("{} values don't match their checksums", changed));
        Statement check = Prepare("pragma quick_check(1)");
        if (Step(check) && Text(check, 0) != "ok") throw std::runtime_error(Text(check, 0));
        return hasSums;
    }

    /// Returns how many values were saved, even if not all of them can be read. 0 for saves of older versions.
    size_t Count() { return size_t(std::max(Number("pragma user_version"), 0)); }

    void Write(const Changes& changes) {
        Do("begin immediate");
        try {
            Statement set = Prepare("insert or replace into saved values (?, ?, ?)");
            Statement remove = Prepare("delete from saved where key = ?");
            for (auto& [key, value] : changes) {
                Statement& one = value ? set : remove;
                Bind(one, 1, key);
                if (value) {
                    Bind(one, 2, *value);
                    Check(sqlite3_bind_int64(one.get(), 3, SumOf(key, *value)));
                }
                Step(one);
                sqlite3_reset(one.get());
            }
            Do(fmt::format("pragma user_version = {}", Number("select count(*) from saved")).c_str());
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

    static std::string AddressOf(const Files::Path& file) {
        std::string address = "file:";
        for (char letter : file.string())
            address += std::strchr("%?#", letter) ? fmt::format("%{:02x}", letter) : std::string(1, letter);
        return address + "?immutable=1";
    }

    /// Returns a checksum. Without it, changed letters in a damaged file would go unnoticed.
    static int64_t SumOf(std::string_view key, std::string_view value) {
        return int64_t(Codes::Hash(key)) << 31 ^ Codes::Hash(value);
    }

    void Check(int result) {
        if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return;
        throw std::runtime_error(connection ? sqlite3_errmsg(connection.get()) : sqlite3_errstr(result));
    }

    void Do(const char* command) { Check(sqlite3_exec(connection.get(), command, nullptr, nullptr, nullptr)); }

    Statement Prepare(const std::string& command) {
        sqlite3_stmt* statement = nullptr;
        Check(sqlite3_prepare_v2(connection.get(), command.c_str(), -1, &statement, nullptr));
        return Statement(statement);
    }

    bool Step(Statement& statement) {
        int result = sqlite3_step(statement.get());
        Check(result);
        return result == SQLITE_ROW;
    }

    int Number(const char* question) {
        Statement answer = Prepare(question);
        return Step(answer) ? sqlite3_column_int(answer.get(), 0) : 0;
    }

    static std::string Text(Statement& statement, int column) {
        auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement.get(), column));
        return text ? std::string(text, size_t(sqlite3_column_bytes(statement.get(), column))) : std::string();
    }

    void Bind(Statement& statement, int place, const std::string& text) {
        Check(sqlite3_bind_text(statement.get(), place, text.data(), int(text.size()), SQLITE_STATIC));
    }

    std::unique_ptr<sqlite3, Closer<sqlite3_close>> connection;
};

/// The values of a file. A damaged file is read from both ends, to rescue as many values as possible.
struct Content {
    Values values;
    size_t count = 0;   ///< number of values that were saved; 0 if unknown
    bool isOld = false; ///< saved by an older version, without checksums
    std::string damage; ///< the fault in the file; empty if there is none

    explicit Content(const Files::Path& file) {
        const auto length = Files::Length(file);
        if (!length) return;
        if (*length == 0) {
            damage = "empty";
            return;
        }
        using enum Database::Access;
        for (auto [access, direction] :
             {std::pair(Read, "asc"), std::pair(Unlocked, "asc"), std::pair(Unlocked, "desc")})
            try {
                Database database(file, access);
                count = std::max(count, database.Count());
                isOld = !database.Read(values, direction);
                damage.clear();
                return;
            } catch (const std::exception& problem) {
                damage = problem.what();
            }
    }
};

/// Writes to one file, on its own thread. After a failure, or if the file is damaged or out of date, the writer needs
/// all values and replaces the file.
class Writer {
public:
    Writer(Files::Path to, bool wantsAll, bool isDamaged)
        : needsAll(wantsAll), keepsOld(isDamaged), file(std::move(to)), thread([this] { Work(); }) {}

    ~Writer() {
        {
            std::lock_guard lock(mutex);
            isEnding = true;
        }
        changed.notify_all();
        thread.join();
    }

    void Write(Changes changes, bool hasAllValues) {
        {
            std::lock_guard lock(mutex);
            if (!hasAllValues) changes.merge(waiting.changes); // newer changes win
            waiting = {.changes = std::move(changes), .hasAllValues = hasAllValues || waiting.hasAllValues};
            hasTask = true;
        }
        changed.notify_all();
    }

    bool Wait() {
        std::unique_lock lock(mutex);
        changed.wait(lock, [this] { return !hasTask && !isWriting; });
        return !needsAll;
    }

    std::atomic<bool> needsAll;
    std::atomic<bool> keepsOld; ///< true: the replaced file is kept under another name
    std::atomic<bool> isFailing = false;

private:
    struct Task {
        Changes changes;
        bool hasAllValues = false;
    };

    void Work() {
        std::unique_lock lock(mutex);
        for (;;) {
            changed.wait(lock, [this] { return hasTask || isEnding; });
            if (!hasTask) return;
            hasTask = false;
            isWriting = true;
            const Task task = std::exchange(waiting, {});
            lock.unlock();
            Try(task);
            lock.lock();
            isWriting = false;
            changed.notify_all();
        }
    }

    void Try(const Task& task) {
        if (needsAll && !task.hasAllValues) return; // a file with only these changes would look complete
        try {
            needsAll = false; // cleared before writing, because the game may set it again while this runs
            if (task.hasAllValues) Renew(task.changes);
            if (!database) database = std::make_unique<Database>(file, Database::Access::Write);
            if (!task.hasAllValues && !task.changes.empty()) database->Write(task.changes);
            isFailing = false;
        } catch (const std::exception& problem) {
            database.reset();
            needsAll = true;
            if (!isFailing.exchange(true))
                Log::Error("{}: can't save the player's progress: {}", file.string(), problem.what());
        }
    }

    /// Replaces the file. The old one stays until the new one is complete.
    void Renew(const Changes& all) {
        database.reset();
        const Files::Path fresh = file.string() + Files::unfinished;
        Files::Remove(fresh);
        Database(fresh, Database::Access::Write).Write(all);
        const Files::Path backup = keepsOld.exchange(false) ? Files::NameForDamaged(file) : Files::Path();
        for (const char* part : {"", "-journal", "-wal", "-shm"}) {
            const Files::Path old = file.string() + part;
            if (!backup.empty() && Files::Exists(old)) Files::Move(old, backup.string() + part);
            if (*part) Files::Remove(old); // SQLite would think that it belongs to the new file
        }
        if (!Files::Move(fresh, file)) throw std::runtime_error("the file can't be replaced");
    }

    const Files::Path file;
    std::unique_ptr<Database> database;
    std::mutex mutex;
    std::condition_variable changed;
    Task waiting;
    bool hasTask = false, isWriting = false, isEnding = false;
    std::thread thread;
};

unsigned edition = 1; // never reset, or a cached value from before the reset could look up to date

struct State {
    State() { ++edition; }

    Files::Path file;
    Values values;
    bool hasLost = false;
    std::set<std::string, std::less<>> changedKeys;
    std::vector<std::unique_ptr<Writer>> writers; ///< one for the file, one for its copy
    Clock::time_point lastSent;
};
Global<State> state;
const OnReset save([] { Flush(); }); // saves the last changes before the reset

void MarkChanged(std::string_view key) {
    ++edition;
    if (!state->writers.empty() && !state->changedKeys.contains(key)) state->changedKeys.emplace(key);
}

void SendToWriters() {
    Changes changes;
    for (auto& key : state->changedKeys) {
        const std::string* value = Find(key);
        changes[key] = value ? std::optional(*value) : std::nullopt;
    }
    state->changedKeys.clear();
    state->lastSent = Clock::now();
    for (auto& writer : state->writers)
        if (writer->needsAll)
            writer->Write({state->values.begin(), state->values.end()}, true);
        else
            writer->Write(changes, false);
}

} // namespace

void Open(std::filesystem::path file, bool saves) { // by value, since it may come from File()
    // save the last changes to the file that was open before
    Flush();
    *state = State();
    state->file = file;
    const Files::Path files[] = {file, Files::Path(file).replace_extension(".copy.db")};
    Content found[] = {Content(files[0]), Content(files[1])};
    auto best = std::ranges::find_if(found, [](auto& one) { return one.damage.empty() && !one.values.empty(); });
    if (best != std::end(found))
        state->values = best->values;
    else // insert() keeps what is already there, so the file wins over its copy
        for (auto& one : found) state->values.insert(one.values.begin(), one.values.end());

    const auto isDamaged = [](auto& one) { return !one.damage.empty(); };
    const size_t count = std::max(found[0].count, found[1].count); // two damaged files may complete each other
    state->hasLost = best == std::end(found) && std::ranges::any_of(found, isDamaged) &&
                     (count == 0 || state->values.size() < count);
    for (size_t i = 0; i < std::size(found); ++i) {
        if (isDamaged(found[i]))
            Log::Error("{}: damaged ({}), {} values could be read, continuing with {}", files[i].string(),
                       found[i].damage, found[i].values.size(), state->values.size());
        const bool isGood = Files::Exists(files[i]) && !isDamaged(found[i]) && !found[i].isOld &&
                            found[i].values == state->values; // other files are replaced
        if (saves && !file.empty())
            state->writers.push_back(std::make_unique<Writer>(files[i], !isGood, isDamaged(found[i])));
    }
}

void DropUnreadable(const std::vector<std::string>& keys) {
    if (keys.empty()) return;
    for (auto& writer : state->writers) writer->keepsOld = writer->needsAll = true;
    for (auto& key : keys) Remove(key);
    state->hasLost = true;
    Log::Error("{}: {} saved values can't be read, removing them", state->file.string(), keys.size());
}

bool HasLostValues() { return state->hasLost; }
bool CannotSave() { return !state->writers.empty() && state->writers[0]->isFailing; }

const std::filesystem::path& File() { return state->file; }
unsigned Edition() { return edition; }

const std::string* Find(std::string_view key) {
    auto found = state->values.find(key);
    return found == state->values.end() ? nullptr : &found->second;
}

int Get(std::string_view key, int fallback) {
    const std::string* text = Find(key);
    return text ? Numbers::Read<int>(*text).value_or(fallback) : fallback;
}

float Get(std::string_view key, float fallback) {
    const std::string* text = Find(key);
    return text ? Numbers::Read<float>(*text).value_or(fallback) : fallback;
}

std::string Get(std::string_view key, std::string_view fallback) {
    const std::string* text = Find(key);
    return text ? *text : std::string(fallback);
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
    MarkChanged(key);
}

bool Has(std::string_view key) { return Find(key); }

void Remove(std::string_view key) {
    auto found = state->values.find(key);
    if (found == state->values.end()) return;
    MarkChanged(key);
    state->values.erase(found);
}

std::vector<std::string> Keys(std::string_view prefix) {
    std::vector<std::string> keys;
    for (auto& [key, value] : state->values)
        if (key.starts_with(prefix)) keys.push_back(key);
    std::ranges::sort(keys);
    return keys;
}

void Clear() {
    for (auto& [key, value] : state->values) MarkChanged(key);
    state->values.clear();
}

void Commit() {
    const auto isBehind = [](auto& writer) { return writer->needsAll.load(); };
    const bool hasWork = !state->changedKeys.empty() || std::ranges::any_of(state->writers, isBehind);
    if (hasWork && Clock::now() - state->lastSent >= std::chrono::seconds(1)) SendToWriters();
}

bool Flush() {
    if (state->writers.empty()) return false;
    SendToWriters();
    state->writers[1]->Wait();
    return state->writers[0]->Wait();
}

void StopSaving() {
    if (state->writers.empty()) return;
    Flush();
    state->writers.clear();
    Log::Info("{}: no longer saving", state->file.string());
}

} // namespace Store
