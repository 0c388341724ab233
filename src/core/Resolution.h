#pragma once

/// The resolution of the world, as a percentage of the screen's.
namespace Resolution {

void Set(int percent);
/// Sets 60 to 100 percent, depending on the device's memory.
void SetForLevels();

} // namespace Resolution
