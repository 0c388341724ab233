#include "dev/Options.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

#include <filesystem>

namespace {

bool ReadSize(std::string_view text, ivec2& size) {
    auto cross = text.find('x');
    if (cross == text.npos) return false;
    auto width = Numbers::Read<int>(text.substr(0, cross)), height = Numbers::Read<int>(text.substr(cross + 1));
    if (!width || !height || *width < 1 || *height < 1 || *width > 8192 || *height > 8192) return false;
    size = {*width, *height};
    return true;
}

bool ReadShot(std::string_view text, std::vector<Options::Shot>& shots) {
    Options::Shot shot{std::string(text.substr(0, text.find('@')))};
    if (text.size() > shot.file.size()) {
        auto at = Numbers::Read<double>(text.substr(shot.file.size() + 1));
        if (!at) return false;
        shot.at = *at;
    }
    shots.push_back(shot);
    return !shots.back().file.empty();
}

template <class T>
bool ReadNumber(std::string_view text, T& to) {
    auto number = Numbers::Read<typename std::conditional_t<std::is_same_v<T, double>, double, int>>(text);
    if (number) to = *number;
    return number.has_value();
}

bool ReadSong(std::string_view text, Options& options) {
    options.song = Numbers::Read<int>(text);
    if (!options.song) options.ownSong = text;
    return !text.empty();
}

} // namespace

std::optional<Options> Options::Read(int count, char** words) {
    Options options;
    const struct {
        std::string_view name;
        bool& on;
    } switches[] = {{"--headless", options.headless}, {"--autopilot", options.autopilot}, {"--hard", options.hard},
                    {"--endless", options.endless},   {"--stats", options.stats},         {"--dev", options.dev},
                    {"--plain", options.plain}};
    for (int i = 1; i < count; ++i) {
        std::string_view word = words[i];
        auto found = std::ranges::find(switches, word, [](auto& one) { return one.name; });
        if (found != std::end(switches)) {
            found->on = true;
            continue;
        }
        std::string_view value = i + 1 < count ? words[++i] : "";
        bool good = word == "--song"       ? ReadSong(value, options)
                    : word == "--world"    ? ReadNumber(value, options.world.emplace())
                    : word == "--ball"     ? ReadNumber(value, options.ball.emplace())
                    : word == "--blocks"   ? ReadNumber(value, options.blocks.emplace())
                    : word == "--ornament" ? ReadNumber(value, options.ornament.emplace())
                    : word == "--window"   ? !(options.window = value).empty()
                    : word == "--data"     ? !(options.data = value).empty()
                    : word == "--film"     ? !(options.film = value).empty()
                    : word == "--language" ? !(options.language = value).empty()
                    : word == "--size"     ? ReadSize(value, options.size)
                    : word == "--seconds"  ? ReadNumber(value, options.seconds)
                    : word == "--shot"     ? ReadShot(value, options.shots)
                                           : false;
        if (!good) {
            Log::Error("{} {}: not understood. README.md lists what the game can be asked.", word, value);
            return std::nullopt;
        }
    }
    if (!options.window.empty() && options.data.empty()) // a look at a window is no part of the player's game
        options.data = (std::filesystem::temp_directory_path() / "songroad-windows").string();
    return options;
}
