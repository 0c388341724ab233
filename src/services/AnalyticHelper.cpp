/*
 * Gathers the values of a game event into a record and appends it to events.log as one line, if
 * the EventLog switch is on. The song and equip variants add their own value and hand over to
 * SendEvent, which adds launched_before and the location; Write then stamps the name and time.
 * SetLocation, FirstShowWndEvent and the AnalyticDataHelper functions go straight to Write, so
 * their lines lack what SendEvent adds. Initialize has to come first, because it works out
 * isFirstLaunch, which SendEvent reads.
 */
#include "services/AnalyticHelper.h"

#include "core/Switches.h"
#include "core/Values.h"
#include "engine/base/Letters.h"
#include "engine/base/Log.h"
#include "engine/store/Records.h"
#include "engine/time/Calendar.h"

namespace {

STORED(bool, LaunchedBefore, "LaunchedBefore", false);
Global<std::string> location;
Global<bool> isFirstLaunch;
Global<bool> failed; // a full disk is told once

void Write(std::string_view event, AnalyticHelper::Values values) {
    // Nothing here resets failed, so a single failed append ends the logging.
    if (*failed || !Switches::Now().EventLog) return;
    // Set after the caller's values, so a value that the caller named "event" or "time" is
    // replaced.
    values["event"] = std::string(event);
    values["time"] = Calendar::Text(Calendar::Now());
    Records::Json line;
    for (const auto& [name, value] : values) std::visit([&](const auto& known) { line[name] = known; }, value);
    *failed = !Log::Append(Files::Saves("events.log"), Records::Text(line) + "\n");
}

} // namespace

void AnalyticHelper::Initialize() {
    *isFirstLaunch = !LaunchedBefore;
    // Has to follow the line above: the other way round, the first start would count as a later
    // one.
    LaunchedBefore = true;
    SendEvent("boot_AnalyticHelper");
    if (*isFirstLaunch) SendEvent("device_active");
}

void AnalyticHelper::SendEvent(std::string_view event, Values values) {
    values["launched_before"] = !*isFirstLaunch;
    if (!location->empty()) values["location"] = *location;
    Write(event, std::move(values));
}

void AnalyticHelper::SendSongEvent(std::string_view event, int song, Values values) {
    values["song"] = song;
    SendEvent(event, std::move(values));
}

void AnalyticHelper::SendSongEvents(std::initializer_list<std::pair<std::string_view, bool>> events, int song,
                                    const Values& values) {
    for (auto [event, happened] : events)
        if (happened) SendSongEvent(event, song, values);
}

void AnalyticHelper::SendEquipEvent(std::string_view event, std::string_view equip, Values values) {
    values["equip"] = std::string(equip);
    SendEvent(event, std::move(values));
}

void AnalyticHelper::SetLocation(std::string_view window) {
    *location = Letters::Lower(window);
    Write("at_" + *location, {});
}

void AnalyticHelper::FirstShowWndEvent(std::string_view window) { Write(fmt::format("first_{}", window), {}); }

void AnalyticDataHelper::Track(std::string_view event, AnalyticHelper::Values values) {
    Write(event, std::move(values));
}

void AnalyticDataHelper::SetUserProperty(std::string_view property, AnalyticHelper::Value value) {
    Write("user", {{std::string(property), std::move(value)}});
}
