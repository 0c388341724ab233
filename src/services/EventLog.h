#pragma once
#include <map>
#include <string>
#include <string_view>
#include <variant>

/// Writes what happens in the game to events.log in the player's own folder, one line for each event. Keeps only the
/// latest events, about a megabyte. Nothing leaves the computer.
///
///     EventLog::Add("btn_shop_random", {{"ball", 4005}});
namespace EventLog {

using Value = std::variant<bool, int, double, std::string>;
using Values = std::map<std::string, Value>;

/// Call this at the start of the game. It checks whether this is the very first start, which most events mention.
void Start();
void Add(std::string_view event, Values values = {});
/// Adds an event about a song. If it is one of the player's own, the event doesn't say which one.
void AddForSong(std::string_view event, int song, Values values = {});
/// Adds the events whose flag is true, all with the same values:
///
///     AddAllForSong({{"show_ReviveWnd", true}, {"show_revivewnd_hard", entry.mode == SongData::Hard}}, song.SongId);
void AddAllForSong(std::initializer_list<std::pair<std::string_view, bool>> events, int song,
                   const Values& values = {});
/// Adds an event such as "adv_show_6" if the count is one of the milestones.
void AddMilestone(std::string_view event, int count, std::initializer_list<int> milestones);
void AddForItem(std::string_view event, std::string_view item, Values values = {});
/// Adds an event that doesn't mention the current window or the first start.
void AddPlain(std::string_view event, Values values = {});
void AddAboutPlayer(std::string_view property, Value value);

/// Logs that the player has entered a window. Later events carry its name.
void EnterWindow(std::string_view window);
void AddFirstVisit(std::string_view window);

} // namespace EventLog
