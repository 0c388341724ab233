#pragma once
#include "engine/store/Files.h"

#include <string>
#include <string_view>
#include <vector>

struct JobStatus;

/// Information about the computer, and what the game can ask it to do. Unknown values are 0, empty, `None` or
/// "Unknown".
namespace Device {

std::string Version(); ///< the game's version
int MemoryMb();
float DotsPerInch();
std::string Model();
std::string FormFactor(); ///< "Pad" or "Phone", depending on the screen
std::string FormFactorOf(int width, int height, float dotsPerInch);

/// Returns the English name of the player's language: "Spanish", "ChineseTraditional", "Unknown".
std::string Language();
std::string LanguageName(std::string_view code, std::string_view country); ///< "ChineseTraditional" for "zh" and "TW"
std::string Country();                                                     ///< two letters: "TW"

enum class Network { None, Mobile, Local }; ///< worst first; `Local` is Wi-Fi or a cable
Network Connection();                       ///< the best one, whether or not the internet can be reached

void Vibrate(int milliseconds);
bool CanVibrate();
bool OpenAddress(const std::string& address); ///< opens a web page or a folder
bool CopyText(const std::string& text);

Files::Path MusicFolder();
Files::Path PictureFolder();

/// Returns true if the file's name ends like that of an audio or video file.
bool IsMusic(const Files::Path& file);
/// Returns the audio and video files in these folders. At a `depth` of 1, it searches only the folders themselves, at 2
/// also their subfolders, and so on. Stops early if the job is cancelled, or at `maxFiles` files. The job's progress is
/// the number of files and folders seen so far.
std::vector<Files::Path> FindMusic(const std::vector<Files::Path>& folders, JobStatus& job, int depth = 8,
                                   size_t maxFiles = 50'000);

} // namespace Device
