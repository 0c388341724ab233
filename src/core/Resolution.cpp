#include "core/Resolution.h"

#include "engine/device/Device.h"
#include "engine/render/View.h"

void Resolution::Set(int percent) {
    int gigabytes = (Device::MemoryMb() + 1023) / 1024;
    if (percent == 80) percent = gigabytes <= 2 ? 60 : gigabytes <= 3 ? 70 : gigabytes <= 4 ? 80 : 100;
    View::SetScale(float(percent) / 100);
}
