/*
 * Finds paths in the folders for assets, saves and the cache, and reads, writes and lists files. A
 * name that leads out of its folder becomes an empty path, which `Read`, `Write`, `Append` and
 * `Move` answer with a failure, so callers can pass it on unchecked. `Write` and `Append` share
 * `WriteTo`, whose flags decide whether the text replaces the content or is added to it.
 */
#include "engine/store/Files.h"

#include "engine/base/Letters.h"
#include "engine/base/Log.h"

#include <sys/file.h>

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <algorithm>
#include <cstring>
#include <fcntl.h>
#include <fnmatch.h>
#include <fstream>
#include <memory>
#include <unistd.h>
#include <unordered_map>

namespace fs = std::filesystem;

namespace Files {
namespace {

using Text = std::unique_ptr<char, decltype(&SDL_free)>;

Path UsualSaves() {
    // `SDL_GetPrefPath` also creates the folder. If it fails, saves go to a folder in the working
    // directory.
    Text folder(SDL_GetPrefPath("", "songroad"), SDL_free);
    return folder ? folder.get() : "saves";
}

Path chosenSaves;

const Path& SavesFolder() {
    if (chosenSaves.empty()) chosenSaves = UsualSaves();
    return chosenSaves;
}

const Path& AssetsFolder() {
    static const Path folder = [] {
        Text program(SDL_GetBasePath(), SDL_free);
        Path programFolder = program ? program.get() : ".";
        return fs::exists(programFolder / "assets") ? programFolder / "assets" : programFolder / "../assets";
    }();
    return folder;
}

Path Inside(const Path& folder, std::string_view name) {
    Path path = Path(name).lexically_normal();
    // After normalising, `..` can only remain at the front: "a/../../b" becomes "../b". Absolute
    // names are refused because `folder / path` would drop the folder.
    bool leadsOut = path.is_absolute() || (!path.empty() && *path.begin() == "..");
    return leadsOut ? Path() : folder / path;
}

/// Maps lower-case names to assets.
const std::unordered_map<std::string, Path>& AssetNames() {
    // The assets are scanned once, so files added later are found only by their exact name. Of two
    // names that differ only in case, the first one found is kept.
    static const auto names = [] {
        std::unordered_map<std::string, Path> result;
        std::error_code error;
        for (fs::recursive_directory_iterator each(AssetsFolder(), error), end; each != end; each.increment(error))
            result.emplace(Letters::Lower(each->path().lexically_relative(AssetsFolder()).string()), each->path());
        return result;
    }();
    return names;
}

bool Failed(std::string_view what, const Path& path, int reason) {
    Log::Warning("{}: {}: {}", path.string(), what, std::strerror(reason));
    return false;
}

bool WriteTo(const Path& file, std::string_view text, int flags) {
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    int handle = open(file.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | flags, 0600);
    if (handle < 0) return Failed("can't be written", file, errno);
    int reason = 0;
    // `write` may take just a part: if 4 of 10 bytes are written, the other 6 follow in the next
    // round. An interruption by a signal isn't an error, and the call is repeated.
    while (!text.empty() && reason == 0) {
        ssize_t written = write(handle, text.data(), text.size());
        if (written >= 0)
            text.remove_prefix(size_t(written));
        else if (errno != EINTR)
            reason = errno;
    }
    // without fdatasync, the file could be renamed on the disk before its text has been written
    if (reason == 0 && (flags & O_TRUNC) && fdatasync(handle) != 0) reason = errno;
    // Closing can report a failed write late, but an earlier error takes precedence.
    if (close(handle) != 0 && reason == 0) reason = errno;
    return reason == 0 || Failed("can't be written", file, reason);
}

} // namespace

// An absolute path still holds after the working directory changes.
void SetSavesFolder(const Path& folder) { chosenSaves = fs::absolute(folder); }

Path Assets(std::string_view name) {
    Path exact = Inside(AssetsFolder(), name);
    if (exact.empty() || Exists(exact)) return exact;
    auto found = AssetNames().find(Letters::Lower(Path(name).lexically_normal().string()));
    return found == AssetNames().end() ? Path() : found->second;
}

Path Saves(std::string_view name) { return Inside(SavesFolder(), name); }
Path Cache(std::string_view name) { return Inside(SavesFolder() / "cache", name); }

std::optional<std::string> Read(const Path& file) {
    auto length = Length(file);
    if (!length) return {}; // opening a pipe would block forever
    std::ifstream stream(file, std::ios::binary);
    if (!stream) return {};
    std::string text(*length, '\0');
    stream.read(text.data(), std::streamsize(text.size()));
    // `bad` doesn't report an early end, so a file that has become shorter since `Length` is cut
    // to what was read.
    if (stream.bad()) return {};
    text.resize(size_t(stream.gcount()));
    return text;
}

std::optional<uint64_t> Length(const Path& file) {
    std::error_code error;
    if (!fs::is_regular_file(file, error)) return {};
    uint64_t length = fs::file_size(file, error);
    return error ? std::nullopt : std::optional(length);
}

bool Exists(const Path& path) {
    std::error_code error;
    return fs::exists(path, error);
}

bool Write(const Path& file, std::string_view text) {
    if (file.empty()) return false;
    Path fresh = file;
    // The text goes to a neighbouring file first, and the rename then replaces the old one in a
    // single step. Whoever reads meanwhile gets the old or the new text, and a failed write leaves
    // the old file in place.
    fresh += unfinished;
    if (WriteTo(fresh, text, O_TRUNC) && Move(fresh, file)) return true;
    Remove(fresh);
    return false;
}

bool Append(const Path& file, std::string_view text) { return !file.empty() && WriteTo(file, text, O_APPEND); }

bool Move(const Path& from, const Path& to) {
    if (from.empty() || to.empty()) return false;
    std::error_code error;
    fs::create_directories(to.parent_path(), error);
    fs::rename(from, to, error);
    return !error || Failed("can't be moved", from, error.value());
}

bool Remove(const Path& path) {
    std::error_code error;
    // Takes a folder with everything in it. A path that doesn't exist counts as removed.
    fs::remove_all(path, error);
    return !error;
}

Path NameForDamaged(const Path& file) {
    for (int number = 1;; ++number)
        if (Path name = fmt::format("{}.damaged-{}", file.string(), number); !Exists(name)) return name;
}

bool Claim(const Path& file) {
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    const int handle = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600); // never closed, to keep the lock
    // False only if the lock is already held through another handle. If the file can't be opened,
    // or locking fails for another reason, the result is true. The system drops the lock when the
    // process ends, even by a crash.
    return handle < 0 || flock(handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

std::vector<Path> List(const Path& folder, const std::string& pattern, Depth depth) {
    std::vector<Path> result;
    std::error_code error;
    auto options = fs::directory_options::skip_permission_denied;
    for (fs::recursive_directory_iterator each(folder, options, error), end; each != end; each.increment(error)) {
        // This holds just for the current entry, so it is repeated for each one.
        if (depth == Depth::Folder) each.disable_recursion_pending();
        std::error_code gone;
        if (each->is_regular_file(gone) && fnmatch(pattern.c_str(), each->path().filename().c_str(), 0) == 0)
            result.push_back(each->path());
    }
    // The file system lists entries in no fixed order.
    std::sort(result.begin(), result.end());
    return result;
}

} // namespace Files
