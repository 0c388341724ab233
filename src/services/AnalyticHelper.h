#pragma once
#include <map>
#include <string>
#include <string_view>
#include <variant>

/// What happens in the game, event by event, in a file of the player's own folder (events.log, at most a megabyte).
/// Nothing leaves the computer.
///
///     AnalyticHelper::SendEvent("btn_shop_random", {{"ball", 4005}});
namespace AnalyticHelper {

using Value = std::variant<bool, int, double, std::string>;
using Values = std::map<std::string, Value>;

/// At the start of the game. Every event tells whether the game had run before.
void Initialize();
void SendEvent(std::string_view event, Values values = {});
void SendSongEvent(std::string_view event, int song, Values values = {});
/// Those that have happened, each with the same values:
///
///     SendSongEvents({{"show_ReviveWnd", true}, {"show_revivewnd_hard", entry.mode == SongData::Hard}}, song.SongId);
void SendSongEvents(std::initializer_list<std::pair<std::string_view, bool>> events, int song,
                    const Values& values = {});
void SendEquipEvent(std::string_view event, std::string_view equip, Values values = {});

/// The window that the player is on: later events tell it.
void SetLocation(std::string_view window);
void FirstShowWndEvent(std::string_view window);

} // namespace AnalyticHelper

namespace AnalyticDataHelper {

void Track(std::string_view event, AnalyticHelper::Values values = {});
void SetUserProperty(std::string_view property, AnalyticHelper::Value value);

} // namespace AnalyticDataHelper
