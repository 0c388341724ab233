/*
 * Turns the command line into an Options value and checks it in two stages. Read builds a table of
 * options whose readers write straight into the fields, looks up each argument in it, and then
 * checks combinations. IdsExist later compares the IDs and names with the game's tables, which
 * must be loaded by then. Both stop at the first mistake and log it.
 */
#include "dev/Options.h"

#include "content/Collection.h"
#include "data/SongTable.h"
#include "dev/WindowSample.h"
#include "engine/base/Function.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/object/ComponentType.h"
#include "engine/store/Files.h"
#include "side/SideRoads.h"
#include "world/Worlds.h"

#include <fmt/ranges.h>

#include <algorithm>

namespace {

// Reads text such as "720x1280", split at the first "x". Both sides must be from 1 to 8192, and
// `size` stays as it was if either is wrong.
bool ReadSize(std::string_view text, ivec2& size) {
    auto cross = text.find('x');
    if (cross == text.npos) return false;
    auto width = Numbers::Read<int>(text.substr(0, cross)), height = Numbers::Read<int>(text.substr(cross + 1));
    if (!width || !height || *width < 1 || *height < 1 || *width > 8192 || *height > 8192) return false;
    size = {*width, *height};
    return true;
}

// A negative number is stored too, but the false result makes Options::Read drop the whole set of
// options.
bool ReadSeconds(std::string_view text, double& seconds) {
    auto number = Numbers::Read<double>(text);
    if (number) seconds = *number;
    return number && *number >= 0;
}

bool ReadShot(std::string_view text, std::vector<Options::Shot>& shots) {
    Options::Shot shot{std::string(text.substr(0, text.find('@')))};
    const bool isTimed = text.size() > shot.file.size();
    if (isTimed && !ReadSeconds(text.substr(shot.file.size() + 1), shot.at)) return false;
    shots.push_back(shot);
    return !shot.file.empty();
}

// Text that reads as a whole number is taken as an ID, and anything else as a path. Whether the
// song or file exists is checked later in IdsExist.
bool ReadSong(std::string_view text, Options& options) {
    options.song = Numbers::Read<int>(text);
    if (!options.song) options.ownSong = text;
    return !text.empty();
}

/// A command-line option. `read` returns false if its value is invalid.
struct Option {
    std::string_view name, value, help;
    Function<bool(std::string_view)> read;
};

// The empty `value` tells Options::Read not to take the next argument. The reader keeps a
// reference to the field, as do those of the other options, so the Options object must outlive the
// list and stay in place while it is used.
Option Switch(std::string_view name, std::string_view help, bool& on) {
    return {name, "", help, [&on](std::string_view) { return on = true; }};
}
// Assigns first and then tests the result, so an empty or missing value counts as wrong.
Option Text(std::string_view name, std::string_view value, std::string_view help, std::string& text) {
    return {name, value, help, [&text](std::string_view given) { return !(text = given).empty(); }};
}
Option Number(std::string_view name, std::string_view help, std::optional<int>& number) {
    return {name, "ID", help,
            [&number](std::string_view given) { return (number = Numbers::Read<int>(given)).has_value(); }};
}

std::vector<Option> OptionsFor(Options& options) {
    std::vector<Option> list;
    list.push_back({"--song", "ID|FILE", "plays this song at once, such as 1007, or a sound file of your own",
                    [&](std::string_view text) { return ReadSong(text, options); }});
    list.push_back(Switch("--hard", "plays the hard road", options.isHard));
    list.push_back(Switch("--endless", "plays an endless run", options.isEndless));
    list.push_back(Text("--side", "NAME", "plays a side road: night, lanterns or rain", options.side));
    list.push_back(Switch("--autopilot", "lets the game play by itself", options.hasAutopilot));
    list.push_back(Number("--world", "plays in this world", options.world));
    list.push_back(Number("--ball", "plays with this ball", options.ball));
    list.push_back(Number("--blocks", "plays on these blocks", options.blocks));
    list.push_back(Number("--ornament", "puts this ornament on the ball", options.ornament));
    list.push_back(
        Text("--window", "NAME", "shows a window with sample data; without a name, lists all windows", options.window));
    list.push_back(Text("--language", "NAME", "uses another language, such as Arabic", options.language));
    // `hasSize` takes the reader's result, so it is true only after a valid size.
    list.push_back({"--size", "WxH", "sets the size of the window, such as 720x1280",
                    [&](std::string_view text) { return options.hasSize = ReadSize(text, options.size); }});
    list.push_back(Text("--data", "DIR", "keeps the saves in this folder", options.data));
    list.push_back({"--seconds", "N", "quits after N seconds",
                    [&](std::string_view text) { return ReadSeconds(text, options.seconds); }});
    list.push_back({"--shot", "FILE[@N]", "saves a screenshot after N seconds, and quits after the last one",
                    [&](std::string_view text) { return ReadShot(text, options.shots); }});
    list.push_back(
        Text("--film", "DIR", "saves a screenshot every 50 ms, and with --headless the sound", options.film));
    list.push_back(Switch("--plain", "turns off rich effects", options.hasFewEffects));
    list.push_back(
        Switch("--stats", "prints statistics at the end; with --autopilot, quits after the song", options.printsStats));
    list.push_back(Switch("--headless", "runs without screen and sound card, as fast as possible", options.isHeadless));
    list.push_back(Switch("--dev", "turns on the developer keys", options.hasDeveloperKeys));
    list.push_back(Switch("--from-menu", "shows errors in a window, because there is no terminal", options.isFromMenu));
    return list;
}

// Pads the name and value together to 20 columns so that the help texts line up: "--song ID|FILE"
// has 14 characters and gets 6 spaces.
std::string Help(const std::vector<Option>& list) {
    std::string text = "./play starts the game. These options are for developers:\n\n";
    for (const Option& option : list)
        text += fmt::format("  {:<20}{}\n", fmt::format("{} {}", option.name, option.value), option.help);
    return text;
}

} // namespace

