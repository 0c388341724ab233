/*
 * Collects the values of an event in layers and appends them to events.log as one line.
 * AddForSong, AddForItem and AddMilestone prepare their part and call Add, which adds the facts
 * about the player's start and the current window, and Write adds the name and time. EnterWindow,
 * AddFirstVisit, AddPlain and AddAboutPlayer skip Add and so log none of those facts. Start has to
 * run before other events, because Add relies on isFirstLaunch.
 */
#include "services/EventLog.h"

#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "engine/base/Letters.h"
#include "engine/base/Log.h"
#include "engine/store/Records.h"
#include "engine/time/Calendar.h"

namespace {

STORED(bool, hasLaunchedBefore, "LaunchedBefore", false);
Global<std::string> currentWindow;
Global<bool> isFirstLaunch;
Global<bool> hasFailed; // stops all further writing, so that a full disk is reported only once

void Write(std::string_view event, EventLog::Values values) {
    if (*hasFailed || !Switches::Now().EventLog) return;
    values["event"] = std::string(event);
    values["time"] = Calendar::Text(Calendar::Now());
    Records::Json line;
    // The visit passes on the type that the variant holds, so numbers and flags aren't turned into
    // text here.
    for (const auto& [name, value] : values) std::visit([&](const auto& known) { line[name] = known; }, value);
    *hasFailed = !Log::Append(Files::Saves("events.log"), Records::Text(line) + "\n");
}

} // namespace

void EventLog::Start() {
    *isFirstLaunch = !hasLaunchedBefore;
    // The stored flag may change only after isFirstLaunch has been taken from it, or no start
    // would ever look like the first.
    hasLaunchedBefore = true;
    Add("boot_AnalyticHelper");
    if (*isFirstLaunch) Add("device_active");
}

void EventLog::Add(std::string_view event, Values values) {
    values["launched_before"] = !*isFirstLaunch;
    const std::string& firstDay = *PlayerAccount::firstStart;
    // A player without a recorded first start counts as being on the first day.
    values["first_day"] = firstDay.empty() || firstDay == Calendar::DayText(Calendar::Now());
    if (!currentWindow->empty()) values["location"] = *currentWindow;
    Write(event, std::move(values));
}

void EventLog::AddForSong(std::string_view event, int song, Values values) {
    const bool isOwn = song < 0;
    // Negative numbers are the player's own songs: -3 is logged as "own" and loses its "name",
    // while 12 stays 12 and keeps it.
    values["song"] = isOwn ? Value("own") : song;
    if (isOwn) values.erase("name");
    Add(event, std::move(values));
}

void EventLog::AddAllForSong(std::initializer_list<std::pair<std::string_view, bool>> events, int song,
                             const Values& values) {
    for (auto [event, happened] : events)
        if (happened) AddForSong(event, song, values);
}

void EventLog::AddMilestone(std::string_view event, int count, std::initializer_list<int> milestones) {
    // Only an exact match counts: with {1, 2, 4, 6, 10}, a count of 4 logs "adv_show_4" and 5 logs
    // nothing.
    if (std::ranges::find(milestones, count) != milestones.end()) Add(fmt::format("{}_{}", event, count));
}

void EventLog::AddForItem(std::string_view event, std::string_view item, Values values) {
    values["equip"] = std::string(item);
    Add(event, std::move(values));
}

void EventLog::EnterWindow(std::string_view window) {
    *currentWindow = Letters::Lower(window);
    Write("at_" + *currentWindow, {});
}

void EventLog::AddFirstVisit(std::string_view window) { Write(fmt::format("first_{}", window), {}); }

void EventLog::AddPlain(std::string_view event, EventLog::Values values) { Write(event, std::move(values)); }

void EventLog::AddAboutPlayer(std::string_view property, EventLog::Value value) {
    Write("user", {{std::string(property), std::move(value)}});
}
