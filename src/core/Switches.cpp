/*
 * Fills the switches from JSON files by matching entries to field names. The first call to `Now`
 * lays the player's file over the defaults. `ReadServed` then applies the served file and the
 * player's file once more, both limited to names that start with "Xmas_", so the player's values
 * win.
 */
#include "core/Switches.h"

#include "engine/base/Global.h"
#include "engine/base/Guard.h"
#include "engine/store/Records.h"

/// Reads switches from a file. A faulty value only affects its own switch.
static void ReadFrom(Switches& now, const Files::Path& from, std::string_view prefix = {}) {
    // A file that can't be loaded counts as an empty object, which leaves the switches as they
    // are.
    auto file = Records::Load<Records::Json>(from).value_or(Records::Json::object());
    now.EachField([&](const char* name, auto& value) {
        const auto found = file.find(name);
        if (found == file.end() || !std::string_view(name).starts_with(prefix)) return;
        Guard(now, name, [&] {
            // JSON numbers don't convert to bool by themselves, so 1 becomes true here, and 0 or
            // -1 false.
            if (std::is_same_v<decltype(value), bool&> && found->is_number_integer()) *found = found->get<int>() > 0;
            found->get_to(value);
        });
        file.erase(found);
    });
    // With a prefix, the entries left over include names that were skipped on purpose, so they
    // aren't reported.
    if (!prefix.empty()) return;
    for (const char* name : {"Ad_Show_PlayTime", "Ad_Show_PlayCount", "Ad_Show_FirstAdiCount", "Revive_Text"})
        file.erase(name); // these are known, but have no effect
    for (auto& [name, value] : file.items()) Log::Warning("{}: unknown switch \"{}\"", from.string(), name);
}

static Files::Path OwnFile() { return Files::Saves("remote.json"); }

Switches& Switches::Now() {
    static Global<std::optional<Switches>> values;
    if (!*values) ReadFrom(values->emplace(), OwnFile());
    return **values;
}

void Switches::ReadServed(const std::filesystem::path& served) {
    if (served.empty()) return;
    for (const auto& file : {served, OwnFile()}) ReadFrom(Now(), file, "Xmas_");
}
