#include "dev/Options.h"

#include "dev/WindowSample.h"
#include "engine/base/Function.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

#include <algorithm>

namespace {

bool ReadSize(std::string_view text, ivec2& size) {
    auto cross = text.find('x');
    if (cross == text.npos) return false;
    auto width = Numbers::Read<int>(text.substr(0, cross)), height = Numbers::Read<int>(text.substr(cross + 1));
    if (!width || !height || *width < 1 || *height < 1 || *width > 8192 || *height > 8192) return false;
    size = {*width, *height};
    return true;
}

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

bool ReadSong(std::string_view text, Options& options) {
    options.song = Numbers::Read<int>(text);
    if (!options.song) options.ownSong = text;
    return !text.empty();
}

/// An option of the command line.
struct Word {
    std::string_view name, value, meaning;
    Function<bool(std::string_view)> read;
};

Word Switch(std::string_view name, std::string_view meaning, bool& on) {
    return {name, "", meaning, [&on](std::string_view) { return on = true; }};
}
Word Text(std::string_view name, std::string_view value, std::string_view meaning, std::string& text) {
    return {name, value, meaning, [&text](std::string_view given) { return !(text = given).empty(); }};
}
Word Number(std::string_view name, std::string_view meaning, std::optional<int>& number) {
    return {name, "ID", meaning,
            [&number](std::string_view given) { return (number = Numbers::Read<int>(given)).has_value(); }};
}

std::vector<Word> WordsFor(Options& options) {
    std::vector<Word> words;
    words.push_back({"--song", "ID|FILE", "plays this song at once, or one of your own",
                     [&](std::string_view text) { return ReadSong(text, options); }});
    words.push_back(Switch("--hard", "on its hard chart", options.hard));
    words.push_back(Switch("--endless", "round after round", options.endless));
    words.push_back(Text("--side", "NAME", "plays a side road: night, lanterns, rain", options.side));
    words.push_back(Switch("--autopilot", "by itself", options.autopilot));
    words.push_back(Number("--world", "in this world", options.world));
    words.push_back(Number("--ball", "with this ball", options.ball));
    words.push_back(Number("--blocks", "on these blocks", options.blocks));
    words.push_back(Number("--ornament", "and something that the ball wears", options.ornament));
    words.push_back(Text("--window", "NAME", "shows one window with sample data; without a name it lists them all",
                         options.window));
    words.push_back(Text("--language", "NAME", "in another language than the player's: Arabic", options.language));
    words.push_back({"--size", "WxH", "of the window: 720x1280",
                     [&](std::string_view text) { return options.hasSize = ReadSize(text, options.size); }});
    words.push_back(Text("--data", "DIR", "keeps the saves in this folder", options.data));
    words.push_back({"--seconds", "N", "ends after so many",
                     [&](std::string_view text) { return ReadSeconds(text, options.seconds); }});
    words.push_back({"--shot", "FILE[@N]", "saves a picture after N seconds, and ends with the last one",
                     [&](std::string_view text) { return ReadShot(text, options.shots); }});
    words.push_back(Text("--film", "DIR", "saves a picture every 50 ms and, when headless, the sound", options.film));
    words.push_back(Switch("--plain", "without rich effects", options.plain));
    words.push_back(
        Switch("--stats", "prints figures at the end; with --autopilot that is the end of the song", options.stats));
    words.push_back(Switch("--headless", "without screen and sound, as fast as the machine allows", options.headless));
    words.push_back(Switch("--dev", "developer keys", options.dev));
    words.push_back(
        Switch("--from-menu", "without a terminal, a window says why the game can't start", options.fromMenu));
    return words;
}

std::string Help(const std::vector<Word>& words) {
    std::string text = "./play starts the game. For whoever looks at it:\n\n";
    for (const Word& word : words)
        text += fmt::format("  {:<20}{}\n", fmt::format("{} {}", word.name, word.value), word.meaning);
    return text;
}

} // namespace

std::optional<Options> Options::Read(int count, char** given) {
    Options options;
    auto words = WordsFor(options);
    for (int i = 1; i < count; ++i) {
        const std::string_view name = given[i];
        if (name == "--help" || name == "-h") {
            options.answer = Help(words);
            return options;
        }
        if (name == "--window" && i + 1 == count) {
            options.answer = WindowSample::All();
            return options;
        }
        const auto word = std::ranges::find(words, name, &Word::name);
        const bool isKnown = word != words.end();
        const std::string_view value = isKnown && !word->value.empty() && i + 1 < count ? given[++i] : "";
        if (isKnown && word->read(value)) continue;
        Log::Error("{} {}: not understood. ./play --help lists what the game can be asked.", name, value);
        return std::nullopt;
    }
    if (!options.side.empty() && !options.ownSong.empty()) {
        Log::Error("--side takes songs by their number, not {}", options.ownSong);
        return std::nullopt;
    }
    return options;
}
