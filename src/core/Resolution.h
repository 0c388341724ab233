#pragma once

namespace Resolution {

/// Sets the resolution of the world, as a percentage of the screen's. 80 means the usual resolution for levels, which
/// depends on the device's memory: 60 to 100 percent.
void Set(int percent);

} // namespace Resolution
