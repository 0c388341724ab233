/*
 * Asks SDL, the network interfaces and Linux system files about the computer, and searches folders
 * for music. Failures become empty or zero values, or fall back to a usual choice. The language
 * name comes from the first preferred locale, and the form factor from the screen's size and
 * density. The vibration motor is opened at its first use and then kept. The music search runs
 * inside the caller's job, which receives its progress and can cancel it.
 */
#include "engine/device/Device.h"

#include "engine/base/Job.h"
#include "engine/base/Letters.h"
#include "engine/base/Numbers.h"

#include <net/if.h>

#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <ifaddrs.h>
#include <memory>
#include <set>

namespace Device {
namespace {

struct LanguageCode {
    std::string_view code, name;
};
// Several codes can share a name, as `nb`, `nn` and `no` do. Chinese isn't listed because
// LanguageName needs the country to choose its script.
constexpr LanguageCode languages[] = {
    {"af", "Afrikaans"}, {"ar", "Arabic"},        {"be", "Belarusian"},    {"bg", "Bulgarian"}, {"ca", "Catalan"},
    {"cs", "Czech"},     {"da", "Danish"},        {"de", "German"},        {"el", "Greek"},     {"en", "English"},
    {"es", "Spanish"},   {"et", "Estonian"},      {"eu", "Basque"},        {"fi", "Finnish"},   {"fo", "Faroese"},
    {"fr", "French"},    {"he", "Hebrew"},        {"hr", "SerboCroatian"}, {"hu", "Hungarian"}, {"id", "Indonesian"},
    {"is", "Icelandic"}, {"it", "Italian"},       {"ja", "Japanese"},      {"ko", "Korean"},    {"lt", "Lithuanian"},
    {"lv", "Latvian"},   {"nb", "Norwegian"},     {"nl", "Dutch"},         {"nn", "Norwegian"}, {"no", "Norwegian"},
    {"pl", "Polish"},    {"pt", "Portuguese"},    {"ro", "Romanian"},      {"ru", "Russian"},   {"sk", "Slovak"},
    {"sl", "Slovenian"}, {"sr", "SerboCroatian"}, {"sv", "Swedish"},       {"th", "Thai"},      {"tr", "Turkish"},
    {"uk", "Ukrainian"}, {"vi", "Vietnamese"},
};

struct Locale {
    std::string language, country;
};

Locale FirstLocale() {
    // SDL hands over ownership of the list and ends it with an entry without a language, so an
    // empty list is caught below. The texts are copied before the list is freed.
    std::unique_ptr<SDL_Locale, decltype(&SDL_free)> all(SDL_GetPreferredLocales(), SDL_free);
    if (!all || !all->language) return {};
    return {all->language, all->country ? all->country : ""};
}

SDL_Haptic* VibrationMotor() {
    // This is tried only once, and a failure is remembered too: a motor connected later isn't
    // found until the game restarts.
    static SDL_Haptic* const motor = [] {
        SDL_Haptic* first = SDL_InitSubSystem(SDL_INIT_HAPTIC) == 0 ? SDL_HapticOpen(0) : nullptr;
        return first && SDL_HapticRumbleInit(first) == 0 ? first : nullptr;
    }();
    return motor;
}

/// Returns a folder from the player's desktop settings, or `usual` in their home folder.
Files::Path UserFolder(std::string_view kind, std::string_view usual) {
    auto variable = [](const char* name) { return std::string(std::getenv(name) ? std::getenv(name) : ""); };
    Files::Path home = variable("HOME");
    Files::Path settings =
        variable("XDG_CONFIG_HOME").empty() ? home / ".config" : Files::Path(variable("XDG_CONFIG_HOME"));
    std::string known = Files::Read(settings / "user-dirs.dirs").value_or("");

    constexpr std::string_view ownHome = "$HOME/";
    // The line break in front ties the match to the start of a line, so a line that begins with
    // `#` doesn't count. The search adds a line break to the file's text as well, so that its
    // first line can match.
    const std::string mark = fmt::format("\nXDG_{}_DIR=\"", kind);
    size_t from = ("\n" + known).find(mark);
    if (from == std::string::npos) return home / usual;
    // The position was found in a text that is one character longer than `known`, hence the -1.
    // For MUSIC, the mark has 16 characters; a match at 0 gives 15, the first character after the
    // quote.
    from += mark.size() - 1;
    std::string folder = known.substr(from, known.find('"', from) - from);
    return folder.starts_with(ownHome) ? home / folder.substr(ownHome.size()) : Files::Path(folder);
}

} // namespace

std::string Version() { return VERSION; }
int MemoryMb() { return SDL_GetSystemRAM(); }

float DotsPerInch() {
    float diagonal = 0;
    return SDL_GetDisplayDPI(0, &diagonal, nullptr, nullptr) == 0 ? diagonal : 0;
}

std::string FormFactor() {
    SDL_DisplayMode screen{};
    SDL_GetCurrentDisplayMode(0, &screen);
    return FormFactorOf(screen.w, screen.h, DotsPerInch());
}

std::string FormFactorOf(int width, int height, float dotsPerInch) {
    constexpr float maxPhoneInches = 6.5f;
    // If the screen's size is unknown, 0 >= 2 * 0 holds, and the result is "Phone".
    const bool isLong = std::max(width, height) >= 2 * std::min(width, height);
    // A screen of 2048 x 1536 at 264 dots per inch measures 2560 / 264 = 9.7 inches and isn't
    // long, so it is a "Pad". One of 2400 x 1080 is long, and so a "Phone" at any density. An
    // unknown density also gives "Phone".
    const bool isLarge = dotsPerInch > 0 && std::hypot(float(width), float(height)) / dotsPerInch > maxPhoneInches;
    return isLarge && !isLong ? "Pad" : "Phone";
}

std::string Model() {
    auto name = Files::Read("/sys/devices/virtual/dmi/id/product_name");
    return std::string(Numbers::Trim(name.value_or("")));
}

std::string Language() {
    Locale locale = FirstLocale();
    return LanguageName(locale.language, locale.country);
}

std::string LanguageName(std::string_view code, std::string_view country) {
    if (code == "zh") {
        bool isTraditional = country == "TW" || country == "HK" || country == "MO";
        return isTraditional ? "ChineseTraditional" : "ChineseSimplified";
    }
    auto* found = std::ranges::find(languages, code, &LanguageCode::code);
    return std::string(found == std::end(languages) ? "Unknown" : found->name);
}

std::string Country() { return FirstLocale().country; }

Network Connection() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return Network::None;
    std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owned(all, freeifaddrs);
    Network best = Network::None;
    for (ifaddrs* one = all; one; one = one->ifa_next) {
        // The list has an entry for each address of an interface, and the address can be null, so
        // that is checked before its family.
        bool hasAddress =
            one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        if (!hasAddress || !(one->ifa_flags & IFF_RUNNING) || (one->ifa_flags & IFF_LOOPBACK)) continue;
        std::string_view name = one->ifa_name;
        bool isMobile = name.starts_with("ww") || name.starts_with("rmnet") || name.starts_with("ppp");
        // This relies on the order of Network, from worst to best. With `wwan0` and `wlan0` both
        // running, the result is Local.
        best = std::max(best, isMobile ? Network::Mobile : Network::Local);
    }
    return best;
}

