/*
 * Reads, writes and publishes lists of downloadable files. `Read` and `Text` are counterparts, and
 * `Publish` relies on that: it checks each file with `FaultOf`, turns the list into text and reads
 * it back before writing it. The lists for both folders come first and the index that names their
 * digests comes last, all with the same version.
 */
#include "content/ContentList.h"

#include "core/Version.h"
#include "data/ReadTable.h"
#include "data/SongTable.h"
#include "data/TableFault.h"
#include "data/TableParser.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/device/Device.h"
#include "engine/render/Picture.h"
#include "engine/store/Codes.h"

namespace {

// Shared by `Read` and `Text`. The space at the end belongs to the mark, so a line with "#v:1"
// isn't taken for a version.
constexpr std::string_view versionMark = "#v: ";
constexpr uint64_t maxFileBytes = 100'000'000;

/// Returns false for paths that are hidden, lead to a parent folder or have unusual characters.
bool IsSafe(std::string_view name) {
    // Checks each part of the path by itself: "covers/../x.png" fails because of its second part,
    // while "a..b" passes.
    for (const auto part : TableParser::Split(name, "/", true)) {
        // Takes an unsigned char because `std::isalnum` has undefined behavior for negative
        // values, which bytes above 127 can be in a plain char.
        const auto isPlain = [](unsigned char letter) {
            return std::isalnum(letter) || letter == '-' || letter == '_' || letter == '.';
        };
        if (part.empty() || part.front() == '.' || !std::ranges::all_of(part, isPlain)) return false;
    }
    return true;
}

/// Returns why the game can't use this file, or an empty text if it can.
std::string FaultOf(const Files::Path& name, std::string_view text) {
    // Also catches files that couldn't be read, because `Publish` passes an empty text for them.
    if (text.empty()) return "it is empty";
    if (!IsSafe(name.string())) return "its name has a space, a special character or a dot at the start";
    const std::string folder = name.parent_path().string();
    if (!folder.empty() && !Files::Exists(Files::Assets(folder))) return fmt::format("no folder is called {}", folder);
    if (folder == "charts" && text.find("StartTime") == text.npos) return "it isn't a chart from build/assets/charts";
    if (folder == "covers" && !Picture::Decode({reinterpret_cast<const uint8_t*>(text.data()), text.size()}))
        return "it isn't an image";
    const auto own = Files::Read(Files::Assets(name.string()));
    // Further checks compare a table with the game's own one. A table that the game doesn't have
    // yet passes without them.
    if (folder != "tables" || !own) return "";
    if (const auto fault = TableFault(text, *own); !fault.empty()) return fault;
    // The names of the columns are in the second line, separated by tabs.
    const auto columns = [](std::string_view table) {
        return TableParser::Split(TableParser::Split(table, "\r\n", false).at(1), "\t", false);
    };
    const auto known = columns(*own);
    // Only additional columns are a fault in this loop. It doesn't notice missing ones.
    for (const auto column : columns(text))
        if (std::ranges::find(known, column) == known.end())
            return fmt::format("it has an unknown column \"{}\"", column);
    if (name.stem().string().starts_with("songs")) {
        const auto songs = TableParser::ParseRows<SongData>(text, name.string());
        // Two lines come before the rows, so a table of 10 lines has to give 8 songs. With 7, 7 +
        // 2 < 10 shows that a row was dropped.
        if (!songs || songs->size() + 2 < TableParser::Split(text, "\r\n", false).size()) return "a row has a mistake";
    }
    return "";
}

} // namespace

ContentList::File ContentList::File::Of(std::string_view bytes) {
    return {Codes::Base64(Codes::Sha1(bytes)), bytes.size()};
}

