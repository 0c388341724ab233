#pragma once
#include "engine/store/Files.h"

#include <string>
#include <string_view>
#include <vector>

struct JobStatus;

/// What the game asks of the device it runs on. What the device does not know or cannot do is 0, empty or nothing.
namespace Device {

std::string Version(); ///< of the game
int MemoryMb();        ///< in MB
float DotsPerInch();   ///< of the screen
std::string Model();
std::string FormFactor(); ///< as its screen lies in the hand: "Pad" or "Phone"
std::string FormFactorOf(int width, int height, float dotsPerInch);

/// The language that its owner reads, as one English word: "English", "ChineseTraditional", "Unknown".
std::string Language();
std::string LanguageName(std::string_view code, std::string_view country); ///< of "zh" in "TW"
std::string Country();                                                     ///< two capitals: "TW"

enum class Network { None, Mobile, Local };
Network Connection();

void Vibrate(int milliseconds);
bool CanVibrate();
bool OpenAddress(const std::string& address); ///< in the player's browser
bool CopyText(const std::string& text);

Files::Path MusicFolder();
Files::Path PictureFolder();

/// Files with sound, films too, below a folder, for a job: it ends early when the job is stopped or has found enough.
std::vector<Files::Path> FindMusic(const Files::Path& folder, JobStatus& job, int depth = 5, size_t most = 2000);

} // namespace Device
