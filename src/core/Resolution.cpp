/*
 * Turns percentages into a view scale, and picks one by memory size.
 */
#include "core/Resolution.h"

#include "engine/device/Device.h"
#include "engine/render/View.h"

void Resolution::Set(int percent) { View::SetScale(float(percent) / 100); }

void Resolution::SetForLevels() {
    // Rounds up: 3900 MB count as 4 and give 80 percent.
    const int gigabytes = (Device::MemoryMb() + 1023) / 1024;
    Set(gigabytes <= 2 ? 60 : gigabytes <= 3 ? 70 : gigabytes <= 4 ? 80 : 100);
}