std::optional<Options> Options::Read(int count, char** given) {
    Options options;
    auto list = OptionsFor(options);
    // Starts at 1 because the first argument is the program's own name.
    for (int i = 1; i < count; ++i) {
        const std::string_view name = given[i];
        // Returns at once, so arguments after this one aren't read. A mistake before it has
        // already ended the loop.
        if (name == "--help" || name == "-h") {
            options.output = Help(list);
            return options;
        }
        // Only as the last argument does `--window` list the names. Otherwise it takes the next
        // argument like other options with a value.
        if (name == "--window" && i + 1 == count) {
            options.output = WindowSample::Names();
            return options;
        }
        const auto option = std::ranges::find(list, name, &Option::name);
        const bool isKnown = option != list.end();
        // `++i` runs only if the option takes a value and another argument is left. If none is
        // left, the reader gets an empty text and can reject it.
        const std::string_view value = isKnown && !option->value.empty() && i + 1 < count ? given[++i] : "";
        if (isKnown && option->read(value)) continue;
        if (isKnown)
            Log::Error("Wrong value for {}: \"{}\". Try ./play --help.", name, value);
        else
            Log::Error("Unknown option: {}. Try ./play --help.", name);
        return std::nullopt;
    }
    // Checked after the loop because the options can come in any order.
    if (!options.side.empty() && !std::ranges::count(SideRoads::all, options.side)) {
        Log::Error("Unknown side road: {}. The side roads are: {}", options.side, fmt::join(SideRoads::all, ", "));
        return std::nullopt;
    }
    if (!options.side.empty() && !options.ownSong.empty()) {
        Log::Error("--side needs the ID of a song, not {}", options.ownSong);
        return std::nullopt;
    }
    return options;
}

// An option that wasn't given passes its check. The chain of && stops at the first failure, so one
// error is logged even if several IDs are wrong.
bool Options::IdsExist() const {
    const auto isSong = [](int id) {
        return std::ranges::count(SongTable::Instance().Listed(), id, &SongData::SongId) > 0;
    };
    // An item counts as existing if its piece in the collection has a name.
    const auto isItem = [](Reward::Kind kind, int id) {
        return !Collection::PieceOf({.kind = kind, .id = id}).name.empty();
    };
    // Returns `exists` unchanged so that the checks can be chained. `value` is generic because
    // windows are named by text and the rest by number.
    const auto check = [](bool exists, std::string_view option, const auto& value, std::string_view place) {
        if (!exists) Log::Error("{} {}: not found. See {}.", option, value, place);
        return exists;
    };
    if (!ownSong.empty() && !Files::Exists(ownSong)) {
        Log::Error("--song {}: there is no such file", ownSong);
        return false;
    }
    // Only the part before a colon has to name a registered type, so "Gallery:2" is looked up as
    // "Gallery". Without a colon, the whole name is used.
    const bool isWindow = window.empty() || ComponentType::Find(window.substr(0, window.find(':')));
    return check(isWindow, "--window", window, "./play --window") &&
           (!song || check(isSong(*song), "--song", *song, "assets/tables/songs.txt")) &&
           (!world || check(Worlds::Of(*world).id == *world, "--world", *world, "src/world/Worlds.cpp")) &&
           (!ball || check(isItem(Reward::Ball, *ball), "--ball", *ball, "assets/tables/weapons.txt")) &&
           (!blocks || check(isItem(Reward::Blocks, *blocks), "--blocks", *blocks, "assets/tables/blocks.txt")) &&
           (!ornament ||
            check(isItem(Reward::Ornament, *ornament), "--ornament", *ornament, "assets/tables/skins.txt"));
}
