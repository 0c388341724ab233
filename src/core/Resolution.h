#pragma once

namespace Resolution {

/// In how many percent of the screen's pixels the world is drawn. 80 asks for what levels need: less on a device with
/// little memory, everything on a large one.
void Set(int percent);

} // namespace Resolution