ContentList ContentList::Read(std::string_view text) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    // With the mark left in place, the first line wouldn't start with `versionMark`, and the
    // version would stay 0.
    if (text.starts_with(byteOrderMark)) text.remove_prefix(byteOrderMark.size());
    ContentList list;
    int skipped = 0;
    for (const auto line : TableParser::Split(text, "\r\n", false)) {
        if (line.starts_with(versionMark)) {
            // Takes 10000002 from "#v: 10000002, 2". The number of files after the comma isn't
            // checked, and an unreadable version becomes 0.
            const auto number = TableParser::Split(line.substr(versionMark.size()), ",", true).front();
            list.version = Numbers::Read<int>(number).value_or(0);
            continue;
        }
        const auto parts = TableParser::Split(line, "|@", true);
        const auto length = parts.size() < 3 ? std::nullopt : Numbers::Read<uint64_t>(parts[2]);
        // The length is tested first, because it exists only if the line has at least three parts.
        // This makes `parts[0]` and `parts[1]` valid.
        if (!length || *length > maxFileBytes || !IsSafe(parts[0])) {
            // Logs just the first bad line, cut to 200 bytes, so that a wrong page from the server
            // doesn't flood the log.
            if (++skipped == 1) Log::Warning("content server: ignoring the line \"{}\"", line.substr(0, 200));
            continue;
        }
        list.files[std::string(parts[0])] = {std::string(parts[1]), *length};
    }
    return list;
}

std::string ContentList::Text() const {
    std::string text = fmt::format("{}{}, {}\n", versionMark, version, files.size());
    // The map is sorted by name, so equal lists give equal texts and therefore equal digests.
    for (const auto& [name, file] : files) text += fmt::format("{}|{}|{}\n", name, file.digest, file.length);
    return text;
}

int ContentList::FirstVersion() {
    const auto game = Version::Read(Device::Version()).value_or(Version());
    int version = 0;
    // Gives each number two decimal digits: 1.12.0 becomes 11200, and then 11200000. Larger
    // numbers count as 99, which keeps them out of their neighbor's digits and the result within
    // an int. The last three digits leave room for 999 publications per game version.
    for (size_t i = 0; i < 3; ++i) version = version * 100 + std::clamp(game.numbers[i], 0, 99);
    return version * 1000;
}

bool ContentList::Publish(const Files::Path& folder) {
    const auto write = [&](std::string_view name, std::string_view text) {
        const auto file = folder / name;
        if (!Files::Write(file, text)) return false;
        std::filesystem::permissions(file, std::filesystem::perms(0644)); // lets the web server read it
        return true;
    };
    const auto lists = "lists.txt";
    ContentList index{.version = Read(Files::Read(folder / lists).value_or("")).version, .files = {}};
    // Players skip a list whose version isn't higher than their own. After 10203004, game 1.2.3
    // publishes 10203005, and game 1.3.0 starts at 10300001.
    index.version = std::max(index.version, FirstVersion()) + 1;
    bool isValid = true;
    for (const auto& part : std::filesystem::directory_iterator(folder))
        if (part.is_directory() && part.path().filename() != "start" && part.path().filename() != "later")
            Log::Warning("{}: players don't get this folder, only start/ and later/", part.path().string());
    for (const std::string name : {"start", "later"}) {
        ContentList list{.version = index.version, .files = {}};
        for (const auto& file : Files::List(folder / name, "*", Files::Depth::Deep)) {
            const auto served = file.lexically_relative(folder / name);
            const auto text = Files::Read(file).value_or("");
            if (const auto fault = FaultOf(served, text); !fault.empty()) {
                Log::Error("{}: the game can't use this file: {}", file.string(), fault);
                // Goes on with the folder, so that one attempt logs the faults of all its files.
                isValid = false;
            }
            list.files[served.string()] = File::Of(text);
        }
        const std::string text = list.Text();
        // Reading the text back finds entries that players would leave out, such as files above
        // `maxFileBytes`.
        if (!isValid || Read(text).files != list.files || !write(name + ".txt", text)) return false;
        index.files[name] = {File::Of(text).digest, list.files.size()};
    }
    // Writes the index last and only if the rest succeeded, because players read it first and look
    // for the lists that it names.
    return write("game.json", fmt::format("{{\"version\": \"{}\"}}\n", Device::Version())) &&
           write(lists, index.Text());
}