void Vibrate(int milliseconds) {
    // A negative time becomes 0, because -1 as a Uint32 would be more than 49 days.
    if (SDL_Haptic* motor = VibrationMotor()) SDL_HapticRumblePlay(motor, 1, Uint32(std::max(milliseconds, 0)));
}

bool CanVibrate() { return VibrationMotor(); }

bool OpenAddress(const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; }
bool CopyText(const std::string& text) { return SDL_SetClipboardText(text.c_str()) == 0; }

Files::Path MusicFolder() { return UserFolder("MUSIC", "Music"); }
Files::Path PictureFolder() { return UserFolder("PICTURES", "Pictures"); }

bool IsMusic(const Files::Path& file) {
    constexpr std::string_view kinds[] = {".mp3", ".ogg",  ".oga", ".opus", ".flac", ".wav",  ".m4a", ".aac",
                                          ".wma", ".aiff", ".mp4", ".m4v",  ".mkv",  ".webm", ".mov", ".avi"};
    return std::ranges::count(kinds, Letters::Lower(file.extension().string())) > 0;
}

std::vector<Files::Path> FindMusic(const std::vector<Files::Path>& folders, JobStatus& job, int depth,
                                   size_t maxFiles) {
    namespace fs = std::filesystem;
    std::set<fs::path> entered;
    // A successful check also marks the folder as entered, so call this only right before
    // searching it. Resolving the links makes two paths to the same folder count as one.
    const auto canEnter = [&](const fs::path& place) {
        std::error_code unreadable;
        fs::directory_iterator(place, unreadable); // an unreadable folder would end the whole search
        return !unreadable && entered.insert(fs::canonical(place, unreadable)).second; // links can form a loop
    };

    std::vector<Files::Path> found;
    std::vector<std::pair<fs::path, int>> places; // linked folders are searched last
    for (const auto& folder : folders) places.emplace_back(folder, depth);
    for (size_t i = 0; i < places.size(); ++i) {
        // This must be a copy: adding a linked folder below can move the contents of `places`.
        const auto [place, levels] = places[i];
        if (!canEnter(place)) continue;
        std::error_code error;
        fs::recursive_directory_iterator each(place, fs::directory_options::skip_permission_denied, error), end;
        for (; each != end && !job.isCancelled && found.size() < maxFiles; each.increment(error)) {
            job.progress = job.progress + 1;
            const Files::Path& path = each->path();
            const bool isHidden = path.filename().native().starts_with('.');
            // Items directly in the start folder have a depth of 0. With 1 level, 1 - 0 - 1 = 0
            // keeps the search out of subfolders; with 2 levels, 1 is left for them.
            const int levelsBelow = levels - each.depth() - 1;
            std::error_code ignored;
            if (!isHidden && each->is_directory(ignored) && levelsBelow > 0) {
                // The iterator doesn't follow links to folders by itself, so they become new
                // starting places with the levels that remain.
                if (each->is_symlink(ignored))
                    places.emplace_back(path, levelsBelow);
                else if (canEnter(path))
                    continue;
            }
            // Folders that get here are hidden, too deep, linked, unreadable or already entered,
            // and the iterator would otherwise go into some of them. The `continue` above skips
            // this line to let it enter.
            each.disable_recursion_pending();
            if (IsMusic(path) && !isHidden && each->is_regular_file(ignored)) found.push_back(path);
        }
    }
    return found;
}

} // namespace Device
